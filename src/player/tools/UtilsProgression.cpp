/*
 * Keeps the player's experience, two separate lists of claimed levels, and the time limit of level
 * missions. The level itself is not stored here but worked out from the experience when needed.
 * Claiming only notes the level; giving the reward is up to the caller.
 */
#include "player/tools/UtilsProgression.h"

#include <algorithm>

#include "foundation/time/Time.h"
#include "gamedata/progress/ProgressData.h"
#include "gamedata/progress/ProgressSystem.h"
#include "player/UserData.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/record/UserProperty.h"
#include "player/views/Profile.h"

namespace {

bool Has(const std::vector<std::int32_t>& levels, std::int32_t lv) { return std::ranges::count(levels, lv) > 0; }
// Claiming a level twice leaves a single entry.
void Add(std::vector<std::int32_t>& levels, std::int32_t lv) {
    if (!Has(levels, lv)) levels.push_back(lv);
}

}  // namespace

void UtilsProgression::AddUserExp(std::int32_t exp) {
    modify();
    std::int32_t& own = m_userProperty().GameData.Progression.Exp;
    // Reads the experience by reference, so the same call gives the old level before the change
    // and the new one after it.
    const auto level = [&] { return ProgressSystem::LevelData::GetLvData(own, ProgressSystem::ProgressType::player).Level; };
    const std::int32_t before = level();
    // Added in 64 bits, because the sum may not fit into 32 before the cap applies: 2,000,000,000
    // + 500,000,000 is above 2,147,483,647.
    own = std::int32_t(std::min<std::int64_t>(std::int64_t(own) + exp, PlayerProgressData::PlayerMaxExp()));
    // A jump over several levels, say from 3 to 6, is reported once with both ends.
    if (level() > before) EngineAnalytics::Account::OnAccountLevelUp(before, level());
}
void UtilsProgression::SetUserExp(std::int32_t exp) {
    modify();
    // Stored as given, without the cap and the level-up report of AddUserExp.
    m_userProperty().GameData.Progression.Exp = exp;
}

// Tells only whether the level is in the list of claims, not whether the player has reached it.
bool UtilsProgression::IsCanClaimLevelReward(std::int32_t lv) const {
    return !Has(m_userProperty().GameData.Progression.LevelCliamsReward, lv);
}
bool UtilsProgression::IsCanClaimLevelMissionReward(std::int32_t lv) const {
    return !Has(m_userProperty().GameData.Progression.LevelMissionCliamsReward, lv);
}
void UtilsProgression::ClaimLevelReward(std::int32_t lv) {
    modify();
    Add(m_userProperty().GameData.Progression.LevelCliamsReward, lv);
}
void UtilsProgression::ClaimLevelMissionReward(std::int32_t lv) {
    modify();
    Add(m_userProperty().GameData.Progression.LevelMissionCliamsReward, lv);
}

Service::DateTime UtilsProgression::LevelMissionEnd(const ProgressData& level) const {
    const auto mission = level.MissionReward();
    const Service::DateTime since = m_userData->Profile->CreateAt();
    // Without a creation date the time runs from now at every call, so a mission of 3 days still
    // has 3 days left.
    const Service::DateTime begin = since.UnixTime() ? since : Service::Time::TimeServer::master.Time();
    return begin.AddDays(mission ? mission->MissionDurationDay : 0);
}
bool UtilsProgression::IsLevelMissionOpen(const ProgressData& level) const {
    const auto mission = level.MissionReward();
    // LevelMissionEnd treats a level without a mission as one of zero days, so both cases are
    // ruled out before it is asked.
    return mission && mission->MissionDurationDay > 0 && !Service::Time::TimeServer::master.isTimeOut(LevelMissionEnd(level));
}
