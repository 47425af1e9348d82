// What a critter wears: a whole costume, or an accessory over it.
#pragma once
#include "core/Fields.h"

namespace Costume {

ENUM(CostumeType, none, Skin, Accessorie)
ENUM(Rarity, none, Common, Uncommon, Rare, Epic)
ENUM(Slot, none, Head, Body, Hand, Foot, Skin)

}  // namespace Costume
