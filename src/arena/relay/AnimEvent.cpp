/*
 * Looks up the first step whose stepName equals the event's text and carries it out, with its own
 * calls last. An unknown name does nothing.
 */
#include "arena/relay/AnimEvent.h"

#include <algorithm>

#include "arena/relay/ParticleReReady.h"
#include "engine/motion/ClipPlayer.h"
#include "foundation/sound/Sound.h"

void AnimEvent::Event(const engine::Cause& c) {
    const auto found = std::ranges::find(StepDatas, c.text, &StepData::stepName);
    if (found == StepDatas.end()) return;
    // A copy, so the step stays intact if something it triggers changes StepDatas.
    const StepData step = *found;
    if (auto* player = GetNode()->Get<engine::ClipPlayer>(); player && !step.anim.empty()) player->Play(step.anim);
    Sound::Play(step.clip);
    if (step.tran) step.tran->SetActive(step.active);
    if (step.paticle) {
        step.paticle->Stop();
        if (step.active) step.paticle->Restart();
        if (step.stoploop) ParticleReReady::StopLoopAllParent(step.paticle->GetNode());
    }
    step.eventDele.Run({.node = GetNode()});
}
