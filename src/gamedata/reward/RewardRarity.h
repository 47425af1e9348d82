// The rarity of a reward: the colour behind its picture. Costumes define it, materials have it from their grade, and
// other things from their kind or price.
#pragma once
#include "gamedata/heroes/CostumeType.h"
#include "gamedata/reward/GameReward.h"

namespace GameReward {

Costume::Rarity RarityOf(const RewardData&);

}  // namespace GameReward
