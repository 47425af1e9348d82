/*
 * Connects the views of the player's progress with the record, the tables and the tools. Simple
 * numbers are read from the record at each call, so they are always current. Achievements and
 * missions build a memo request from their table row and present tier, which tells whether the
 * goal is met. Claims are not written here but passed on to the tools.
 */
#include "player/views/Progression.h"

#include "foundation/text/String.h"
#include "gamedata/language/LanguageTools.h"
#include "player/record/UserProperty.h"
#include "player/tools/UtilsAchievement.h"
#include "player/tools/UtilsMemo.h"
#include "player/tools/UtilsSeasonRank.h"

namespace User::Inspector {

// Seasons and passes get a view for each entry, also when their table row is gone. Achievements
// and Mission.MissionDatas are still empty after this. As the views take a weak_ptr, the UserData
// must already be held by a shared_ptr.
Progression::Progression(UserData& user) : ParentInspector(user), Mission(user) {
    for (const auto& season : Raw().GameData.Progression.SeasonRank) SeasonRank.emplace_back(season, user);
    for (const auto& pass : Raw().GameData.Progression.BattlePass) BattlePass.emplace_back(pass, user);
}

std::int32_t Progression::Exp() const { return Raw().GameData.Progression.Exp; }
std::int32_t UserMission::BonusPoint() const { return Raw().GameData.Progression.Mission.BonusPoint; }
std::int32_t UserMission::MissionRate() const { return Raw().GameData.Progression.Mission.MissionRate; }
std::int32_t UserMission::RewardIndex() const { return Raw().GameData.Progression.Mission.RewardIndex; }

std::shared_ptr<UserData> UserAchievementData::Player() const {
    const auto player = user.lock();
    return player ? player : Owner::User;
}
// The count is stored under the row's ID and read anew each time, so this object need not be
// replaced after a claim.
std::int32_t UserAchievementData::tier() const {
    return Service::NodeBooking(Player()->m_userproperty->GameData.Progression.Achievement).Value(row->ID);
}
MemoRequestData UserAchievementData::requestData() const {
    return MemoRequestData::GetAchivementRequestData(*Player(), row->MemoKey, row->Value(tier()));
}
UserAchievementData::claimingStatus UserAchievementData::GetClaimingStatus() const {
    // Claimed is tested first, so no request is made for a tier past the last. With 3 tiers, a
    // tier of 2 still asks for the third goal, and a tier of 3 is claimed.
    return isClaimed() ? claimingStatus::claimed : requestData().isCompleted() ? claimingStatus::canclaim : claimingStatus::inprogress;
}
void UserAchievementData::Claim() const { Player()->Tools->Achievement->Claim(*this); }

void UserSeasonRank::OnCliamRankUp(const RankData& rank) const { m_tools().SeasonRank->UpdateCliamRankUp(*this, rank); }
bool UserSeasonRank::IsCanCliamRankUp(const RankData& rank) const { return m_tools().SeasonRank->IsCanCliamRankUp(*this, rank); }
bool UserSeasonRank::IsFullCliamRankUp() const { return m_tools().SeasonRank->IsFullCliamRankUp(*this); }

// A row's key "win_@character" bound to the hero "anna" becomes "win_anna", so progress is looked
// up for that hero alone. Without a row the key is empty.
std::string UserMissionData::MemoKey() const {
    std::string key = MissionData() ? MissionData()->MemoKey : std::string();
    if (!SpecificCharacterID().empty()) Service::String::ReplaceAll(key, "@character", SpecificCharacterID());
    return key;
}
// Gives an empty request when the record is no longer in use or the tables lack the mission.
// Unlike an achievement, it does not turn to the signed-in player.
MemoRequestData UserMissionData::Request(double start) const {
    const auto player = user.lock();
    const Mission::MissionData* row = MissionData();
    if (!player || !row) return {};
    // Has to come before the request, which refers to the definition by its name only.
    if (!row->DefineName.empty()) m_tools().Memo->AddDictDefine(row->DefineName, row->DefineValue);
    return MemoRequestData::GetMissionRequestData(*player, MemoKey(), row->Value(Tier()), row->DefineName, start);
}
// A mission bound to a hero shows the hero's picture. Otherwise the table row is used, so the
// mission must be Avalible(); DisplayName() needs that in both cases.
engine::Texture* UserMissionData::DisplayIcon() const {
    return SpecificCharacter() ? SpecificCharacter()->CharacterAvatar() : MissionData()->DisplayIcon();
}
std::string UserMissionData::DisplayName() const {
    if (!SpecificCharacter()) return MissionData()->Name();
    return LanguageTools::LoadName(MissionID(), LanguageTools::Values{{"amount", std::to_string(MissionData()->Value(Tier()))},
                                                                      {"character", SpecificCharacter()->Name()}});
}

std::optional<GameReward::RewardData> UserMission::BonusReward() const {
    const auto rewards = Mission::MissionData::GetMissionBonusRewardData();
    // With 3 rewards configured, the indexes 0 to 2 give one; -1 or 3 gives none.
    if (RewardIndex() < 0 || std::size_t(RewardIndex()) >= rewards.size()) return {};
    return rewards[std::size_t(RewardIndex())];
}

}  // namespace User::Inspector
