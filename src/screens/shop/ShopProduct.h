// One thing in the shop: an item or one of today's offers, a hero, a costume, an exchange or a deal. Cards and cashier show it
// without knowing what it is.
//
//     for (const ShopProduct& one : ShopProduct::InMenu(ShopMenu::skins)) ...
//     button->isEnabled = product.WhyNot().empty();
#pragma once
#include "screens/shop/Shopping.h"

ENUM(ShopMenu, promotion, gems, champions, skins, accessories, item, stickers)

struct ShopProduct {
    using RewardData = GameReward::RewardData;
    using List = std::vector<ShopProduct>;

    RewardData reward;
    Shopping::Discount Discount;  // today's offer, and what it costs
    const Shop::DealData* deal = nullptr;
    const Shop::ExchangeData* exchange = nullptr;

    static List InMenu(ShopMenu);

    std::string ID() const;      // by which others ask for it
    std::string Filter() const;  // profession or slot
    std::string Name() const, Description() const;
    engine::Texture* Icon() const;
    std::string_view Paint() const;  // of the ground behind it
    const Costume::CostumeData* Worn() const { return reward.CostumeData; }

    std::optional<RewardData> Price() const;       // none: an exchange of several things
    std::optional<RewardData> UsualPrice() const;  // when it is cheaper now
    std::int32_t PriceTag() const;                 // how many per cent
    std::int32_t Limit() const, Left() const;      // how often it can be bought, 0: without limit; how often it still can

    std::string WhatIsOver() const;  // "Owned", "Sold out": in place of the price
    std::string WhyNot() const;      // "Not enough: gems"
    std::int32_t LockLevel() const;  // the level that it requires, until the player has reached it
    void Buy(Shopping::Action done) const;
};
