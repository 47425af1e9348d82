/*
 * Fills the shelves of the shop and answers what a card or the cashier asks about one thing on
 * them. The answers depend on which pointers of the product are set: a deal goes before an
 * exchange, and an exchange before what the reward itself holds. WhyNot and Buy follow the same
 * order, so the reason shown and the purchase made concern the same thing; a new kind needs a
 * branch in both.
 */
#include "screens/shop/ShopProduct.h"

#include <algorithm>
#include <cmath>

#include "gamedata/SignedInPlayer.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/language/LanguageTools.h"
#include "player/UserData.h"
#include "player/tools/UtilsUserPurchase.h"

using GameReward::RewardData;
using PurchaseType = SignedInPlayer::PurchaseType;

namespace {

using Shelf = ShopProduct::List;

// Today's offers come first.
Shelf Items() {
    // Nothing removes duplicates: an item that is on offer today and also on ordinary sale gets
    // two cards, one with a Discount and one at its usual price.
    Shelf shelf;
    if (Owner::Tools())
        for (const auto& offer : Owner::Tools()->UserPurchase->GetDiscountDailyOffer())
            shelf.push_back({.reward = {*offer.ItemData, 1}, .Discount = offer.Discount});
    for (const auto* item : ItemBag::ItemBagData::ItemBagDatasAvalibleOnShop()) shelf.push_back({.reward = {*item, 1}});
    return shelf;
}

Shelf Heroes() {
    Shelf shelf;
    for (const auto* hero : Character::CharacterData::CharacterDatas.All())
        if (hero->AvalibleOnShop()) shelf.push_back({.reward = RewardData(*hero)});
    return shelf;
}

Shelf Skins() {
    auto skins = Costume::CostumeData::GetCostumes(Costume::CostumeType::Skin, true);
    // The highest Rarity comes first, and the stable sort keeps the order of GetCostumes among
    // equals.
    std::ranges::stable_sort(skins, std::greater(), [](const auto* each) { return each->Rarity; });
    Shelf shelf;
    for (const auto* skin : skins)
        if (skin->AvalibleOnShop()) shelf.push_back({.reward = RewardData(*skin)});
    return shelf;
}

Shelf Accessories() {
    Shelf shelf;
    // Only offers whose reward is an available costume land here. The product keeps the offer,
    // because price, limit and purchase are taken from it and not from the costume.
    for (const auto* offer : Shop::ExchangeData::ExchangeDatas.All())
        if (const RewardData* reward = offer->Reward();
            reward && reward->CostumeData && reward->CostumeData->isAvailable && offer->IsOffered())
            shelf.push_back({.reward = *reward, .exchange = offer});
    return shelf;
}

// Deals that the player can't have any more come last.
Shelf Deals() {
    Shelf shelf;
    for (const auto* deal : Shop::DealData::DealDatas.All())
        if (deal->Reward() && deal->Reward()->isKnown() && !deal->IsOver()) shelf.push_back({.reward = *deal->Reward(), .deal = deal});
    // IsOver has already dropped expired deals, so what moves back is owned or sold out. Both
    // groups keep their order: A (sold out), B, C (owned), D becomes B, D, A, C.
    std::ranges::stable_partition(shelf, [](const ShopProduct& each) { return each.WhatIsOver().empty(); });
    return shelf;
}

}  // namespace

ShopProduct::List ShopProduct::InMenu(ShopMenu menu) {
    // A menu without a shelf of its own, such as gems or stickers, gives an empty list.
    switch (menu) {
        case ShopMenu::promotion: return Deals();
        case ShopMenu::champions: return Heroes();
        case ShopMenu::skins: return Skins();
        case ShopMenu::accessories: return Accessories();
        case ShopMenu::item: return Items();
        default: return {};
    }
}

// ---- How it looks

std::string ShopProduct::ID() const { return deal ? deal->ID : exchange ? exchange->ID : reward.Information().ID(); }
std::string ShopProduct::Filter() const {
    // Costumes from an exchange are sorted by slot; other costumes and heroes by the hero's
    // profession. An item has no hero and gives an empty key.
    if (exchange && reward.CostumeData) return std::string(core::NameOf(reward.CostumeData->Slot));
    const auto* hero = reward.CostumeData ? reward.CostumeData->CharacterData() : reward.CharacterData;
    return hero ? std::string(core::NameOf(hero->ProfessionType)) : "";
}
std::string ShopProduct::Name() const {
    // A deal whose name equals its ID counts as unnamed and takes the name of its reward.
    return deal && deal->Name() != deal->ID ? deal->Name() : reward.Information().Name();
}
std::string ShopProduct::Description() const { return reward.Information().Description(); }
engine::Texture* ShopProduct::Icon() const {
    engine::Texture* own = deal ? deal->Icon() : nullptr;
    return own ? own : reward.Information().Icon();
}
std::string_view ShopProduct::Paint() const {
    constexpr std::string_view paints[] = {"common", "uncommon", "rare", "epic"};
    // Rarity counts from 1 and the table from 0, so 3 gives "rare". The clamp keeps values outside
    // 1 to 4 within the table: 0 is painted as "common", 5 as "epic".
    if (reward.CostumeData) return paints[std::clamp(std::int32_t(reward.CostumeData->Rarity) - 1, 0, 3)];
    return reward.CharacterData ? "sky" : "well";
}

// ---- What it costs

std::optional<RewardData> ShopProduct::Price() const {
    if (deal) return RewardData(deal->Currency, deal->NewPrice);
    if (exchange) return exchange->Materials().size() == 1 ? std::optional(exchange->Materials().front()) : std::nullopt;
    // Has to come before the item's own price, which would otherwise hide the offer.
    if (Discount) return Discount;
    if (reward.ItemBagData) return RewardData(reward.ItemBagData->Currency, reward.ItemBagData->Price);
    if (reward.CostumeData) return reward.CostumeData->Price();
    return reward.CharacterData ? std::optional(RewardData(GameResource::ResourceType::Coin, reward.CharacterData->PriceCoin))
                                : std::nullopt;
}

// For all pieces of a deal, in the same currency.
std::optional<RewardData> ShopProduct::UsualPrice() const {
    // Past this line Price() may be dereferenced: a deal has one, and the shelves never combine a
    // Discount with an exchange.
    if (!deal && !Discount) return {};
    std::optional<RewardData> usual;
    // A deal on 5 pieces at 30 each is compared with 150. The max counts an amount of 0 as one
    // piece.
    if (const auto* item = reward.ItemBagData) usual = RewardData(item->Currency, item->Price * std::max(reward.Amount, 1));
    if (reward.CostumeData) usual = reward.CostumeData->Price();
    const bool isCheaper = usual && usual->ResourceType == Price()->ResourceType && usual->Amount > Price()->Amount;
    return isCheaper ? usual : std::nullopt;
}
std::int32_t ShopProduct::PriceTag() const {
    const auto usual = UsualPrice();
    // From 150 down to 100 saves 50 * 100 / 150 = 33.3, shown as 33.
    return usual ? std::int32_t(std::lrint(double(usual->Amount - Price()->Amount) * 100 / usual->Amount)) : 0;
}

std::int32_t ShopProduct::Limit() const {
    return deal ? deal->LimitCount : exchange ? exchange->LimitPerDay : reward.ItemBagData ? reward.ItemBagData->LimitPerDay : 0;
}
std::int32_t ShopProduct::Left() const {
    const auto book = deal ? PurchaseType::Deal : exchange ? PurchaseType::ExchangeItem : PurchaseType::ShopItem;
    // The result is 0 for unlimited things too, so ask Limit() first, as WhatIsOver does. With a
    // limit of 3 and 2 bought, 1 is left.
    return std::max(Limit() - SignedInPlayer::Get().PurchaseCount(book, ID()), 0);
}

// ---- Whether the player can have it

std::string ShopProduct::WhatIsOver() const {
    if (deal) return Shopping::WhatIsOver(*deal);
    if (reward.isOnce() && !reward.isOfUse()) return LanguageTools::LoadName("owned");
    // The item can be dereferenced because only Items() sets a Discount, and its rewards are
    // items.
    const bool isTaken = Discount && Owner::Tools() && !Owner::Tools()->UserPurchase->ValidateDailyOffer(*reward.ItemBagData);
    return isTaken || (Limit() > 0 && Left() < 1) ? LanguageTools::LoadName("sold_out") : "";
}
std::int32_t ShopProduct::LockLevel() const {
    // The level of an item inside a deal is ignored. With UnlockLevel 10, a player at level 8 gets
    // 10, and one at level 10 gets 0.
    const std::int32_t level = exchange ? exchange->UnlockLevel : reward.ItemBagData && !deal ? reward.ItemBagData->UnlockLevel : 0;
    return SignedInPlayer::Get().Level() < level ? level : 0;
}
std::string ShopProduct::WhyNot() const {
    // For a hero an empty answer says nothing about money, since no price is checked on that path.
    if (deal) return Shopping::WhyNot(*deal);
    if (exchange) return Shopping::WhyNot(*exchange);
    if (reward.ItemBagData) return Shopping::WhyNot(*reward.ItemBagData, 1, Discount);
    return reward.CostumeData ? Shopping::WhyNot(*reward.CostumeData) : WhatIsOver();  // heroes have two prices, and a page for them
}

void ShopProduct::Buy(Shopping::Action done) const {
    // Each branch returns, so `done` is moved only once.
    if (deal) return Shopping::BuyDeal(*deal, std::move(done));
    if (exchange) return Shopping::ExchangeItem(*exchange, std::move(done));
    if (reward.ItemBagData) return Shopping::BuyShopItem(*reward.ItemBagData, 1, Discount, std::move(done));
    if (reward.CostumeData) return Shopping::BuyCostume(*reward.CostumeData, std::move(done));
    if (reward.CharacterData) Shopping::ShoppingCharacter(*reward.CharacterData, std::move(done));
}
