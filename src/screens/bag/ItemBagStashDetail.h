// What the chosen item is for, and the button that uses it.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "player/views/UserItemBag.h"
#include "screens/shared/details/ItemBagFullDescription.h"

class ItemBagStashDetail : public engine::Behaviour {
public:
    struct ItemBagStashStyle {  // for a kind of item; a kind without a row has no button
        ItemBag::ItemBagType Type{};
        std::string BtnText;
        bool isMore = false;
        FIELDS(Type, BtnText, isMore);
    };
    std::vector<ItemBagStashStyle> ItemBagStashStyles;
    engine::Ref<engine::Image> ui_imgItem;
    engine::Ref<engine::Label> lb_itemName, lb_itemDescription, lb_itemCount, lb_note,
        lb_onButton;  // note: the day's limit, or a booster's time
    engine::Ref<engine::Button> btn_use, btn_more, btn_all;
    engine::Ref<ItemBagFullDescription> fullDescription;

    void InitContent(const User::Inspector::UserItemBag&);
    void OnUse();
    void OnMore();
    void OnOpenFullDescription();
    FIELDS_AFTER(engine::Behaviour, ItemBagStashStyles, ui_imgItem, lb_itemName, lb_itemDescription, lb_itemCount, lb_note, lb_onButton,
                 btn_use, btn_more, btn_all, fullDescription);
    CALLS(OnUse, OnMore, OnOpenFullDescription);

private:
    void ShowNote();
    const ItemBag::ItemBagData* item = nullptr;
};
