/*
 * Turns the events of a clip into calls of the owner's functions or into listed effects. Numbers,
 * states and names each have their own entry point, and those without a match are ignored.
 */
#include "arena/relay/AnimationCallBack.h"

#include <algorithm>

#include "core/NumberText.h"
#include "foundation/sound/Sound.h"

void AnimationCallBack::OnAnimFinish() {
    if (anim)
        for (const engine::ClipPlayer::State& state : anim->GetStates())
            if (state.run.IsPlaying()) AnimClip = state.GetName();
    OnFinish.Run({.node = GetNode()});
}

void AnimationCallBack::Take(const engine::Cause& c) {
    // The text counts if it is a whole number, otherwise the event's number. A negative one such
    // as -1 turns into a huge index, which the check against the size rejects.
    const auto index = std::size_t(core::ReadWhole<std::int32_t>(c.text).value_or(std::int32_t(c.number)));
    if (index < CallbackIndex.size() && CallbackIndex[index]) CallbackIndex[index]();
}
void AnimationCallBack::TakeState(const engine::Cause& c) {
    if (CallbackState) CallbackState(c.text);
}
void AnimationCallBack::OnFunctionCalling(const engine::Cause& c) { FunctionCalling.Call(c.text); }

void AnimationCallBack::OnSimpleCallback(const engine::Cause& c) {
    const auto found = std::ranges::find(SimpleCallBacks, c.text, &SimpleCallBack::callbackname);
    if (found == SimpleCallBacks.end()) return;
    const SimpleCallBack effect = *found;
    effect.spwan.PoolEffectAt(GetNode(), 5);
    if (effect.enable) effect.enable->SetActive(true);
    if (effect.disable) effect.disable->SetActive(false);
    if (anim && !effect.anim.empty()) anim->Play(effect.anim);
    Sound::Play(effect.audio);
}
