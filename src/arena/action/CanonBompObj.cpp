/*
 * Fires shells one after another in a routine that pairs each muzzle with the target of the same
 * index. Shells fly on their own, so several may be in the air together.
 */
#include "arena/action/CanonBompObj.h"

#include <algorithm>

#include "arena/Arena.h"
#include "arena/action/BulletObj.h"
#include "engine/Scene.h"
#include "gamedata/store/Store.h"

void CanonBompObj::Init(std::vector<engine::Node*> targets, std::function<void(std::size_t)> landed, callback finished) {
    ActionStart();
    Run(Barrage({targets.begin(), targets.end()}, std::move(landed), std::move(finished)));
}

engine::Routine CanonBompObj::Barrage(std::vector<engine::Ref<engine::Node>> targets, std::function<void(std::size_t)> landed,
                                      callback finished) {
    const engine::Node* shell = Store::Action().Find(pCanon);
    // The shorter list decides: three muzzles and two targets give two shots.
    for (std::size_t i = 0; i < std::min(targets.size(), positions.size()); ++i) {
        co_await engine::Seconds(waittingPerShoot);
        ActionObj* shot = shell && targets[i] ? SpawnAction(shell, Arena::Root()) : nullptr;
        flash.PoolEffectAt(positions[i].Get(), 2);
        if (shot) shot->GetNode()->SetPosition(positions[i]->GetPosition());
        // With no bullet to wait for, the target counts as hit at once.
        if (BulletObj* bullet = shot ? shot->bulletObj() : nullptr) bullet->Shoot(targets[i].Get(), [landed, i] { landed(i); });
        else landed(i);
    }
    // Counts from the last shot, not its impact, so it must outlast the shell's flight if
    // `finished` is to come last.
    co_await engine::Seconds(waitting);
    finished();
    ActionEnd();
    engine::Destroy(GetNode());
}
