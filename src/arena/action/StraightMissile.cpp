#include "arena/action/StraightMissile.h"

#include <utility>

#include "foundation/sound/Sound.h"

void StraightMissile::Init(engine::Node* begin, engine::Node* target, callback done) {
    ActionStart();
    onfinish = std::move(done);
    FlyStraight(tweenPosition.Get(), begin, target, deltaSpeed);
}

void StraightMissile::OnFinish() {
    if (engine::Node* effect = OnHitEffect.PoolEffectAt(GetNode(), 5)) {
        effect->SetRotation(GetNode()->GetRotation());
        effect->SetParent(nullptr);
        effect->SetLocalScale({1, 1, 1});
    }
    Sound::Play(sfx_onhitcount);
    engine::Destroy(GetNode());
    if (const callback done = std::exchange(onfinish, {})) done();
    ActionEnd();
}
