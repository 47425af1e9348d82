// The slots in a hero's ability tree: the hero level that opens each, and what an ability costs there.
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/reward/RewardCell.h"

struct AbilityData;

struct AbilityUnlockData : GameDataTools {
    static constexpr std::int32_t AbilityFullTreeCount = 7;
    std::int32_t LvUnlock = 0, Tier = 0;

    const std::string& TierId() const { return ID; }
    const GameReward::RewardData::List& GetRequest(const AbilityData*) const;  // none: the price of a standard ability

    static inline Records<AbilityUnlockData> AbilityUnlockDatas{"TierID"};
    static void InitDataTable(const GameDataTable& table) { AbilityUnlockDatas.Load(table); }
    static AbilityUnlockData* GetAbilityUnlockData(std::string_view tierId) { return AbilityUnlockDatas.Find(tierId); }
    static AbilityUnlockData* GetAbilityUnlockDataByCharacterLevelUnlock(std::int32_t level);

    COLUMNS(LvUnlock, Tier, m_StandardRequests, m_ExclusiveRequests);
    bool PushData(const GameData&);  // every row counts, enabled or not

private:
    RewardCell m_StandardRequests, m_ExclusiveRequests;
};
