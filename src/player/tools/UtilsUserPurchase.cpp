/*
 * Counts purchases by type and ID, and draws, prices and claims the offers of the day. Shop items,
 * exchanges and gacha openings are counted in the daily part of the record, deals in the permanent
 * part. The offers lie in the daily part too, so ResetPerDay() clears them with the counts, and
 * the next call of DailyOffer() draws new ones.
 */
#include "player/tools/UtilsUserPurchase.h"

#include <algorithm>

#include "engine/Random.h"

UtilsUserPurchase::Book* UtilsUserPurchase::GetUserPurchases(PurchaseType type) const {
    switch (type) {
        case PurchaseType::ShopItem: return &userPurchase().Daily.ShopItems;
        case PurchaseType::Deal: return &userPurchase().Permanent.Deals;
        case PurchaseType::ExchangeItem: return &userPurchase().Daily.ExchangeItems;
        case PurchaseType::GachaOpening: return &userPurchase().Daily.GachaOpening;
    }
    return nullptr;
}
std::int32_t UtilsUserPurchase::GetUserPurchaseValue(PurchaseType type, std::string_view id) const {
    const Book* book = GetUserPurchases(type);
    const std::int32_t* count = book ? book->Find(id) : nullptr;
    return count ? *count : 0;
}
// Counts without looking at a limit, so the matching Validate method has to be asked before the
// purchase. A type without a book is not counted.
void UtilsUserPurchase::AddUserPurchase(PurchaseType type, std::string_view id, std::int32_t count) {
    modify();
    if (Book* book = GetUserPurchases(type)) (*book)[id] += count;
}
void UtilsUserPurchase::ResetPerDay() {
    modify();
    userPurchase().Daily = {};
}
bool UtilsUserPurchase::MayBuy(PurchaseType type, std::string_view id, std::int32_t count, std::int32_t limit) const {
    // A limit below 1 means no limit. With a limit of 5 and 3 bought, 2 more are allowed and 3 are
    // not. The sum is made in 64 bits so that a large count cannot overflow it.
    return limit < 1 || std::int64_t(GetUserPurchaseValue(type, id)) + count <= limit;
}

// ---- Today's offers

bool UtilsUserPurchase::IsNewDailyOffer() const { return userPurchase().Daily.DailyOffer.empty(); }
bool UtilsUserPurchase::IsShopNotification() const {
    const auto isFreeLeft = [](const auto& each) { return !each.second.IsClaim && each.second.Discount >= 100; };
    // Offers not drawn yet count as a gift, because the first one drawn is free. This method is
    // const and does not draw them itself.
    const bool isGift = IsNewDailyOffer() || std::ranges::any_of(userPurchase().Daily.DailyOffer, isFreeLeft);
    return isGift && !ItemBag::ItemBagData::ItemBagDatasAvalibleOnShop().empty();
}

const UtilsUserPurchase::Offers& UtilsUserPurchase::DailyOffer() {
    Offers& offers = userPurchase().Daily.DailyOffer;
    if (!offers.empty()) return offers;
    auto candidates = ItemBag::ItemBagData::GetItemBagDataShoppingDefine({std::string(ItemBag::ItemBagData::ShoppingDefine::dailyoffer)});
    // Nothing is stored in this case, so the next call tries again.
    if (candidates.empty()) return offers;
    modify();
    for (const float discount : {100.f, 80.f, 80.f}) {
        if (candidates.empty()) break;
        const auto drawn = candidates.begin() + engine::RandomWhole(0, std::int32_t(candidates.size()));
        offers[(*drawn)->ID] = {.ItemID = (*drawn)->ID, .Discount = discount};
        // A drawn item leaves the candidates, so no item is offered twice. With only two
        // candidates there are two offers, at 100 and 80 percent off.
        candidates.erase(drawn);
    }
    return offers;
}

// Draws the offers if that has not happened yet. Claimed ones are listed as well, while items that
// the tables no longer have are left out.
std::vector<UtilsUserPurchase::Product> UtilsUserPurchase::GetDiscountDailyOffer() {
    std::vector<Product> products;
    for (const auto& [id, offer] : DailyOffer())
        if (const auto* item = ItemBag::ItemBagData::ItemBagDatas.Find(id)) {
            // The discount is rounded down, so the price is rounded up: 80 percent off 99 is 79.2,
            // which becomes 79 and leaves 20 to pay. At 100 percent nothing is left.
            const std::int32_t off = std::int32_t(offer.Discount / 100 * float(item->Price));
            products.push_back({item, {item->Currency, item->Price - off}});
        }
    return products;
}

bool UtilsUserPurchase::ValidateDailyOffer(const ItemBag::ItemBagData& item) const {
    const auto* offer = userPurchase().Daily.DailyOffer.Find(item.ID);
    return offer && !offer->IsClaim;
}
bool UtilsUserPurchase::ClaimDailyOffer(const ItemBag::ItemBagData& item) {
    // Also keeps the [] below from creating an entry for an item that was not offered.
    if (!ValidateDailyOffer(item)) return false;
    modify();
    return userPurchase().Daily.DailyOffer[item.ID].IsClaim = true;
}
