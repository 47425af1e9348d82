// The kinds of items that a player owns. The name is also the folder of the item's picture.
#pragma once
#include "core/Fields.h"

namespace ItemBag {

ENUM(ItemBagType, None, Gacha, Ticket, CharacterShards, LeafShards, Rent, BonusPackage, Booster, Pocket, Event, Material, Bundle, Recipe,
     Costume, Accessory, WeaponSkin, Blueprint, FinishHim, Sticker, DurableStash)

}  // namespace ItemBag
