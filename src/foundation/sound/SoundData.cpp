/*
 * Turns a catalogue entry into a loaded sound: Find picks the entry, getclip one of its variants,
 * and reload gives null for an empty path.
 */
#include "foundation/sound/SoundData.h"

#include "engine/Random.h"

engine::Sound* SoundData::reload(std::string_view path) {
    return path.empty() ? nullptr : engine::Load<engine::Sound>("SfxPlaylist/" + std::string(path));
}
engine::Sound* SoundData::getclip() const {
    // The upper bound is exclusive: takes = 3 gives 0, 1 or 2, and 0 means the plain path without
    // a number.
    const std::int32_t take = takes > 1 ? engine::RandomWhole(0, takes) : 0;
    return reload(take ? path + '_' + std::to_string(take + 1) : path);
}

const SoundData* SoundData::Find(const std::vector<SoundData>& list, std::string_view tag, std::int32_t indexDefault) {
    // An empty tag must not match entries that have no tag, so it goes straight to indexDefault.
    if (!tag.empty())
        for (const SoundData& data : list)
            if (data.tag == tag) return &data;
    return indexDefault >= 0 && indexDefault < std::int32_t(list.size()) ? &list[std::size_t(indexDefault)] : nullptr;
}
