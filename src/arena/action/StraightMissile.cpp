/*
 * Sends a missile along a straight tween and reports its landing. Launch places and aims the node,
 * Init stores the callback and starts the tween, and OnFinish shows the hit, destroys the node and
 * runs the callback.
 */
#include "arena/action/StraightMissile.h"

#include <utility>

#include "arena/Arena.h"
#include "foundation/sound/Sound.h"

void StraightMissile::Init(engine::Node* begin, engine::Node* target, callback done) {
    ActionStart();
    onfinish = std::move(done);
    FlyStraight(tweenPosition.Get(), begin, target, deltaSpeed);
}

bool StraightMissile::Launch(engine::Node* muzzle, engine::Node* target, callback landed) {
    LockStartRotate(muzzle, Arena::Root());
    const engine::Vec3 to = target->GetPosition(), from = GetNode()->GetPosition();
    GetNode()->SetPosition({from.x, to.y, from.z});  // level over the ground; its template says how high
    GetNode()->LookAt(to);
    Init(GetNode(), target, std::move(landed));
    return true;
}

void StraightMissile::OnFinish() {
    if (engine::Node* effect = OnHitEffect.PoolEffectAt(GetNode(), 5)) {
        effect->SetRotation(GetNode()->GetRotation());
        effect->SetParent(nullptr);
        effect->SetLocalScale({1, 1, 1});
    }
    Sound::Play(sfx_onhitcount);
    engine::Destroy(GetNode());
    // Emptying onfinish before the call means a second OnFinish finds no callback to run.
    if (const callback done = std::exchange(onfinish, {})) done();
    ActionEnd();
}
