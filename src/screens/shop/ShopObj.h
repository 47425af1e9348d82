// A card of the shop. What the player can't buy any more says so in place of its price.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "screens/shop/ShopProduct.h"

class ShopObj : public engine::Behaviour {
public:
    engine::Ref<engine::Image> icon;
    engine::OptionalRef<engine::Piece> ground;  // in the colour of its rarity
    engine::Ref<engine::Node> price;  // with what it says
    engine::Ref<engine::Image> currency;
    engine::Ref<engine::Label> amount, state;
    engine::OptionalRef<engine::Label> lb_name, usual, gem;  // usual: the price before; gem: a hero's second price
    engine::OptionalRef<engine::Piece> pips;               // how rare
    engine::OptionalRef<engine::Button> btnBuy;  // where a tap buys at once
    engine::OptionalRef<engine::Node> btnOpen;   // the page of a hero

    ShopProduct product;
    std::function<void(ShopObj&)> onselector;

    void Init(const ShopProduct&, std::function<void(ShopObj&)> selected);
    void UpdateObj();  // after a purchase
    void OnSeletor();
    void OnOpenCharacter();
    FIELDS_AFTER(engine::Behaviour, icon, ground, price, currency, amount, state, lb_name, usual, gem, pips, btnBuy, btnOpen);
    CALLS(OnSeletor, OnOpenCharacter);

private:
    void ShowPrice(bool isOver);
    void ShowRarity();
};
