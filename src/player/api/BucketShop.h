// Everything the player buys with in-game currency, and the boxes they open. Each call either succeeds as a whole, or changes nothing
// and says so.
//
//     if (!Bucket::UserShopping::BuyItem(item, 3)) Tell("not enough");
#pragma once
#include "gamedata/progress/BattlePassData.h"
#include "gamedata/shop/DealData.h"
#include "gamedata/shop/ExchangeData.h"
#include "gamedata/shop/GachaData.h"
#include "player/api/Bucket.h"
#include "player/views/UserCharacter.h"
#include "player/views/UserItemBag.h"

struct OpeningAction {
    ENUM_IN_CLASS(ActionCase, None, Free, Gem, Coin)  // None: for the box's own price
    ActionCase action{};
    std::int32_t Price = 0;  // in gems
    const Gacha::GachaData* gachaData = nullptr;
};

namespace Bucket {

using RewardList = GameReward::RewardData::List;
using RewardData = GameReward::RewardData;

struct UserShopping {
    static bool BuyItem(const ItemBag::ItemBagData&, std::int32_t amount);
    static bool BuyOffer(const ItemBag::ItemBagData&);  // one of today's three, for its lower price
    static bool BuyDeal(const Shop::DealData&);
    static bool ExchangeItem(const Shop::ExchangeData&, std::int32_t round);
    static bool BuyBattlePassPremium(const BattlePassSeasonInfo&);
};

struct UserCharacter {
    using View = User::Inspector::UserCharacter;

    static RewardList BuyUserCharacter(const Character::CharacterData&, const RewardData& price);  // empty: nothing was bought
    static bool UnlockNewAbilities(const View&, const AbilityData&, const RewardList& price);
    static bool AddRent(const Character::CharacterData&, const ItemBag::ItemBagData* ticket = nullptr);  // none: the hero's own
    static std::optional<RewardData> UpgradePrice(const View&);  // of the next level; none at the highest, and for rented heroes
    static bool UpgradeCharacter(const View&);                   // pays it, and gives the hero the missing experience
};

struct UserCostume {
    using View = User::Inspector::UserCostume;

    static bool BuyUserCostume(const Costume::CostumeData&);
    static bool UpgradeCostume(const View&, const AbilityData& passive, double value, const RewardList& price);
};

struct UserItemBag {
    static bool UseItemBag(const ItemBag::ItemBagData&, std::int32_t count);
    static RewardList OpenGacha(const OpeningAction&);  // what was in it; empty: it was not opened
    static bool OpenBooster(const ItemBag::ItemBagData&);
    static inline core::Above<void(const ItemBag::ItemBagData&)> onBooster;  // the currency bar and the menu show it
};

}  // namespace Bucket
