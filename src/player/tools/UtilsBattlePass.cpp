/*
 * Keeps the player's points, claims and premium state for each season's battle pass. Callers pass
 * the season, and its BattlePassMemberID finds the player's own pass. Questions work without a
 * pass and count it as 0 points, while adding points or unlocking premium creates one through
 * CreatedBook. Levels are derived from the points and the season's freemium rows, which must be in
 * rising order.
 */
#include "player/tools/UtilsBattlePass.h"

#include <algorithm>

#include "foundation/time/Time.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/record/UserProperty.h"

// A season without a pass gives an empty view that tests as false; check it before use.
UtilsBattlePass::UserBattlePass UtilsBattlePass::FindUserBattlePass(std::string_view id) const {
    for (const UserBattlePass& pass : m_userData->Progression->BattlePass)
        if (pass.BattlePassID() == id) return pass;
    return {};
}
UtilsBattlePass::UserBattlePass UtilsBattlePass::CreatedBook(const Season& season) {
    if (const UserBattlePass own = FindUserBattlePass(season.BattlePassMemberID())) return own;
    modify();
    return m_userData->Progression->BattlePass.emplace_back(
        m_userProperty().GameData.Progression.BattlePass.Add({.BattlePassID = season.BattlePassMemberID()}), *m_userData);
}

// Takes the last row whose points are reached: with rows at 0, 100 and 250, 120 points give the
// one at 100. The first row is taken even when its points are not reached, so null means that the
// season has no rows.
const BattlePassData* UtilsBattlePass::GetCurrentBPData(const Season& season) const {
    const UserBattlePass own = FindUserBattlePass(season.BattlePassMemberID());
    const BattlePassData* current = nullptr;
    for (const BattlePassData* level : season.BP_FreemiumDatas())
        if (!current || level->BPPoint <= (own ? own.BattlePassPoint() : 0)) current = level;
    return current;
}
// On the last level this returns that same level, which GetPercentBPLevelUp takes as the sign that
// nothing follows.
const BattlePassData* UtilsBattlePass::GetNextBPData(const Season& season) const {
    const auto levels = season.BP_FreemiumDatas();
    const auto current = std::ranges::find(levels, GetCurrentBPData(season));
    if (current == levels.end()) return nullptr;
    return current + 1 == levels.end() ? *current : current[1];
}
std::int32_t UtilsBattlePass::MaxBPLevel(const Season& season) const {
    const auto levels = season.BP_FreemiumDatas();
    return levels.empty() ? 0 : levels.back()->BPLevel;
}
bool UtilsBattlePass::IsMaxBPLevel(const Season& season) const {
    const BattlePassData* current = GetCurrentBPData(season);
    return current && current->BPLevel >= MaxBPLevel(season);
}
// 120 points with the next level at 250 give 0.48; on the last level the result is 0.
float UtilsBattlePass::GetPercentBPLevelUp(const Season& season, std::int32_t points) const {
    const BattlePassData* next = GetNextBPData(season);
    return next && next != GetCurrentBPData(season) && next->BPPoint > 0 ? float(points) / float(next->BPPoint) : 0;
}

void UtilsBattlePass::AddBattlePassPoint(const Season& season, std::int32_t points) {
    const UserBattlePass own = CreatedBook(season);
    // The level has to be read before the points change. A gain across several levels is reported
    // once, from the old level to the new.
    const std::int32_t before = own.BPLevel();
    SetBattlePassPoint(season, own.BattlePassPoint() + points);
    if (own.BPLevel() != before)
        EngineAnalytics::BattlepassAnalytic::OnBattlePassLevelUp(season.BattlePassMemberID(), own.IsUnlockPremium(), before, own.BPLevel());
}
// Replaces the points and does not add to them; AddBattlePassPoint passes the new total.
void UtilsBattlePass::SetBattlePassPoint(const Season& season, std::int32_t points) {
    modify();
    User::Model::BattlePass& own = CreatedBook(season).Raw();
    own.Point = points;
    own.LastUpdate = Service::Time::TimeServer::master.UnixTime();
}

bool UtilsBattlePass::IsClaimed(const Season& season, const BattlePassData& level) const {
    const UserBattlePass own = FindUserBattlePass(season.BattlePassMemberID());
    return own && std::ranges::count(own.CliamIDs(), level.ID);
}
// Freemium rows are open to anyone with a pass, other rows need premium. Rows of level 0 or
// without a reward cannot be claimed.
bool UtilsBattlePass::IsCanClaim(const Season& season, const BattlePassData& level) const {
    const UserBattlePass own = FindUserBattlePass(season.BattlePassMemberID());
    const BattlePassData* current = GetCurrentBPData(season);
    if (!own || !current || !season.Has(level)) return false;
    if (level.BattlePassType != BPType::freemium && !own.IsUnlockPremium()) return false;
    return level.BPLevel > 0 && level.Reward() && current->BPLevel >= level.BPLevel && !IsClaimed(season, level);
}
// The check is repeated here, so a second call for the same row changes nothing. Only the claim is
// noted; handing out the reward is up to the caller.
void UtilsBattlePass::ClaimReward(const Season& season, const BattlePassData& level) {
    if (!IsCanClaim(season, level)) return;
    modify();
    FindUserBattlePass(season.BattlePassMemberID()).Raw().CliamIDs.push_back(level.ID);
}
std::int32_t UtilsBattlePass::GetNotifCountCanClaim(const Season& season) const {
    std::int32_t count = 0;
    for (const auto& track : {season.BP_FreemiumDatas(), season.BP_PremiumDatas()})
        for (const BattlePassData* level : track) count += IsCanClaim(season, *level);
    return count;
}

// True means that premium was unlocked by this call, false that it already was.
bool UtilsBattlePass::ActivePremium(const Season& season) {
    if (IsPremium(season)) return false;
    modify();
    return CreatedBook(season).Raw().IsUnlockPremium = true;
}
bool UtilsBattlePass::IsPremium(const Season& season) const {
    const UserBattlePass own = FindUserBattlePass(season.BattlePassMemberID());
    return own && own.IsUnlockPremium();
}
