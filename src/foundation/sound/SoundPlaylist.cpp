/*
 * Finds catalogue sounds by field name, draws at random from lists of variants, and plays a clip
 * if the component has a source.
 */
#include "foundation/sound/SoundPlaylist.h"

#include "engine/Random.h"

const SoundData* SoundPlaylist::Playlist::Find(std::string_view name) const {
    const core::Type& type = core::Typed<Playlist>::value;
    for (const core::Field& f : type.fields) {
        if (f.name != name) continue;
        const char* at = reinterpret_cast<const char*>(this) + f.offset;
        if (f.type == &core::Typed<SoundData>::value) return reinterpret_cast<const SoundData*>(at);
        // Whatever isn't a SoundData is read as a list here, so FIELDS of Playlist may hold only
        // these two types.
        const SoundData& one = Any(*reinterpret_cast<const std::vector<SoundData>*>(at));
        return &one;
    }
    return nullptr;
}

const SoundData& SoundPlaylist::Playlist::Any(const std::vector<SoundData>& list) {
    // Static, so that the returned reference outlives the call; its empty path makes getclip
    // return null.
    static const SoundData none;
    return list.empty() ? none : list[std::size_t(engine::RandomWhole(0, std::int32_t(list.size())))];
}

void SoundPlaylist::Play(engine::Sound* clip) {
    if (audioSource) audioSource->PlayOnce(clip);
}
