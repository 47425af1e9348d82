/*
 * Restarts a particle effect, at once or after Delay, and can hide or destroy its node afterwards.
 * Begin leads to RePlay, directly or through a timer, and Step calls Begin again at random
 * intervals while isLoop is set.
 */
#include "arena/relay/ParticleReReady.h"

#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/Time.h"

void ParticleReReady::Active() {
    if (GetNode()->IsActive())
        Begin();
    else
        GetNode()->SetActive(true);
}

void ParticleReReady::Begin() {
    for (const auto& timer : {waiting, hiding})  // left from the last time it was shown
        if (timer) timer->StopAndDelete();
    if (Delay == 0) return RePlay();
    // Removes what is left of the last round, so nothing shows during the wait.
    if (particlesystem) {
        particlesystem->Stop();
        particlesystem->Clear();
    }
    waiting = Service::Timmer::Wait(Delay, GetNode(), [this] { RePlay(); });
}

void ParticleReReady::RePlay() {
    if (!particlesystem) return;
    particlesystem->Restart();
    if (autoDes != 0) engine::DestroyAfter(GetNode(), autoDes);
    // Kept so that Begin can stop it. With autoDeactive at 2, a restart after 1.5 seconds would
    // otherwise be hidden half a second later.
    if (autoDeactive != 0) hiding = Service::Timmer::Wait(autoDeactive, GetNode(), [this] { GetNode()->SetActive(false); });
}

void ParticleReReady::RePlay(engine::Node* node) {
    if (auto* replay = node ? node->Get<ParticleReReady>() : nullptr) replay->Begin();
}
void ParticleReReady::RePlayAllParent(const engine::Node* root) {
    for (engine::Node* child : root->GetChildren()) RePlay(child);
}
// Reaches only the direct children, not root itself or deeper nodes.
void ParticleReReady::StopLoopAllParent(const engine::Node* root) {
    for (engine::Node* child : root->GetChildren())
        if (auto* particles = child->Get<engine::Particles>()) particles->isLooping = false;
}

void ParticleReReady::Step() {
    if (!isLoop || (time += engine::GameStep()) < maxtime) return;
    time = 0;
    maxtime = engine::RandomReal(MinTime, MaxTime);
    Begin();
}
