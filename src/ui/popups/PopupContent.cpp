/*
 * Turns a reward of the game data into a card for popups.
 */
#include "ui/popups/PopupContent.h"

#include "gamedata/reward/RewardRarity.h"

PopupContent::Reward PopupContent::Reward::Of(const GameReward::RewardData& reward) {
    const auto shown = reward.Information();
    // Rarity is counted from Common; a one-time reward shows no amount.
    return {shown.Name(), reward.isOnce() ? "" : reward.SetRewardAmount(reward.Amount), shown.Icon(),
            std::int32_t(RarityOf(reward)) - std::int32_t(Costume::Rarity::Common)};
}
