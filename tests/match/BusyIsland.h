// Makes a match harder than any player will see it: traps wherever nobody stands, or an activity every third turn.
//
//     BusyIsland::Start("traps");          // or "weather", once the arena is open
//
// Everything it adds comes with the event that ends a turn, so every client gets it from the host.
#pragma once
#include "engine/Random.h"
#include "gamedata/match/EnvironmentData.h"
#include "gamedata/match/GameActivityData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/event/EventService.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"

namespace BusyIsland {

inline bool IsFree(const BlockObj& b) {
    return b.Characters().empty() && b.EnvironmentInBlock.GetEnvironmentData().empty() && !b.BlockStatusData.isReadyToRedZone;
}

inline void Lay(Service::Formula event, const std::vector<const char*>& things, std::size_t most) {
    const std::vector<PlayingData*> makers = PlayingData::Ready();
    Blocks free = BlockAreaSystem::Filter(BlockAreaSystem::GetBlockAvalible(), [](const BlockObj& b) { return IsFree(b); });
    BlockAreaSystem::Shuffle(free);
    free.resize(std::min(free.size(), most));
    const auto any = [](std::size_t count) { return std::size_t(engine::RandomWhole(0, std::int32_t(count))); };
    for (BlockObj* block : free)
        event.AddFormula(EventService::CreateEvent::EnvironmentsAdd(
            makers[any(makers.size())], *EnvironmentData::GetEnvironmentData(things[any(things.size())]), *block));
}

inline void Start(const std::string& kind) {
    const bool isTraps = kind == "traps";
    for (GameActivityData* activity : GameActivityData::GameActivityDatas.All())
        if (!isTraps) {
            activity->Duration = 2;
            activity->Cooldown = 0;
        }
    TurnBaseManager::customEvent.BeginDig.Add("busy island", [isTraps](const Service::Formula& event) {
        if (!PlayingSetting::IsHost()) return;
        if (isTraps) Lay(event, {"env_act_2", "env_act_3", "env_act_4", "env_act_5", "env_act_16"}, 100);
        else Lay(event, {"env_act_9", "env_act_13"}, 1);
    });
}

}  // namespace BusyIsland
