/*
 * Loads the slots of the ability tree and chooses which of a slot's two price lists applies to an
 * ability.
 */
#include "gamedata/heroes/AbilityUnlockData.h"

#include "gamedata/heroes/AbilityData.h"

bool AbilityUnlockData::PushData(const GameData& row) {
    initData(row, "TierID");
    ReadColumns(row);
    return true;
}

const GameReward::RewardData::List& AbilityUnlockData::GetRequest(const AbilityData* ability) const {
    // An ability whose CostumeOption is none pays the exclusive price, not the standard one.
    const bool isStandard = !ability || ability->CostumeOption == AbilityData::CostumeOptionType::standard;
    return (isStandard ? m_StandardRequests : m_ExclusiveRequests).All();
}

// The level must match exactly: with slots at 3 and 5, level 4 gives null.
AbilityUnlockData* AbilityUnlockData::GetAbilityUnlockDataByCharacterLevelUnlock(std::int32_t level) {
    for (AbilityUnlockData* row : AbilityUnlockDatas.All())
        if (row->LvUnlock == level) return row;
    return nullptr;
}
