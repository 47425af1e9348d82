#include "ui/popups/PopupContent.h"

#include "gamedata/heroes/CostumeData.h"

PopupContent::Reward PopupContent::Reward::Of(const GameReward::RewardData& reward) {
    const auto shown = reward.Information();
    const auto rarity = reward.CostumeData ? reward.CostumeData->Rarity : Costume::Rarity::Common;
    return {shown.Name(), reward.isOnce() ? "" : reward.SetRewardAmount(reward.Amount), shown.Icon(),
            std::int32_t(rarity) - std::int32_t(Costume::Rarity::Common)};
}
