/*
 * Shows one plane whose tween ends in OnMoveFinish, which bursts, shakes the camera, cleans up and
 * reports the hit. Launch also schedules the remaining planes.
 */
#include "arena/action/AirstrikeObj.h"

#include "arena/Arena.h"
#include "engine/Random.h"
#include "foundation/time/Timmer.h"
#include "gamedata/store/Store.h"
#include "match/board/BlockSetting.h"

void AirstrikeObj::Start() {
    ActionStart();
    const auto aside = [](float reach) { return engine::RandomReal(-reach, reach); };
    if (isRandomPosition)
        GetNode()->SetLocalPosition({aside(BlockSetting::setting().blocksizeX), 0, aside(BlockSetting::setting().blocksizeY)});
    if (tween) tween->SetEnabled(true);
}

bool AirstrikeObj::Launch(engine::Node*, engine::Node* target, callback landed) {
    onFinish = std::move(landed);
    // Starts at 1 because this object is the first plane: a `count` of 3 with 0.3 seconds adds
    // planes after 0.3 and 0.6.
    for (std::int32_t i = 1; i < count; ++i)
        Service::Timmer::Wait(timeGen * float(i), target, [target, original = Store::Action().Find(modelName)] {
            // The copies are spawned but not launched, so they neither multiply nor call `landed`.
            if (ActionObj* next = SpawnAction(original, target)) next->sfxStart = {};
        });
    return true;
}

void AirstrikeObj::OnMoveFinish() {
    Store::Effect().Eff_explosion_nonburn.PoolEffectAt(GetNode(), 3);
    Arena::SheckCamera();
    LeaveBehind(t_tail.Get(), timeDes);
    ActionEnd();
    if (onFinish) onFinish();
}
