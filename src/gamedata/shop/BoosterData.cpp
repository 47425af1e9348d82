/*
 * Reads a booster's effect from the formula of its item; without an item the defaults stay.
 */
#include "gamedata/shop/BoosterData.h"

#include "foundation/text/String.h"

Booster::BoosterData::BoosterData(const ItemBag::ItemBagData* item) : itemData(item) {
    if (!item) return;
    const Service::Formula formula = item->Formula();
    type = Service::String::ToEnum(formula["boosterType"].Text, BoosterType::passive);
    duration = formula["duration"].ValueInt();
    value = formula["value"].Value;
    effect = formula["effect"].Text;
    // A single effect wins and becomes the whole list; the comma-separated "effects" is read only
    // when "effect" is empty.
    if (!effect.empty()) effects = {effect};
    else if (const std::string& several = formula["effects"].Text; !several.empty())
        for (const std::string_view one : Service::String::Split(several, ',')) effects.emplace_back(one);
}
