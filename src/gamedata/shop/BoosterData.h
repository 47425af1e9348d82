// What using a booster does: an item of this kind says so in its formula. A passive one lifts abilities in matches for a while,
// an active one does its work at once.
#pragma once
#include "foundation/time/Time.h"
#include "gamedata/shop/ItemBagData.h"

namespace Booster {

struct BoosterData {
    ENUM_IN_CLASS(BoosterType, passive, active)

    explicit BoosterData(const ItemBag::ItemBagData*);

    const ItemBag::ItemBagData* itemData;
    BoosterType type{};
    std::int32_t duration = 0;  // seconds
    double value = 0;           // added to each ability
    std::string effect;
    std::vector<std::string> effects;  // ids of abilities, or what an active one does
};

}  // namespace Booster
