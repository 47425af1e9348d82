// How often a player has bought something, by its ID in the tables.
#pragma once
#include "core/Fields.h"

namespace User {

struct UserShopPurchase {
    struct UserDailyOffer {
        std::string ItemID;
        float Discount = 0;  // percent
        bool IsClaim = false;
        std::int64_t ExpireDate = 0;
        FIELDS(ItemID, Discount, IsClaim, ExpireDate);
    };
    struct UserPermanent {  // never reset
        core::Dict<std::int32_t> Deals;
        FIELDS(Deals);
    };
    struct UserDaily {  // replaced at each daily reset
        core::Dict<std::int32_t> ShopItems, ExchangeItems, GachaOpening;
        core::Dict<UserDailyOffer> DailyOffer;
        FIELDS(ShopItems, ExchangeItems, GachaOpening, DailyOffer);
    };

    UserPermanent Permanent;
    UserDaily Daily;
    FIELDS(Permanent, Daily);
};

}  // namespace User
