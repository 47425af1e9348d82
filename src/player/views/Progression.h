// The player's progress: level, achievements, seasons, passes, missions.
#pragma once
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/progress/BattlePassData.h"
#include "gamedata/progress/MissionData.h"
#include "gamedata/progress/ProgressSystem.h"
#include "gamedata/progress/SeasonRankData.h"
#include "player/record/Progression.h"
#include "player/tools/MemoRequestData.h"
#include "player/views/Entry.h"
#include "player/views/ParentInspector.h"

namespace User::Inspector {

// An achievement, begun or not.
class UserAchievementData {
public:
    // An achievement is "claimed" only after its last tier. Between tiers it goes back to
    // "inprogress", or straight to "canclaim" if the next goal is met already.
    ENUM_IN_CLASS(claimingStatus, canclaim, inprogress, claimed)

    UserAchievementData(const Mission::AchievementData& row, UserData& user) : row(&row), user(user.weak_from_this()) {}

    const std::string& achievementID() const { return row->ID; }
    const Mission::AchievementData* AchievementData() const { return row; }
    std::int32_t tier() const;  // how many were claimed
    // With 3 tiers, 2 claims leave it open and 3 close it. The comparison also holds if the table
    // now has fewer tiers than were claimed.
    bool isClaimed() const { return tier() >= row->MaxTier(); }
    MemoRequestData requestData() const;  // of the present tier
    claimingStatus GetClaimingStatus() const;
    // The reward of the tier to be claimed next. Read it before Claim(), because a claim moves
    // tier() on.
    const GameReward::RewardData* reward() const { return row->Reward(tier()); }
    void Claim() const;

private:
    std::shared_ptr<UserData> Player() const;  // the signed-in player if the record was read anew

    // Not owned: the table row has to outlive this object.
    const Mission::AchievementData* row;
    // Weak, because the UserData owns the list that this object is in; a shared_ptr would keep the
    // two alive forever.
    std::weak_ptr<UserData> user;
};

// One season of the player. UtilsSeasonRank returns an empty view when the player did not take
// part, so test it before reading: the accessors go straight to the entry.
class UserSeasonRank : public Entry<Model::SeasonRank> {
public:
    using Entry::Entry;

    const std::string& SeasonRankID() const { return entry->SeasonRankID; }
    std::int32_t CurrentRank() const { return entry->Rank; }  // points
    bool IsCliam() const { return entry->IsCliam; }
    // The leading :: is needed, as this method's own name hides the class inside the view. Callers
    // have to expect null for a season without a row.
    const ::SeasonRankData* SeasonRankData() const { return ::SeasonRankData::GetSeasonRankData(SeasonRankID()); }
    // The stored points are replaced after a match only when a better rank is reached, so their
    // rank is the best one. Null if the points match no rank.
    const RankData* BestRank() const { return RankData::GetRank(CurrentRank()); }

    void OnCliamRankUp(const RankData&) const;
    bool IsCanCliamRankUp(const RankData&) const;
    bool IsFullCliamRankUp() const;
};

// One battle pass of the player. Points and claims come from the record, while the level is worked
// out from the season's table row.
class UserBattlePass : public Entry<Model::BattlePass> {
public:
    using Entry::Entry;

    const std::string& BattlePassID() const { return entry->BattlePassID; }
    std::int32_t BattlePassPoint() const { return entry->Point; }
    bool IsUnlockPremium() const { return entry->IsUnlockPremium; }
    const std::vector<std::string>& CliamIDs() const { return entry->CliamIDs; }
    const BattlePassSeasonInfo* Info() const { return BattlePassSeasonInfo::GetData(BattlePassID()); }
    // Not stored but derived from the points at each call; 0 when the tables do not have the
    // season.
    std::int32_t BPLevel() const { return Info() ? Info()->GetBattlePassLevel(entry->Point) : 0; }
    engine::Texture* BattlePassIcon() const {
        return BattlePassSeasonInfo::GetBattlePassIcon(IsUnlockPremium() ? BPType::premium : BPType::freemium);
    }
};

// One mission of the player: the entry holds its tier, start value and hero, the table row its
// goal and texts.
class UserMissionData : public Entry<Model::MissionData> {
public:
    using Entry::Entry;

    const std::string& MissionID() const { return entry->MissionID; }
    const std::string& SpecificCharacterID() const { return entry->SpecificCharacterID; }
    std::int32_t Tier() const { return entry->Tier; }
    bool IsClaimed() const { return entry->IsClaimed; }
    // Looked up by ID at each call, and null once the tables have dropped the mission. Avalible()
    // tests this, and should be asked before the icon or the name.
    const Mission::MissionData* MissionData() const { return Mission::MissionData::GetMissionData(MissionID()); }
    bool Avalible() const { return MissionData(); }
    std::string MemoKey() const;  // with the hero's ID in it, if it is bound to one
    // Measures from the value stored in the entry; Request() lets a caller give another start.
    MemoRequestData requestData() const { return Request(entry->StartValue); }
    MemoRequestData Request(double start) const;
    const Character::CharacterData* SpecificCharacter() const { return Character::CharacterData::GetCharacterData(SpecificCharacterID()); }
    engine::Texture* DisplayIcon() const;
    std::string DisplayName() const;
};

// The missions together with the bonus bar that they fill. The numbers of the bar are read from
// the record, not from the list of missions.
class UserMission : public ParentInspector {
public:
    using ParentInspector::ParentInspector;

    std::int32_t BonusPoint() const, MissionRate() const, RewardIndex() const;
    std::optional<GameReward::RewardData> BonusReward() const;  // for a full bar; none when the configuration has none

    std::vector<UserMissionData> MissionDatas;
};

// Entry point to all of the player's progress. It keeps a reference to its UserData, so it must
// not outlive it.
class Progression : public ParentInspector {
public:
    explicit Progression(UserData&);

    std::int32_t Exp() const;
    ProgressSystem::LevelData Lv() const { return ProgressSystem::LevelData::GetLvData(Exp(), ProgressSystem::ProgressType::player); }

    std::vector<UserAchievementData> Achievements;
    // Has to match the list in the record: UtilsSeasonRank::AddUserRankData() appends to both in
    // one step.
    std::vector<UserSeasonRank> SeasonRank;
    std::vector<UserBattlePass> BattlePass;
    UserMission Mission;
};

}  // namespace User::Inspector
