// The daily login rewards, in order. The last one is the big bonus, with a different reward for each round of days.
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/reward/RewardCell.h"

namespace engine {
class Texture;
}

struct DailyLoginData : GameDataTools {
    const std::string& DailyID() const { return ID; }
    std::int32_t Day() const;  // from 1 on
    const GameReward::RewardData::List& Rewards() const;  // a festival's own while it runs
    const GameReward::RewardData* Reward(std::int32_t tier) const;  // beyond the last tier: that of the last
    bool isBigBonus() const { return GetDailyBigBonus() == this; }
    engine::Texture* SpecificRewardIcon() const;  // replaces the reward's icon

    static inline Records<DailyLoginData> DailyLoginDatas{"ID"};
    static void InitDataTable(const GameDataTable& table) { DailyLoginDatas.Load(table); }
    static DailyLoginData* GetDailyLoginData(std::int32_t day);  // beyond the last day: the last one
    static DailyLoginData* GetDailyBigBonus() { return DailyLoginDatas.All().empty() ? nullptr : DailyLoginDatas.All().back(); }

    COLUMNS(m_Rewards);
    bool PushData(const GameData& row) {
        initData(row, "ID");
        if (isEnable) ReadColumns(row);
        return isEnable;
    }

private:
    RewardCell m_Rewards;
};
