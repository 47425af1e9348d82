// Plays the sounds of screens and matches: the music of the menu, short effects, and sounds that belong to a node.
//
//     Sound::Play(Sound::Playlist().sfx_click);
//     Sound::CreatedAudio(engineHum, 0, true, tank);      // loops on the tank's node until that is destroyed
//     Sound::OnDimBgmVolume();                            // makes the music quieter; OnResetBgmVolume undoes it
//
// Volumes are saved on this device; muting lasts until the game ends.
#pragma once
#include <functional>
#include <optional>

#include "foundation/sound/SoundPlaylist.h"
#include "foundation/time/Timmer.h"

class Sound : public engine::Behaviour {
public:
    using callback = std::function<void()>;
    using Clip = engine::Sound*;

    static Sound& sound();  // created at its first use; survives scene loads
    static const SoundPlaylist::Playlist& Playlist() { return GetCatalogue().playlist; }
    static const SoundPlaylist::Backgrounds& Backgroundmusic() { return GetCatalogue().backgroundmusic; }
    static engine::SoundSource& Sfx() { return *sound().m_sfx; }
    static engine::SoundSource& Bgm() { return *sound().m_bgm; }
    static bool is_bgm_mute() { return m_is_bgm_mute; }
    static bool is_sfx_mute() { return m_is_sfx_mute; }

    static float volume_Bgm();  // as set by the player
    static float volume_Sfx();
    // The current volume of all music, the menu's and a match's: the player's setting, reduced while other sounds need attention.
    static float MusicVolume();

    // A sound that is requested twice in one frame plays only once.
    static void Play(const SoundData&, float wait = 0);
    static void Play(std::string_view nameInPlaylist);  // "sfx_click"
    static void Play(Clip);
    static Service::Timmer::Timer Play(Clip, float wait);

    // Creates a separate source on a node, which muting of effects doesn't affect. Duration 0: until it is cleared.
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

    // Toggles muting, or only reapplies it; then calls on_play or on_mute.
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
