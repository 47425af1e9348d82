// Missions and achievements, a row each: a counter in the player's record, the value it has to reach in each tier, and the
// rewards.
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/reward/RewardCell.h"

namespace engine {
class Texture;
}

namespace Mission {

// "10,20,50": after the last tier its value is used again.
struct Tiers {
    std::vector<std::int32_t> Values;
    std::int32_t MaxTier() const { return std::int32_t(Values.size()); }
    std::int32_t Value(std::int32_t tier) const { return Values.empty() ? 0 : Values[std::size_t(std::clamp(tier, 0, MaxTier() - 1))]; }
    void Read(const std::string& cell);  // throws std::runtime_error
};

struct MissionData : GameDataTools, Tiers {
    ENUM_IN_CLASS(ChallengeType, none, daily, general, challenge)
    using List = std::vector<MissionData*>;

    std::string IconID, MemoKey, DefineName;
    std::vector<std::string> DefineValue;  // values for the counter's path
    Mission::MissionData::ChallengeType challengeType{};
    std::int32_t LevelUnlock = 0;          // of the player
    std::int32_t BonusPoint = 0;

    const std::string& MissionID() const { return ID; }
    const GameReward::RewardData::List& Rewards() const { return m_Rewards.All(); }
    std::vector<std::string> CharacterIDs() const;  // heroes that it can be about; "all": those that the player owns
    engine::Texture* DisplayIcon() const;

    static inline Records<MissionData> MissionDatas{"ID"};
    static void InitDataTable(const GameDataTable& table) { MissionDatas.Load(table); }
    static MissionData* GetMissionData(std::string_view id) { return MissionDatas.Find(id); }
    static List GetMissionByChallengeType(ChallengeType);  // for the signed-in player's level
    static List GetStaticMission() { return GetMissionByChallengeType(ChallengeType::daily); }
    static GameReward::RewardData::List GetMissionBonusRewardData();  // a full bonus bar gives one of them

    COLUMNS(IconID, MemoKey, DefineName, LevelUnlock, BonusPoint, m_Rewards);
    bool PushData(const GameData&);

private:
    RewardCell m_Rewards;
};

struct AchievementData : GameDataTools, Tiers {
    std::string MemoKey;

    const std::string& AchivementID() const { return ID; }
    const GameReward::RewardData* Reward(std::int32_t tier) const;  // beyond the last tier: that of the last; none if there are none
    engine::Texture* DisplayIcon() const;

    static inline Records<AchievementData> AchievementDatas{"ID"};
    static void InitDataTable(const GameDataTable& table) { AchievementDatas.Load(table); }
    static AchievementData* GetAchievementData(std::string_view id) { return AchievementDatas.Find(id); }

    COLUMNS(MemoKey, m_Rewards);
    bool PushData(const GameData&);

private:
    RewardCell m_Rewards;
};

}  // namespace Mission
