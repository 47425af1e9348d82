// Battle passes, a row each: a pass lasts as long as its season of ranked play. The levels of both tracks, free and premium,
// are rows as well, most of them shared by all passes. Each level is reached at a certain number of points.
//
//     if (const BattlePassSeasonInfo* pass = BattlePassSeasonInfo::GetAvalibleBattlePassInfo()) ...
//
// The player's progress is kept in the player's record (player/tools/UtilsBattlePass.h).
#pragma once
#include <algorithm>

#include "gamedata/GameDataTools.h"
#include "gamedata/reward/RewardCell.h"

namespace engine {
class Texture;
}

ENUM(BPType, none, freemium, premium)

struct BattlePassData : GameDataTools {
    std::string MemberID;  // the pass; empty: for all passes without a row of their own at this level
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

struct BattlePassSeasonInfo : GameDataTools {
    using Levels = std::vector<const BattlePassData*>;

    std::string SeasonID;
    Service::DateTime DatetimeStart, DatetimeEnd;  // those of the season

    const std::string& BattlePassMemberID() const { return ID; }
    Levels BP_FreemiumDatas() const { return LevelsOf(BPType::freemium); }
    Levels BP_PremiumDatas() const { return LevelsOf(BPType::premium); }
    bool Has(const BattlePassData& level) const { return std::ranges::count(LevelsOf(level.BattlePassType), &level); }
    GameReward::RewardData Request_unlockPremium() const;
    bool isInEventTime() const;  // by the server's clock
    std::int32_t GetBattlePassLevel(std::int32_t points) const;  // on the free track; 0 before the first level

    static inline Records<BattlePassSeasonInfo> BattlePassInfos{"BattlePassMemberID"};
    static void InitDataTable(const GameDataTable& table) { BattlePassInfos.Load(table); }
    static const BattlePassSeasonInfo* GetData(std::string_view id) { return BattlePassInfos.Find(id); }
    static const BattlePassSeasonInfo* GetAvalibleBattlePassInfo();  // the current one; none while the feature is locked
    static bool isHaveAvailableBattlePass() { return GetAvalibleBattlePassInfo(); }

    static std::string_view GetKey(BPType);  // key of its name and icon
    static engine::Texture* GetBattlePassIcon(BPType);

    COLUMNS(SeasonID, m_Unlockpremium);
    bool PushData(const GameData&);

private:
    Levels LevelsOf(BPType) const;
    RewardCell m_Unlockpremium;  // the price
};
