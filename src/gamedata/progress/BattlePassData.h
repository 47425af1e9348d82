// Battle passes. Their seasons and prices stand in the configuration; the levels of both tracks, free and premium, are rows.
// A level is reached at so many points.
//
//     if (const BattlePassSeasonInfo* pass = BattlePassSeasonInfo::GetAvalibleBattlePassInfo()) ...
//
// What the player has of one stands in his record (player/tools/UtilsBattlePass.h).
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/reward/RewardCell.h"

namespace engine {
class Texture;
}

ENUM(BPType, none, freemium, premium)

struct BattlePassData : GameDataTools {
    std::string MemberID;  // the season
    BPType BattlePassType{};
    std::int32_t BPLevel = 0, BPPoint = 0;

    const std::string& BattlePassID() const { return ID; }
    const GameReward::RewardData* Reward() const { return m_Reward.One(); }
    engine::Texture* Banner() const;

    static inline Records<BattlePassData> BattlePassDatas{"BattlePassID"};
    static void InitDataTable(const GameDataTable& table) { BattlePassDatas.Load(table); }
    static BattlePassData* GetBattlePassData(std::string_view id) { return BattlePassDatas.Find(id); }

    COLUMNS(MemberID, BattlePassType, BPLevel, BPPoint, m_Reward);
    bool PushData(const GameData&);

private:
    RewardCell m_Reward;
};

struct BattlePassSeasonInfo {
    using Levels = std::vector<const BattlePassData*>;

    std::string BattlePassMemberID;
    Service::DateTime DatetimeStart, DatetimeEnd;  // both at 00:00: the end is the first day without it
    RawReward Unlockpremium;                       // the price

    Levels BP_FreemiumDatas() const { return LevelsOf(BPType::freemium); }
    Levels BP_PremiumDatas() const { return LevelsOf(BPType::premium); }
    GameReward::RewardData Request_unlockPremium() const { return GameReward::RewardData(Unlockpremium); }
    bool isInEventTime() const;  // by the server's clock
    std::int32_t GetBattlePassLevel(std::int32_t points) const;  // on the free track; 0 before the first level

    static const std::vector<BattlePassSeasonInfo>& BattlePassInfo() { return seasons; }
    static void InitDataTable(const std::string& json);  // throws std::runtime_error
    static const BattlePassSeasonInfo* GetData(std::string_view id);
    static const BattlePassSeasonInfo* GetAvalibleBattlePassInfo();  // the one that runs; none while the feature is locked
    static bool isHaveAvailableBattlePass() { return GetAvalibleBattlePassInfo(); }

    static std::string_view GetKey(BPType);  // of its name and icon
    static engine::Texture* GetBattlePassIcon(BPType);

private:
    Levels LevelsOf(BPType) const;
    static inline std::vector<BattlePassSeasonInfo> seasons;
};
