// An ability that an iron can press into a costume: how likely it is, and how strong it gets.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/shop/ItemBagData.h"

class RateRow : public engine::Behaviour {
public:
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Label> header, content, chance, increase;

    // Without an iron, no gain is shown.
    void Init(const AbilityData&, double percent, const ItemBag::ItemBagData* iron);
    FIELDS_AFTER(engine::Behaviour, icon, header, content, chance, increase);
};
