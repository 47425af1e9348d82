// What is chosen in the shop, large: worn by a hero, what is in it or what it takes, how many are left today; and the button
// that buys it. When it can't be pressed, the line above says why.
#pragma once
#include "engine/widgets/Grid.h"
#include "engine/widgets/Piece.h"
#include "screens/shared/rewards/ExchangeMaterialObj.h"
#include "screens/shop/ShopProduct.h"

namespace engine {
class Button;
}

class ShopCashier : public engine::Behaviour {
public:
    engine::Ref<engine::Piece> ground, plate;  // plate: how rare a costume is
    engine::Ref<engine::Image> icon, characteravtar;
    engine::Ref<engine::Label> title, description, reason, textButton, textPrice, rarity;
    engine::Ref<engine::Image> currency;
    engine::Ref<engine::Node> divider;
    engine::Ref<engine::Button> buyButton;
    engine::Ref<engine::Node> limitPanel, lockPanel;
    engine::Ref<engine::Label> limitCount, unlockLevel;
    engine::Ref<engine::Grid> grid_request;  // what an exchange takes, or what a pouch holds
    engine::Ref<ExchangeMaterialObj> pRequest;

    void Clering();
    void UpdateCashier(const ShopProduct&, Shopping::Action bought);
    void Refresh();
    void Buy();
    FIELDS_AFTER(engine::Behaviour, ground, plate, icon, characteravtar, title, description, reason, textButton, textPrice, rarity,
                 currency, divider, buyButton, limitPanel, lockPanel, limitCount, unlockLevel, grid_request, pRequest);
    CALLS(Buy);

private:
    void ShowButton();
    void ShowMaterials();

    std::optional<ShopProduct> product;
    Shopping::Action callback;
};
