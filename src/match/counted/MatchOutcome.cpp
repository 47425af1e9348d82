/*
 * Gathers what was counted during the match into one MatchResult and hands it to the reward
 * calculation. Book is the way in: it checks that player, user and arena exist, lets Get build the
 * result, and then chooses between the signed-in and the local path. Resources collect through
 * AddSpecialResources until MatchReset empties them.
 */
#include "match/counted/MatchOutcome.h"

#include "foundation/settings/GameSetting.h"
#include "foundation/time/Time.h"
#include "gamedata/match/PlayModeData.h"
#include "match/ArenaManager.h"
#include "match/MatchReset.h"
#include "match/buffs/PassiveManager.h"
#include "match/counted/MatchEvent.h"
#include "match/counted/RampageManager.h"
#include "match/player/PlayingCompact.h"
#include "match/player/PlayingData.h"
#include "player/api/BucketAuthen.h"
#include "player/api/BucketGame.h"
#include "player/reward/EndgameReward.h"

namespace MatchOutcome {
namespace {

GameReward::RewardData::List resources;
const bool isReset = MatchReset::Add([] { resources.clear(); });

MatchResult Get(const PlayingData& me) {
    using namespace PlayingRoom;
    // Dereferenced unchecked, here and for the mode below; Book has tested the arena beforehand.
    const ArenaManager& arena = *ArenaManager::Instant;
    // The ticket may be null. Launch mode and permission come from the room if it has them or if
    // there is no ticket, otherwise from the ticket.
    const auto& ticket = PlayingCompact::CurrentPreparingData;
    const Playing::RawData& loadout = me.playingInfo().playingCompact.Stored();
    MatchResult match{
        .matchID = Info::RandomMatchID.Text(),
        .modeID = PlayModeData::CurrentPlayModeData()->ID,
        .launchMode = Info::launchtype.IsHave() || !ticket ? Info::LaunchData() : ticket->launchmode,
        .isPublic = (Info::permission.IsHave() || !ticket ? Info::Permission() : ticket->permission) == RoomPermission::Public,
        .isInRoom = !GameSetting::setting().IsOffline(),
        .playerCount = PlayerCount.Int(),
        .characterID = loadout.CharacterID,
        .isBlessing = loadout.isBlessing,
        .rampagePoints = RampageManager::GetAllRampagePoint(me),
        .kills = std::int32_t(MatchEvent::Get("kill")),
        .hasFlagsToWin = me.stateData->HasFlagsToWin(),
        .mvpID = me.playingInfo().mvp(),
        .resources = resources,
        .items = MatchEvent::SpecialItems(),
        .activities = MatchEvent::GameActivities(),
        .environments = MatchEvent::Environments(),
        .startedAt = Service::Time::TimeServer::master.UnixTime() - std::int64_t(arena.SecondsOfMatch()),
        .secondsOfLoading = arena.SecondsOfLoading()};
    // Feats that never happened are left out, so a missing key means a count of 0.
    for (const core::Enumerator& feat : core::Enumerators<RampageType>())
        if (const std::int32_t count = RampageManager::GetUserRampageType(me, RampageType(feat.value)).Count)
            match.feats[RampageType(feat.value)] = count;
    // The function holds a reference to the player, so the result may only be asked while that
    // player exists. Fractions are cut off.
    match.passive = [&me](PassiveAbility passive, std::int32_t value) {
        return std::int32_t(PassiveManager::Calculate(passive, value, me));
    };
    return match;
}

}  // namespace

void AddSpecialResources(const GameReward::RewardData& reward) { resources.push_back(reward); }

std::optional<GameReward::Endgame::EndgameRewardData> Book() {
    if (!PlayingData::player || !Owner::User || !ArenaManager::Instant) return {};
    const MatchResult match = Get(*PlayingData::player);
    return Bucket::Authen::isLogined() ? Bucket::Game::OnGameOver(match) : GameReward::Endgame::OnGameOverReward(*Owner::User, match);
}

}  // namespace MatchOutcome
