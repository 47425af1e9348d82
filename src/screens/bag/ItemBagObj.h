// A cell of the bag: what lies there, and how much of it. New things carry a badge until they are looked at.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "screens/bag/ItemBagPackage.h"

class ItemBagObj : public engine::Behaviour {
public:
    engine::Ref<engine::Label> lb_count, lb_time;
    engine::Ref<engine::Image> ui_imgIcon, ui_imgWorn, ui_imgSlottype, pip;  // ui_imgWorn: a costume or a hero, which fills the ground
    engine::Ref<engine::Piece> ground, pips;
    engine::Ref<engine::Node> t_redNotif, ui_imgOption, time;  // option: an iron has pressed an ability into it

    void Init(const ItemBagPackage&, std::int32_t index);
    void OnSelectItem();
    FIELDS_AFTER(engine::Behaviour, lb_count, lb_time, ui_imgIcon, ui_imgWorn, ui_imgSlottype, pip, ground, pips, t_redNotif, ui_imgOption,
                 time);
    CALLS(OnSelectItem);

private:
    void initStash(const User::Inspector::UserItemBag&);
    void initCostume(const User::Inspector::UserCostume&);
    std::int32_t place = 0;
};
