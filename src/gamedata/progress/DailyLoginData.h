// What each day brings on which a player comes, in order. The last one is the big bonus, with a reward for each round of days.
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/reward/RewardCell.h"

namespace engine {
class Texture;
}

struct DailyLoginData : GameDataTools {
    const std::string& DailyID() const { return ID; }
    std::int32_t Day() const;  // from 1 on
    const GameReward::RewardData::List& Rewards() const;  // those of a festival while it runs
    const GameReward::RewardData* Reward(std::int32_t tier) const;  // of the last tier beyond it
    bool isBigBonus() const { return GetDailyBigBonus() == this; }
    engine::Texture* SpecificRewardIcon() const;  // instead of that of the reward

    static inline Records<DailyLoginData> DailyLoginDatas{"ID"};
    static void InitDataTable(const GameDataTable& table) { DailyLoginDatas.Load(table); }
    static DailyLoginData* GetDailyLoginData(std::int32_t day);  // the last one beyond them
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
