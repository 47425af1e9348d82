/*
 * Turns the cell's text into rewards once, then returns the same kept list.
 */
#include "gamedata/reward/RewardCell.h"

const GameReward::RewardData::List& RewardCell::All() const {
    using GameReward::RewardData;
    if (!rewards) rewards = json.starts_with('{') ? RewardData::List{RewardData(json)} : RewardData::JsonToRewards(json);
    return *rewards;
}
