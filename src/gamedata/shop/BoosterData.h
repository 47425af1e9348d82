// The effect of a booster, as defined in the formula of its item. A passive booster improves abilities in matches for a while,
// an active one takes effect at once.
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
    std::vector<std::string> effects;  // IDs of abilities, or the effects of an active booster
};

}  // namespace Booster
