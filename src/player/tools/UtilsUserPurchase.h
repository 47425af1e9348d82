// How often the player has bought something, and today's offers.
#pragma once
#include "gamedata/SignedInPlayer.h"
#include "gamedata/shop/DealData.h"
#include "gamedata/shop/ExchangeData.h"
#include "gamedata/shop/GachaData.h"
#include "gamedata/shop/ItemBagData.h"
#include "player/OwnerTools.h"
#include "player/record/UserProperty.h"

class UtilsUserPurchase : public OwnerTools::ObjectUtility {
public:
    using PurchaseType = SignedInPlayer::PurchaseType;
    using Book = core::Dict<std::int32_t>;

    std::int32_t GetUserPurchaseValue(PurchaseType, std::string_view id) const;
    void AddUserPurchase(PurchaseType, std::string_view id, std::int32_t count);
    Book* GetUserPurchases(PurchaseType) const;  // none for another type
    void ResetPerDay();                          // deals are counted for good

    // Whether buying that many more stays within the row's limit.
    bool ValidateLimitUserPurchase(const ItemBag::ItemBagData& row, std::int32_t count = 1) const {
        return MayBuy(PurchaseType::ShopItem, row.ID, count, row.LimitPerDay);
    }
    bool ValidateLimitUserExchange(const Shop::ExchangeData& row, std::int32_t count = 1) const {
        return MayBuy(PurchaseType::ExchangeItem, row.ID, count, row.LimitPerDay);
    }
    bool ValidateLimitGachaOpening(const Gacha::GachaData& row, std::int32_t count = 1) const {
        return MayBuy(PurchaseType::GachaOpening, row.ID, count, row.LimitPerDay);
    }
    bool ValidateLimitUserDeal(const Shop::DealData& row, std::int32_t count = 1) const {
        return MayBuy(PurchaseType::Deal, row.ID, count, row.LimitCount);
    }

    // Three offers of the day: the first is free, the others cost a fifth. Drawn when they are first asked for.
    struct Product {
        const ItemBag::ItemBagData* ItemData = nullptr;
        GameReward::RewardData Discount;  // what it costs now
    };
    using Offers = core::Dict<User::UserShopPurchase::UserDailyOffer>;
    bool IsNewDailyOffer() const;     // not drawn yet
    bool IsShopNotification() const;  // until the free one is claimed
    const Offers& DailyOffer();
    std::vector<Product> GetDiscountDailyOffer();
    bool ValidateDailyOffer(const ItemBag::ItemBagData&) const;  // offered, and not bought yet
    bool ClaimDailyOffer(const ItemBag::ItemBagData&);           // after it was bought

private:
    bool MayBuy(PurchaseType, std::string_view id, std::int32_t count, std::int32_t limit) const;
    User::UserShopPurchase& userPurchase() const { return m_userProperty().GameData.Record.UserShopPurchase; }
};
