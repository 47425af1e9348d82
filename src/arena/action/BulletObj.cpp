/*
 * Launch puts the bullet at the muzzle, ties on a rope if the template has one, and shoots.
 * Projectile does the flying, and its callback leads to Hit, where effect, shake, callback and
 * clean-up follow.
 */
#include "arena/action/BulletObj.h"

#include "arena/Arena.h"
#include "arena/action/HookShotObj.h"
#include "engine/Random.h"
#include "match/board/BlockSetting.h"

Projectile* BulletObj::projectile() {
    // Looked up again whenever the reference is empty.
    if (!p) p = GetNode()->Get<Projectile>();
    return p.Get();
}

void BulletObj::LockStartRotate(engine::Node* origin, engine::Node* parent) {
    const float pitch = LeaveFrom(origin, parent);
    if (projectile()) p->startAngle = pitch;
}

void BulletObj::Shoot(engine::Node* target, callback onHit) {
    ActionStart();
    // Without a Projectile there is no flight, and the hit happens at once.
    if (!projectile()) return Hit(target, onHit);
    // With block sizes of 1 and 1, a target 5 units away lowers the end angle by 10 degrees.
    if (isCalEndAngle)
        p->endAngle -= (BlockSetting::setting().blocksizeX + BlockSetting::setting().blocksizeY) *
                       engine::Distance(GetNode()->GetPosition(), target->GetPosition());
    p->Letgo(target, [this, target = engine::Ref(target), onHit] { Hit(target.Get(), onHit); });
}

bool BulletObj::Launch(engine::Node* muzzle, engine::Node* target, callback landed) {
    LockStartRotate(muzzle, Arena::Root());
    if (auto* rope = GetNode()->Get<HookShotObj>()) rope->Init(muzzle);
    Shoot(target, std::move(landed));
    return true;
}

void BulletObj::Hit(const engine::Node* target, const callback& onHit) {
    if (!EndEffects.empty())
        EndEffects[std::size_t(engine::RandomWhole(0, std::int32_t(EndEffects.size())))].PoolEffectAt(target ? target : GetNode(), 5);
    // `onHit` and ActionEnd come before LeaveBehind, which may destroy this node.
    if (!isIgnoreSheck) Arena::SheckCamera();
    if (onHit) onHit();
    ActionEnd();
    LeaveBehind(t_tail.Get(), EndDesTime);
}
