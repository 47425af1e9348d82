/*
 * Keeps one State per clip and blends those that play into a single pose. CrossFade() only sets
 * target weights and starts the run; Move() then advances the runs each frame, adds them to the
 * pose by weight and lets Fade() bring the weights closer to their targets. The states are
 * gathered from the clip fields on first use, through Find() or GetStates().
 */
#include "engine/motion/ClipPlayer.h"

#include "engine/Log.h"

namespace engine {

void ClipPlayer::Gather() {
    // The flag is set before clips are added: AddClip() would otherwise put them back into
    // `clips`, and its Find() would gather again.
    if (std::exchange(isGathered, true)) return;
    AddClip(clip.Get());
    for (const auto& each : clips) AddClip(each.Get());
}

void ClipPlayer::AddClip(Clip* added) {
    if (!added) return;
    if (!isGathered) return clips.push_back(added);
    // Of clips with the same name the first one stays.
    if (!Find(added->GetName())) states.push_back({.run = ClipRun(added)});
}

std::deque<ClipPlayer::State>& ClipPlayer::GetStates() {
    Gather();
    return states;
}

ClipPlayer::State* ClipPlayer::Find(std::string_view name) {
    for (State& state : GetStates())
        if (state.run.clip && (name.empty() || state.GetName() == name)) return &state;
    return nullptr;
}

void ClipPlayer::Play(std::string_view name) { CrossFade(name, 0); }

void ClipPlayer::CrossFade(std::string_view name, float seconds) {
    State* played = Find(name);
    if (!played) return LogWarning(GetNode()->GetPath() + " has no clip " + std::string(name));
    const bool isFading = seconds > 0 && IsPlaying();
    if (!played->run.IsPlaying()) {
        played->weight = 0;
        played->run.Start();
    }
    for (State& state : states) {
        state.wanted = &state == played ? 1 : 0;
        // Over 0.2 seconds the weight changes by 5 per second, so a frame of 0.05 moves it by
        // 0.25. Without a fade, the one call below covers the whole way from 0 to 1.
        state.change = isFading ? 1 / seconds : 1;
        if (!isFading) Fade(state, 1);
    }
}

void ClipPlayer::Fade(State& state, float seconds) {
    const float most = state.change * seconds;
    state.weight += std::clamp(state.wanted - state.weight, -most, most);
    if (state.weight <= 0 && state.wanted <= 0) state.run.Stop();
}

void ClipPlayer::Stop() {
    for (State& state : states) state.run.Stop();
}

bool ClipPlayer::IsPlaying(std::string_view name) const {
    return std::ranges::any_of(states, [&](const State& s) { return s.run.IsPlaying() && (name.empty() || s.GetName() == name); });
}

float ClipPlayer::GetLength(std::string_view name) {
    const State* state = Find(name);
    return state ? state->run.GetLength() : 0;
}
float ClipPlayer::GetTime(std::string_view name) {
    const State* state = Find(name);
    return state ? state->run.GetTime() : 0;
}
void ClipPlayer::SetTime(std::string_view name, float seconds) {
    if (State* state = Find(name)) state->run.SetTime(seconds);
}

std::string ClipPlayer::GetFault() const {
    auto all = clips;
    // An unset default clip would count as missing and silence the check in FindUncalled().
    if (!clip.GetName().empty()) all.push_back(clip);
    return FindUncalled(awaits, all);
}

void ClipPlayer::Enabled() {
    Mover::Enabled();
    if (playsAtOnce && !IsPlaying()) Play();
}

void ClipPlayer::Disabled() {
    Mover::Disabled();
    Stop();
}

void ClipPlayer::Move() {
    const float step = MotionStep(clock, *GetNode());
    for (std::size_t i = 0; i < states.size(); ++i) {  // an event may add clips
        State& state = states[i];
        if (!state.run.IsPlaying()) continue;
        // A clip that is fading out keeps moving but calls no events. An event may disable this
        // player, hence the check after it.
        state.run.Advance(*GetNode(), step * speed * state.speed, state.wanted > 0);
        if (!IsRunning()) return;
        // A run that ended in this very step still shows its last pose; one that an event stopped
        // is back at 0 and does not.
        const bool isShown = state.run.IsPlaying() || state.run.GetShare() >= 1;
        if (isShown && state.weight > 0) pose.Add(*state.run.clip, state.run.GetTime(), state.weight);
        Fade(state, step);
    }
    pose.Show(*GetNode());
}

}  // namespace engine
