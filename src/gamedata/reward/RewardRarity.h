// The rarity of a reward: the colour behind its picture. Costumes define it themselves, other things get it from their price.
#pragma once
#include "gamedata/heroes/CostumeType.h"
#include "gamedata/reward/GameReward.h"

namespace GameReward {

Costume::Rarity RarityOf(const RewardData&);

}  // namespace GameReward
