/*
 * Counts deeds per player and type, and turns them into points, energy and messages. SaveRampage
 * is the centre: it raises the counter, books extra things for the local player, shows the deed,
 * and lets Adjust derive further deeds, which go through SaveRampage again. The turn counts behind
 * the combos have to be cleared by OnNewTurnRampagePoint.
 */
#include "match/counted/RampageManager.h"

#include <map>

#include "match/buffs/PassiveManager.h"
#include "core/Letters.h"
#include "foundation/settings/GameSetting.h"
#include "match/counted/MatchEvent.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/MatchReset.h"
#include "match/player/PlayingData.h"
#include "match/room/PlayingRoom.h"
#include "match/view/MatchView.h"

namespace RampageManager {
namespace {

std::map<std::pair<std::string, RampageType>, UserRampageTypeData> counters;
const bool isReset = MatchReset::Add([] { counters.clear(); });

// The first access creates a counter of zeros, even when somebody only reads. References stay
// valid while other counters are added, as std::map does not move its entries.
UserRampageTypeData& Counter(const PlayingData& player, RampageType type) { return counters[{player.m_playerID, type}]; }

void GiveEnergy(PassiveAbility passive, PlayingData& player, BlockObj* at) {
    if (!PassiveManager::isHave(passive, player)) return;
    // The passive is calculated from a base of 0, so the energy is purely what it adds. Nothing is
    // given when that is not positive.
    if (const auto energy = std::int32_t(PassiveManager::Calculate(passive, 0, player)); energy > 0)
        MatchView::Get().console->Keep("energy", energy, at, [] {});
}

// The first hit of the match: each client finds it by the order of events. The mark in the room is for clients that come back.
void Adjust(RampageType type, const UserRampageTypeData& now, PlayingData& player, BlockObj* at) {
    // Derived deeds carry neither block nor victim. The recursion ends after one step, because
    // Adjust reacts only to Kill and Hit_1 and derives neither of them.
    const auto also = [&](RampageType more) { SaveRampage(more, player, nullptr, nullptr); };
    if (type == RampageType::Kill) {
        // Compared for equality so that each combo is given once a turn; a fourth kill adds none.
        if (now.AmountOfTurn == 2) also(RampageType::Kill_2);
        if (now.AmountOfTurn == 3) also(RampageType::Kill_3);
        // With 4 players the third kill completes it, as 4 == 3 + 1. Matches of two are excluded,
        // where a single kill would do.
        const std::int32_t players = PlayingRoom::PlayerCount.Int();
        if (players > 2 && players == now.Count + 1) also(RampageType::KillThemAll);
    }
    if (type != RampageType::Hit_1) return;
    // The mark is set before the deed is saved, and later first hits find it set.
    if (!PlayingRoom::isFirstBlood.Flag()) {
        PlayingRoom::isFirstBlood.Set(true);
        also(RampageType::FirstBlood);
    }
    if (player.isSelf()) GiveEnergy(PassiveAbility::HitEnergy, player, at);
    if (now.AmountOfTurn == 2) also(RampageType::Hit_2);
    if (now.AmountOfTurn == 3) also(RampageType::Hit_3);
}

void CountForMe(RampageType type, const PlayingData* victim) {
    const LaunchMode::LaunchModeData* rules = PlayingRoom::Info::LaunchData();
    // False without a victim or its display, which covers the deeds derived in Adjust. Without
    // launch rules the display is asked with 0 gems.
    const auto isPlayer = [&](std::int32_t gems) { return victim && victim->display() && victim->display()->OnGetGemOnHit(gems); };
    MatchEvent::Save("rampagecount");
    if (type == RampageType::Hit_1 || type == RampageType::Hit_2 || type == RampageType::Hit_3) {
        MatchEvent::Save("hit");
        if (isPlayer(rules ? rules->reward.GemByHit : 0)) MatchEvent::Save("hitonlyplayer");
    }
    if (type == RampageType::Kill) {
        MatchEvent::Save("kill");
        if (isPlayer(rules ? rules->reward.GemByKill : 0)) MatchEvent::Save("killonlyplayer");
    }
    MatchEvent::CountMemo("rampage/" + core::ToLower(core::NameOf(type)));
}

}  // namespace

void Init() {
    counters.clear();
    PlayingRoom::isFirstBlood.Set(false);
}

void SaveRampage(RampageType type, PlayingData& player, BlockObj* at, PlayingData* victim, bool isDisplay) {
    if (GameSetting::setting().isIgnoreRampage || type == RampageType::None) return;
    const RampageData& row = RampageData::GetRampageData(type);
    UserRampageTypeData& counter = Counter(player, type);
    ++counter.Count;
    ++counter.AmountOfTurn;
    // Worked out anew from the total, not added up: at 50 points a third deed makes the score 150.
    counter.Score = row.Point * counter.Count;
    const UserRampageTypeData now = counter;
    // Counters are kept for everybody, but only the local player's points go into the room, so no
    // other client adds them a second time.
    if (player.isSelf()) {
        CountForMe(type, victim);
        player.stateData->RampagePoint.Add(row.Point);
        GiveEnergy(PassiveAbility::RampageSpark, player, at);
    }
    if (isDisplay) MatchView::Get().console->ShowRampage(row, player, at);
    // Last, so that a deed is counted and shown before the combos that follow from it.
    Adjust(type, now, player, at);
}

void OnNewTurnRampagePoint(const PlayingData& player) {
    // Count and Score stay; only the combos start again.
    for (auto& [key, counter] : counters)
        if (key.first == player.m_playerID) counter.AmountOfTurn = 0;
}

void CalculateEndGame(PlayingData& me, bool isWin) {
    SaveRampage(RampageType::PlayEnd, me, nullptr, nullptr, false);
    // A win is displayed, a loss is only counted.
    SaveRampage(isWin ? RampageType::Win : RampageType::Lose, me, nullptr, nullptr, isWin);
    if (me.stateData->HitCount.Int() == 0) SaveRampage(RampageType::PerfectSurvivor, me, nullptr, nullptr, false);
    if (me.stateData->UnhideCount.Int() == 0) SaveRampage(RampageType::HidingAllTime, me, nullptr, nullptr, false);
}

const UserRampageTypeData& GetUserRampageType(const PlayingData& player, RampageType type) { return Counter(player, type); }
std::int32_t GetAllRampagePoint(const PlayingData& player) {
    std::int32_t points = 0;
    for (const auto& [key, counter] : counters)
        if (key.first == player.m_playerID) points += counter.Score;
    return points;
}

}  // namespace RampageManager
