// "Open another": how many of the items that a box costs the player has left. Without any the button is hidden.
//
//     ticket->Init(*gacha.ItemBagData());
//     if (ticket->Update()) GachaAction::OpenGacha(gacha, finish);
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "gamedata/shop/GachaData.h"

namespace ShopGUIService {

class Ticket : public engine::Behaviour {
public:
    engine::Ref<engine::Label> lb_count;
    engine::Ref<engine::Image> img_icon;
    engine::OptionalRef<engine::Image> img_require;  // shown when opening the box costs something other than the box itself
    engine::Ref<engine::Button> btn;

    void Init(const ItemBag::ItemBagData&);
    bool Update();  // returns whether another can be opened

    FIELDS_AFTER(engine::Behaviour, lb_count, img_icon, img_require, btn);

private:
    const ItemBag::ItemBagData* m_ticketData = nullptr;
    const Gacha::GachaData* m_data = nullptr;
    GameReward::RewardData m_request;
};

}  // namespace ShopGUIService
