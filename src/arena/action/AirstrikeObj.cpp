#include "arena/action/AirstrikeObj.h"

#include "arena/Arena.h"
#include "board/BlockSetting.h"
#include "engine/Random.h"
#include "gamedata/store/Store.h"

void AirstrikeObj::Start() {
    ActionStart();
    const auto aside = [](float reach) { return engine::RandomReal(-reach, reach); };
    if (isRandomPosition)
        GetNode()->SetLocalPosition({aside(BlockSetting::setting().blocksizeX), 0, aside(BlockSetting::setting().blocksizeY)});
    if (tween) tween->SetEnabled(true);
}

void AirstrikeObj::OnMoveFinish() {
    Store::Effect().Eff_explosion_nonburn.PoolEffectAt(GetNode(), 3);
    Arena::SheckCamera();
    LeaveBehind(t_tail.Get(), timeDes);
    ActionEnd();
    if (onFinish) onFinish();
}
