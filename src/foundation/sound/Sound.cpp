/*
 * Keeps one manager node with a looping source for the menu's music and another for short effects.
 * Sounds with a source of their own are listed in AudioSources, so that the effects volume and the
 * clearing reach them too. MusicVolume combines the saved volume, the temporary one and muting.
 * The sources hold plain numbers, so a function that changes one of these also has to write the
 * result to the source again.
 */
#include "foundation/sound/Sound.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "foundation/settings/Authored.h"
#include "foundation/settings/PlayerConfigs.h"

using engine::SoundSource;
using key = PlayerConfigs::key;

namespace {

engine::Ref<Sound> m_sound;

// Whether the clip is played for the first time in this frame.
bool IsFirstInFrame(engine::Sound* clip) {
    static std::uint64_t frame = 0;
    static std::vector<engine::Sound*> clips;
    // The list covers a single frame and is emptied at the first request in a new one.
    if (frame != engine::FrameNumber()) {
        frame = engine::FrameNumber();
        clips.clear();
    }
    if (std::find(clips.begin(), clips.end(), clip) != clips.end()) return false;
    clips.push_back(clip);
    return true;
}

}  // namespace

SoundPlaylist& Sound::GetCatalogue() {
    static engine::Ref<SoundPlaylist> playlist;
    if (!playlist) playlist = &FindAuthored<SoundPlaylist>("SoundPlaylist");
    return *playlist;
}

Sound& Sound::sound() {
    if (!m_sound) {
        engine::Node* node = engine::CreateNode("Sound");
        // The node has to outlive its scene, because m_sound and the music are used across scene
        // loads.
        engine::Keep(node);
        m_sound = node->Add<Sound>();
        m_sound->Init();
    }
    return *m_sound;
}

void Sound::Init() {
    m_sfx = engine::CreateNode("SoundSfx", GetNode())->Add<SoundSource>();
    m_sfx->volume = volume_Sfx();
    m_bgm = GetNode()->Add<SoundSource>();
    m_bgm->sound = Backgroundmusic().bgm_mainmenu;
    m_bgm->loop = true;
    m_bgm->volume = MusicVolume();
    m_bgm->Play();
}

float Sound::volume_Bgm() { return PlayerConfigs::GetFloat(key::volume_bgm); }
float Sound::MusicVolume() {
    if (m_is_bgm_mute) return 0;
    // This checks m_sound instead of calling sound(), so that asking for the volume never creates
    // the manager, whose Init starts the menu's music.
    return m_sound && m_sound->temporaryVolume ? *m_sound->temporaryVolume : volume_Bgm();
}
float Sound::volume_Sfx() { return PlayerConfigs::GetFloat(key::volume_sfx); }

void Sound::Play(Clip clip) {
    Sound& manager = sound();
    manager.SetEnabled(true);
    if (!clip) return;
    // Muted clips are noted as well, since this check comes before the one for muting.
    if (!IsFirstInFrame(clip)) return engine::LogWarning("[" + clip->name + "]   Playing of the same sound at the same time. !!");
    if (!m_is_sfx_mute) manager.m_sfx->PlayOnce(clip);
}
Service::Timmer::Timer Sound::Play(Clip clip, float wait) {
    // The check for repeated sounds applies when the wait ends, not when the sound is requested.
    return Service::Timmer::Wait(wait, [ref = engine::Ref<engine::Sound>(clip)] { Play(ref.Get()); });
}
void Sound::Play(const SoundData& data, float wait) {
    if (wait == 0) Play(data.getclip());
    else Play(data.getclip(), wait);
}
void Sound::Play(std::string_view name) {
    if (const SoundData* data = Playlist().Find(name)) Play(*data);
    else engine::LogWarning("the playlist has no sound " + std::string(name));
}

SoundSource* Sound::CreatedAudio(Clip clip, float duration) { return CreatedAudio(clip, duration, false, sound().GetNode()); }
SoundSource* Sound::CreatedAudio(Clip clip, float duration, bool isLoop, engine::Node* parent) {
    if (!parent) return nullptr;
    auto* source = parent->Add<SoundSource>();
    // Sources can vanish with their node or at the end of their duration. Dropping empty
    // references at each addition keeps the list from growing.
    std::erase_if(AudioSources, [](const auto& s) { return !s; });
    AudioSources.insert(AudioSources.begin(), source);
    source->sound = clip;
    source->volume = volume_Sfx();
    source->loop = isLoop;
    source->Play();
    // The timer holds a reference instead of the raw pointer, because the source may be gone by
    // then. Duration 0 starts no timer.
    if (duration != 0) Service::Timmer::Wait(duration, [ref = engine::Ref<SoundSource>(source)] { engine::Destroy(ref.Get()); });
    return source;
}
void Sound::ClearAndStopAllCreatedAudio() {
    // The list is emptied before the first source is destroyed, so a change to AudioSources during
    // the loop can't disturb it.
    for (const auto& source : std::exchange(AudioSources, {})) engine::Destroy(source.Get());
}

void Sound::OnChangeBgmVolume(float volume, bool isTemporaryVolume) {
    if (!isTemporaryVolume) PlayerConfigs::SetValue(key::volume_bgm, volume);
    // A lasting change also drops the temporary volume. With 0.3 saved, dimming makes MusicVolume
    // return 0.1 and leaves the setting alone; resetting saves 0.3 again and ends the dimming.
    // This line must come before MusicVolume is read.
    sound().temporaryVolume = isTemporaryVolume ? std::optional(volume) : std::nullopt;
    Bgm().volume = MusicVolume();
}
void Sound::OnUpdateSfxVolume(float volume) {
    PlayerConfigs::SetValue(key::volume_sfx, volume);
    Sfx().volume = volume_Sfx();
    for (const auto& source : AudioSources)
        if (source) source->volume = volume;
}

void Sound::OnBGMMute(const callback& on_play, const callback& on_mute, bool isIgnoreChange) {
    Mute(m_is_bgm_mute, Bgm(), on_play, on_mute, isIgnoreChange);
    // A match's music has its own source, which the mute flag above doesn't reach. It falls silent
    // because MusicVolume returns 0 while muted, and SongTools follows that value in its Step.
    Bgm().volume = MusicVolume();
}
void Sound::OnSFXMute(const callback& on_play, const callback& on_mute, bool isIgnoreChange) {
    Mute(m_is_sfx_mute, Sfx(), on_play, on_mute, isIgnoreChange);
}
void Sound::Mute(bool& flag, SoundSource& source, const callback& on_play, const callback& on_mute, bool isIgnoreChange) {
    // The flag is settled first, since both the source and the choice of callback depend on its
    // new value: toggling from false mutes the source and calls on_mute.
    if (!isIgnoreChange) flag = !flag;
    source.mute = flag;
    const callback& call = flag ? on_mute : on_play;
    if (call) call();
}
