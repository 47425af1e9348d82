/*
 * Carries a node to its target and back on one tween, counting the ends it reaches. Launch places
 * the node and calls Init, which starts the flight; OnFinish turns it round and later ends it.
 */
#include "arena/action/BoomerangObj.h"

#include <utility>

#include "foundation/sound/Sound.h"
#include "gamedata/store/Store.h"

void BoomerangObj::Init(engine::Node* begin, engine::Node* target, callback done) {
    ActionStart();
    onfinish = std::move(done);
    FlyStraight(tweenPosition.Get(), begin, target, deltaSpeed);
    if (sfx_count > 0) Service::Timmer::Wait(sfx_wait, sfx_count, GetNode(), [this](std::int32_t) { Sound::Play(sfx_onhitcount); });
    Service::Timmer::Wait(0.15f, GetNode(), [this] {
        if (!particleSystem) return;
        particleSystem->GetNode()->SetActive(true);
        particleSystem->Restart();
    });
}

bool BoomerangObj::Launch(engine::Node* muzzle, engine::Node* target, callback landed) {
    LeaveFrom(muzzle, nullptr);
    // Keeps the muzzle's position but drops its rotation.
    GetNode()->SetRotation({});
    Init(muzzle, target, std::move(landed));
    return true;
}

void BoomerangObj::OnFinish() {
    // The first end plays the tween backwards, the second finishes the action, and later ones are
    // ignored.
    if (++round == 1) return tweenPosition->PlayBack();
    if (round != 2) return;
    Sound::Play(sfx_onbackward);
    Store::Effect().Eff_hitmeelee.PoolEffectAt(GetNode(), 3);
    engine::Destroy(GetNode());
    if (const callback done = std::exchange(onfinish, {})) done();
    ActionEnd();
}
