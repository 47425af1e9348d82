// The card of a pouch or a booster: how many the player has, or else its price. A double tap takes it at once.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "foundation/tools/DoubleClick.h"
#include "gamedata/shop/ItemBagData.h"

class PocketObj : public engine::Behaviour {
public:
    engine::Ref<engine::Node> t_Have, t_Empty, price, isEquipped, time;
    engine::Ref<engine::Image> ui_imgIcon, ui_imgPriceIcon;
    engine::Ref<engine::Label> ui_textName, ui_textPrice, ui_textCount, ui_textFree, ui_textTime;

    void Init(ItemBag::ItemBagData*);  // none: the card for taking nothing along
    void OnSelect();
    ItemBag::ItemBagData* itemData() const { return m_itemData; }
    bool isHaveStock() const { return m_itemData && m_itemData->UserItemBag() > 0; }
    FIELDS_AFTER(engine::Behaviour, t_Have, t_Empty, price, isEquipped, time, ui_imgIcon, ui_imgPriceIcon, ui_textName, ui_textPrice,
                 ui_textCount, ui_textFree, ui_textTime);
    CALLS(OnSelect);

private:
    ItemBag::ItemBagData* m_itemData = nullptr;
    Service::Tools::DoubleClick doubleClick;
};
