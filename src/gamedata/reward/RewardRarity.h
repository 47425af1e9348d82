// How special a reward is: the colour that its picture lies on. Clothes say it themselves, other things by what they cost.
#pragma once
#include "gamedata/heroes/CostumeType.h"
#include "gamedata/reward/GameReward.h"

namespace GameReward {

Costume::Rarity RarityOf(const RewardData&);

}  // namespace GameReward
