/*
 * Lets nodes play sounds by starting voices in the mixer and keeping their numbers. A source that
 * starts a voice enters the list of sounding ones; UpdateSources first advances a mixer without a
 * thread, then drops sources that are gone or silent, and passes the fields of the rest on to
 * their voices. StartSound registers the loader, this step and the behaviour, so it has to run
 * before sounds are loaded.
 */
#include "engine/sound/SoundSource.h"

#include <algorithm>

#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/files/Assets.h"

namespace engine {
namespace {

std::vector<Ref<SoundSource>> sounding;

Sound* LoadSound(const std::string& name) {
    auto file = ReadAsset(name + ".ogg");
    if (!file) return nullptr;
    try {
        return new Sound(std::move(*file));
    } catch (const std::exception& e) {
        LogError("damaged sound " + name + ": " + e.what());
        return nullptr;
    }
}

}  // namespace

void SoundSource::Add(Voice& voice, Sound* heard) {
    // Only the source's own voice may loop; those of PlayOnce end by themselves even when loop is
    // set.
    voice.number = Mixer::Get().Play(*heard, mute ? 0 : volume * voice.share, loop && &voice == &own);
    if (std::ranges::find(sounding, Ref(this)) == sounding.end()) sounding.push_back(this);
}

void SoundSource::Play() {
    // Before the first Play the number is 0, which no voice has, so nothing is stopped.
    Mixer::Get().Stop(own.number);
    own = {};
    if (Sound* s = sound.Get()) Add(own, s);
}

void SoundSource::PlayOnce(Sound* s, float share) {
    if (s) Add(others.emplace_back(Voice{.share = share}), s);
}

void SoundSource::Stop() {
    Mixer::Get().Stop(own.number);
    for (const Voice& voice : others) Mixer::Get().Stop(voice.number);
    own = {};
    others.clear();
}

bool SoundSource::IsPlaying() const {
    return Mixer::Get().IsPlaying(own.number) ||
           std::ranges::any_of(others, [](const Voice& v) { return Mixer::Get().IsPlaying(v.number); });
}

void SoundSource::Update() {
    Mixer& mixer = Mixer::Get();
    // A stopped voice already counts as not playing while it fades, so it is dropped here too.
    std::erase_if(others, [&](const Voice& v) { return !mixer.IsPlaying(v.number); });
    for (const Voice& v : others) mixer.Set(v.number, mute ? 0 : volume * v.share, false);
    mixer.Set(own.number, mute ? 0 : volume, loop);
}

// The code that creates a source may still remove its sound before it starts.
void SoundSource::Start() {
    hasStarted = true;
    if (playsAtOnce) Play();
}
void SoundSource::Enabled() {
    // Before Start this does nothing, so that a sound which plays at once isn't begun twice.
    if (hasStarted && playsAtOnce) Play();
}
void SoundSource::Disabled() { Stop(); }

void UpdateSources() {
    Mixer::Get().RunSilently(RealStep());
    // This comes before the updates, since a source may have been destroyed since the last frame.
    // One that fell silent is listed again by Add.
    std::erase_if(sounding, [](const Ref<SoundSource>& s) { return !s || !s->IsPlaying(); });
    for (const auto& source : sounding) source->Update();
}

void StartSound() {
    AddLoader<Sound>(LoadSound);
    AddFrameWork(Phase::layout, UpdateSources);
    AddBehaviourKinds<SoundSource>();
}

}  // namespace engine
