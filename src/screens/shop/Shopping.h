// Everything that can be had for coins, gems and materials: whether the player may, the question, the purchase, and the message.
//
//     Shopping::ShoppingCharacter(hero, [this] { ShowHero(); });         // runs only after a purchase
//     buy->isEnabled = Shopping::WhyNot(deal).empty();
//
// Bucket pays and gives. Lower layers, which can't include this file, use gamedata/ShopPages.h: item->Buy(1, ...).
#pragma once
#include "gamedata/ShopPages.h"
#include "gamedata/shop/DealData.h"
#include "gamedata/shop/ExchangeData.h"
#include "gamedata/shop/ItemBagData.h"

struct Shopping {
    using Action = std::function<void()>;
    using RewardData = GameReward::RewardData;
    using Discount = std::optional<RewardData>;  // one of today's offers, and what it costs

    // Why the player can't have it now, as a text: "You don't have enough gems." Empty when it can be had.
    static std::string WhyNot(const ItemBag::ItemBagData&, std::int32_t amount, const Discount& = {});
    static std::string WhyNot(const Character::CharacterData&, const RewardData& price);
    static std::string WhyNot(const Costume::CostumeData&);
    static std::string WhyNot(const Shop::ExchangeData&, std::int32_t rounds = 1);
    static std::string WhyNot(const Shop::DealData&);
    static std::string WhatIsOver(const Shop::DealData&);  // "Sold out": the player can't have this deal again

    static void ShoppingItem(const ItemBag::ItemBagData&, std::int32_t amount, const Discount&, Action done);
    static void ShoppingCharacter(const Character::CharacterData&, Action done);
    static void ShoppingCostume(const Costume::CostumeData&, Action done);
    static void RentCharacter(const Character::CharacterData&, std::function<void(bool isRented)> done,
                              const ItemBag::ItemBagData* ticket);

    // As the shop does it: shows the thing afterwards.
    static void BuyShopItem(const ItemBag::ItemBagData&, std::int32_t amount, const Discount&, Action done);
    static void BuyCostume(const Costume::CostumeData&, Action done);
    static void ExchangeItem(const Shop::ExchangeData&, Action done, std::int32_t rounds = 1);  // `done` runs again after opening a box
    static void BuyDeal(const Shop::DealData&, Action done);

    static void ShowErrorPopup(const std::string& text);
    static void ShowConfirmPopup(const RewardData&, const std::string& buttonText, Action);
    static void ShowConfirmPopup(const RewardData&, const RewardData& price, Action);
    // A box can be opened at once; `opened` runs after that.
    static void ShowSuccessPopup(const RewardData&, Action opened = {});
    static Action gachaAction(std::string_view itemID, Action opened);  // none when it is no box
};
