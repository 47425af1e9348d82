/*
 * Runs one effect as a timed routine: wait, play, wait, remove.
 */
#include "arena/action/EffectObj.h"

#include "arena/Arena.h"

void EffectObj::Enabled() {
    if (IsOnetimeEnable && isStart) Des();
}

engine::Routine EffectObj::Show() {
    isStart = true;
    ActionStart();
    // Particles that the template already started are stopped and cleared, or they would show
    // during the wait.
    if (particlesystem) {
        particlesystem->Stop();
        particlesystem->Clear();
    }
    if (waitingDisplay > 0) co_await engine::Seconds(waitingDisplay);
    if (particlesystem) particlesystem->Play();
    if (IsSheckCamera) Arena::SheckCamera();
    if (waitingDestory <= 0) co_return;
    co_await engine::Seconds(waitingDestory);
    Des();
}

void EffectObj::Des() {
    engine::Destroy(GetNode());
    ActionEnd();
}
