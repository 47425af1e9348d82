/*
 * Lets bots into the free seats of a waiting room, for the host only. Setup sets a first wait and
 * a chance. After that every check counts one tick, and when the wait is over it draws once and
 * may add a single bot. Changes to the list end in a refresh to all clients, except where the
 * start itself or the setup fills seats.
 */
#include "screens/lobby/room/RoomBots.h"

#include "engine/Log.h"
#include "engine/Random.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/match/PlayModeData.h"
#include "match/bots/BotSetting.h"
#include "match/bots/BotSystem.h"
#include "match/relay/MatchmakingService.h"
#include "match/relay/RoomConnect.h"
#include "screens/lobby/room/RoomCall.h"
#include "screens/lobby/room/WaitingRoom.h"

namespace {

// If so, a bot comes with each check of the room.
bool IsFast() { return MatchmakingService::isAlone || GameSetting::setting().isFastAndFurious; }

}  // namespace

std::int32_t RoomBots::Free() const {
    return room.preparingdata->maxSeat() - std::int32_t(RoomConnect::players().size()) - PlayingRoom::Bot::Counts();
}

void RoomBots::AddBot(std::int32_t count) {
    if (room.start.isStartFlowing()) return engine::LogInfo("AddBot Not !IsStartFlowing");
    if (!WaitingRoom::IsHost() || Free() <= 0) return;
    for (std::int32_t i = std::min(count, Free()); i > 0; --i) BotSystem::Add();
    RoomCall::RefreshInterface();
}

// Runs when the state is already dealing, where AddBot() would refuse. A refresh here would call
// off the start that it belongs to.
void RoomBots::FillUp() {
    for (std::int32_t i = Free(); i > 0; --i) BotSystem::Add();
}

// Every client hears that a bot is removed. Only the host changes the list, or bots that it has added since would be lost.
void RoomBots::DesBot(const std::string& id) {
    if (room.start.isStartFlowing() || !WaitingRoom::IsHost()) return;
    BotSystem::Remove(id);
    RoomCall::RefreshInterface();
}

// Every client sets its wait and chance before the host check, so one that becomes host later has
// them ready.
void RoomBots::SetupAutoAddBot() {
    autoaddbot_runtime = 0;
    autoaddbot_maxtime = IsFast() ? 0 : float(GameConfigData::botJoin.firsttime_add);
    percent_spwan = IsFast() ? 100 : std::int32_t(GameConfigData::botJoin.percent_spawn_bot_inroom);
    if (!WaitingRoom::IsHost()) return;
    for (std::int32_t i = std::min(room.preparingdata->fillbots, Free()); i > 0; --i) BotSystem::Add();
}

void RoomBots::OnUpdateAutoAddBot() {
    if (room.start.isStartFlowing() || Free() <= 0) return;
    // A wait of 3 lets three calls pass and draws at the fourth; a wait of 0 draws at every call.
    if (autoaddbot_runtime < autoaddbot_maxtime) return void(++autoaddbot_runtime);
    const GameConfigData::BotJoin& setup = GameConfigData::botJoin;
    autoaddbot_runtime = 0;
    autoaddbot_maxtime = IsFast() ? 0 : engine::RandomReal(float(setup.time_addbot_min), float(setup.time_addbot_max));
    // The counter is back at 0 by now, so a failed draw costs a whole new wait.
    if (engine::RandomWhole(0, 100) < percent_spwan && IsCanAutoAddBot()) AddBot(1);
}

bool RoomBots::IsCanAutoAddBot() const {
    return PlayModeData::CurrentPlayModeData()->IsHaveBot && PlayingRoom::Info::Permission() == RoomPermission::Public &&
           room.launchData().lobby.isAutoAddBot && PlayingRoom::Bot::Counts() < BotSetting::setting().BotCount;
}
