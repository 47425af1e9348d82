// Plays everything that screens and matches want to be heard: the music of the menu, short effects, and sounds that
// belong to a node.
//
//     Sound::Play(Sound::Playlist().sfx_click);
//     Sound::CreatedAudio(engineHum, 0, true, tank);      // loops at the tank until it is gone
//     Sound::OnDimBgmVolume();                            // music steps back; OnResetBgmVolume brings it back
//
// Volumes are remembered on this device, mutes last until the game ends.
#pragma once
#include <functional>
#include <optional>

#include "foundation/sound/SoundPlaylist.h"
#include "foundation/time/Timmer.h"

class Sound : public engine::Behaviour {
public:
    using callback = std::function<void()>;
    using Clip = engine::Sound*;

    static Sound& sound();  // made at its first use; survives scene loads
    static const SoundPlaylist::Playlist& Playlist() { return GetCatalogue().playlist; }
    static const SoundPlaylist::Backgrounds& Backgroundmusic() { return GetCatalogue().backgroundmusic; }
    static engine::SoundSource& Sfx() { return *sound().m_sfx; }
    static engine::SoundSource& Bgm() { return *sound().m_bgm; }
    static bool is_bgm_mute() { return m_is_bgm_mute; }
    static bool is_sfx_mute() { return m_is_sfx_mute; }

    static float volume_Bgm();  // as the player has set it
    static float volume_Sfx();
    // At what all music plays now, the menu's and a match's: as he has set it, less while something is to be heard over it.
    static float MusicVolume();

    // The same sound twice in one frame is played once.
    static void Play(const SoundData&, float wait = 0);
    static void Play(std::string_view nameInPlaylist);  // "sfx_click"
    static void Play(Clip);
    static Service::Timmer::Timer Play(Clip, float wait);

    // A source of its own at a node, which the mute of effects does not reach. Duration 0: until it is cleared.
    static engine::SoundSource* CreatedAudio(Clip, float duration);
    static engine::SoundSource* CreatedAudio(Clip, float duration, bool isLoop, engine::Node* parent);
    static engine::SoundSource* CreatedAudio(const SoundData& data, float duration, bool isLoop, engine::Node* parent) {
        return CreatedAudio(data.getclip(), duration, isLoop, parent);
    }
    static void ClearAndStopAllCreatedAudio();

    static void OnChangeBgmVolume(float volume, bool isTemporaryVolume);  // temporary until it is changed again
    static void OnUpdateSfxVolume(float volume);
    static void OnResetBgmVolume() { OnChangeBgmVolume(volume_Bgm(), false); }
    static void OnDimBgmVolume() { OnChangeBgmVolume(volume_Bgm() > 0.1f ? 0.1f : 0, true); }

    // Switches the mute over, or only applies it again; then calls the one that fits.
    static void OnBGMMute(const callback& on_play, const callback& on_mute, bool isIgnoreChange);
    static void OnSFXMute(const callback& on_play, const callback& on_mute, bool isIgnoreChange);

    FIELDS_AFTER(engine::Behaviour);

private:
    static SoundPlaylist& GetCatalogue();
    static void Mute(bool& flag, engine::SoundSource&, const callback& on_play, const callback& on_mute, bool isIgnoreChange);
    void Init();

    engine::Ref<engine::SoundSource> m_sfx, m_bgm;
    std::optional<float> temporaryVolume;  // of music
    static inline bool m_is_bgm_mute = false, m_is_sfx_mute = false;
    static inline std::vector<engine::Ref<engine::SoundSource>> AudioSources;
};
