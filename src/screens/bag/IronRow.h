// One of the irons to choose from.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "gamedata/shop/ItemBagData.h"

// A row that is filled by Init and dimmed and disabled when the player has too few of the item.
// Init must come before Choose, which dereferences the pointer that Init stores.
class IronRow : public engine::Behaviour {
public:
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Label> header, content, count;
    engine::Ref<engine::Widget> all;

    void Init(const ItemBag::ItemBagData&, std::int32_t needed);
    void Choose();
    FIELDS_AFTER(engine::Behaviour, icon, header, content, count, all);
    CALLS(Choose);

private:
    const ItemBag::ItemBagData* iron = nullptr;
};
