/*
 * Sells things for in-game currency and opens boxes, changing the player's record on this device
 * and then saving it. The calls share an order that must be kept: first every check that costs
 * nothing, then Pay or the use of an item, then the goods, the purchase count and the analytics,
 * and Done at the end to save. Because payment is the last step that can refuse, a refused
 * purchase leaves the record as it was. Pay handles most prices, while BuyItem takes its total
 * directly.
 */
#include "player/api/BucketShop.h"

#include "gamedata/GameConfigData.h"
#include "gamedata/heroes/AbilityData.h"
#include "player/analytics/AnalyticsTools.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/api/BucketUserData.h"
#include "player/gacha/GachaSystem.h"
#include "player/tools/UtilsBattlePass.h"
#include "player/tools/UtilsBooster.h"
#include "player/tools/UtilsCharacter.h"
#include "player/tools/UtilsCostume.h"
#include "player/tools/UtilsItemBag.h"
#include "player/tools/UtilsRent.h"
#include "player/tools/UtilsResource.h"
#include "player/tools/UtilsUserPurchase.h"
#include "player/views/Inventory.h"

namespace Bucket {

namespace {

using GameReward::GetMethod;
using PurchaseType = SignedInPlayer::PurchaseType;

// False if the player can't afford it, and for prices that would pay the player.
bool Pay(const RewardList& price) {
    // The whole list is checked before anything is taken, so a price of 100 coins and 0 gems is
    // refused without touching the coins. It also means that free things must not go through Pay.
    for (const RewardData& one : price)
        if (one.Amount < 1) return false;
    if (!RewardData::IsEnough(price)) return false;
    RewardData::DesRewardsToLocal(price);
    return true;
}
bool Pay(const RewardData& price) { return Pay(RewardList{price}); }

bool Done() {
    // Each successful call ends here, so that goods and payment are saved together; returning true
    // lets callers finish with it.
    UserData::PrivateSave();
    return true;
}

// A hero who is already owned brings something else as well.
void CountRepeated(const RewardList& heroes) {
    // Expects the hero at the front of the list. A single entry is a new hero and isn't counted.
    if (heroes.size() > 1 && heroes.front().CharacterData)
        AnalyticsTools::Save("meta/character/repeatcharacter/", heroes.front().CharacterData->ID, 1);
}

}  // namespace

// Takes no money: the caller must have charged the price already, and must save afterwards. The
// paid amount is used only for analytics.
void Deliver(const ItemBag::ItemBagData& item, std::int32_t amount, const RewardData& paid) {
    Owner::Tools()->ItemBag->AddItemBag(item, amount, GetMethod::Buy_From_Shop);
    Owner::Tools()->UserPurchase->AddUserPurchase(PurchaseType::ShopItem, item.ID, amount);
    if (item.ItemBagType == ItemBag::ItemBagType::Pocket) AnalyticsTools::Save("meta/wealth/buypocket/", item.ID, amount);
    EngineAnalytics::ShoppingStore::OnSuccessfulBuyingShopItem(item.ID, core::NameOf(paid.ResourceType), paid.Amount,
                                                               EngineAnalytics::ShoppingStore::StoreType::Shop);
}

// ---- The shop

bool UserShopping::BuyItem(const ItemBag::ItemBagData& item, std::int32_t amount) {
    // An amount or price below 1 is refused here, since a negative total would give the player
    // money.
    if (!Owner::Tools() || amount < 1 || item.Price < 1 || !Owner::Tools()->UserPurchase->ValidateLimitUserPurchase(item, amount))
        return false;
    // Multiplied in 64 bits: 3 items at 1,000,000,000 make 3,000,000,000, which would overflow 32
    // bits and could look affordable.
    const std::int64_t total = std::int64_t(amount) * item.Price;
    if (!Owner::Tools()->Resources->isEnough(item.Currency, total)) return false;  // so it fits into 32 bits
    Owner::Tools()->Resources->DesResource(item.Currency, std::int32_t(total));
    Deliver(item, amount, {item.Currency, std::int32_t(total)});
    return Done();
}

bool UserShopping::BuyOffer(const ItemBag::ItemBagData& item) {
    if (!Owner::Tools() || !Owner::Tools()->UserPurchase->ValidateLimitUserPurchase(item)) return false;
    for (const UtilsUserPurchase::Product& offer : Owner::Tools()->UserPurchase->GetDiscountDailyOffer()) {
        // Compares addresses, not IDs, so the caller must pass the very object that the offer
        // points to; a copy is never found.
        if (offer.ItemData != &item || !Owner::Tools()->UserPurchase->ValidateDailyOffer(item)) continue;
        // An offer with a price of 0 skips Pay, which would refuse it. If Pay refuses, the offer
        // isn't claimed and stays open.
        if (offer.Discount.Amount > 0 && !Pay(offer.Discount)) return false;
        Owner::Tools()->UserPurchase->ClaimDailyOffer(item);
        Deliver(item, 1, offer.Discount);
        return Done();
    }
    return false;
}

bool UserShopping::BuyDeal(const Shop::DealData& deal) {
    // A deal whose reward would be of no use to the player is refused before any money is taken.
    if (!Owner::Tools() || deal.IsOver() || !deal.Reward() || !deal.Reward()->isOfUse()) return false;
    if (!Owner::Tools()->UserPurchase->ValidateLimitUserDeal(deal)) return false;
    // Has to stay below the other checks: from here on the price is gone, and nothing after it may
    // refuse.
    if (!Pay(RewardData(deal.Currency, deal.NewPrice))) return false;
    RewardData::AddRewardsToLocal(*deal.Reward(), GetMethod::Buy_From_Shop);
    Owner::Tools()->UserPurchase->AddUserPurchase(PurchaseType::Deal, deal.ID, 1);
    return Done();
}

bool UserShopping::ExchangeItem(const Shop::ExchangeData& exchange, std::int32_t round) {
    // Exchange comes last in the chain because a success there can't be taken back by a later
    // test.
    if (!Owner::Tools() || round < 1 || !exchange.Exchange(round)) return false;
    // Counts the rounds, while the analytics below count one exchange however many rounds it had.
    Owner::Tools()->UserPurchase->AddUserPurchase(PurchaseType::ExchangeItem, exchange.ID, round);
    AnalyticsTools::Save("meta/wealth/exchange/", exchange.ID, 1);
    return Done();
}

bool UserShopping::BuyBattlePassPremium(const BattlePassSeasonInfo& pass) {
    // A pass that is already premium is refused, so it can't be paid for twice.
    if (!Owner::Tools() || !pass.isInEventTime() || Owner::Tools()->BattlePass->IsPremium(pass)) return false;
    if (!Pay(pass.Request_unlockPremium())) return false;
    Owner::Tools()->BattlePass->ActivePremium(pass);
    return Done();
}

// ---- Heroes and costumes

RewardList UserCharacter::BuyUserCharacter(const Character::CharacterData& hero, const RewardData& price) {
    if (!Owner::Tools() || !hero.isAvailable) return {};
    // Opened before paying, so a ticket that yields nothing costs nothing. The contents reach the
    // player only after Pay succeeds.
    const RewardList bought = GachaSystem::CharacterTicket::Open(&hero);
    if (bought.empty() || !Pay(price)) return {};
    RewardData::AddRewardsToLocal(bought, GetMethod::Buy_From_Shop);
    CountRepeated(bought);
    Done();
    return bought;
}

bool UserCharacter::UnlockNewAbilities(const View& hero, const AbilityData& ability, const RewardList& price) {
    // The hero is looked up among the player's own, so a view of any other hero isn't enough. Pay
    // stands last, so an ability that is already there costs nothing.
    if (!Owner::Tools() || !Owner::Tools()->Character->FindUserCharacter(hero ? hero.CharacterID() : "") ||
        hero.IsHaveAbility(ability.ID) || !Pay(price))
        return false;
    Owner::Tools()->Character->AddNewAbilities(hero, ability.ID);
    EngineAnalytics::Champion::OnUnlockSkill(hero.CharacterID(), ability.ID);
    return Done();
}

bool UserCharacter::AddRent(const Character::CharacterData& hero, const ItemBag::ItemBagData* ticket) {
    if (!ticket) ticket = hero.RentItemData();
    // Without any ticket this stays 0, and the test for less than 1 second below then stops before
    // the ticket is read.
    const std::int32_t seconds = ticket ? ticket->Formula()["duration"].ValueInt() : 0;
    // UseItemBag consumes the ticket, so it must be the last condition; otherwise a hero who isn't
    // available would still cost one.
    if (!Owner::Tools() || !hero.isAvailable || seconds < 1 || !Owner::Tools()->ItemBag->UseItemBag(*ticket, 1)) return false;
    Owner::Tools()->Rent->AddRent(hero.ID, seconds);
    AnalyticsTools::Save("meta/character/rentcharacter/", hero.ID, 1);
    return Done();
}

std::optional<RewardData> UserCharacter::UpgradePrice(const View& hero) {
    const auto& prices = GameConfigData::characterUpgrade.cost;  // by the level that is reached
    const auto own = Owner::Tools() && hero ? Owner::Tools()->Character->FindUserCharacter(hero.CharacterID()) : View();
    // prices.size() stands for "no next level", for a hero who isn't owned or is at the highest
    // level. With 10 prices, a hero at level 3 pays prices[4], and one at level 9 gets no price.
    const std::size_t next = own && !own.IsMaxedLevelProgress() ? std::size_t(own.Level() + 1) : prices.size();
    if (next >= prices.size()) return {};
    return RewardData(GameResource::ResourceType::Coin, std::int32_t(prices[next]));
}

bool UserCharacter::UpgradeCharacter(const View& hero) {
    const std::optional<RewardData> price = UpgradePrice(hero);
    // A price exists only for a loaded record and an owned hero, so the lookup below needs no
    // check of its own.
    if (!price || !Pay(*price)) return false;
    const auto own = Owner::Tools()->Character->FindUserCharacter(hero.CharacterID());
    // Adds just the difference: with 500 needed for the next step and 320 collected, the hero gets
    // 180.
    own.UpdateExp(own.ProgressCharacter().NextProgressExp() - own.CharacterExp());
    return Done();
}

bool UserCostume::BuyUserCostume(const Costume::CostumeData& costume) {
    // Owned or unavailable costumes are turned away before Pay is reached.
    if (!Owner::Tools() || costume.isHave() || !costume.isAvailable || !Pay(costume.Price())) return false;
    RewardData::AddRewardsToLocal(RewardData(costume), GetMethod::Buy_From_Shop);
    return Done();
}

bool UserCostume::UpgradeCostume(const View& costume, const AbilityData& passive, double value, const RewardList& price) {
    // Ownership is checked by ID, because a view alone doesn't prove that the player has the
    // costume.
    if (!Owner::Tools() || !costume || !Owner::Tools()->Costume->isHave(costume.CostumeID()) || !Pay(price)) return false;
    Owner::Tools()->Costume->Upgrade(costume, passive, value);
    return Done();
}

// ---- The bag

bool UserItemBag::UseItemBag(const ItemBag::ItemBagData& item, std::int32_t count) {
    // The save happens only if the bag really gave up the items.
    return Owner::Tools() && Owner::Tools()->ItemBag->UseItemBag(item, count) && Done();
}

RewardList UserItemBag::OpenGacha(const OpeningAction& opening) {
    const Gacha::GachaData* gacha = opening.gachaData;
    if (!Owner::Tools() || !gacha || !Owner::Tools()->UserPurchase->ValidateLimitGachaOpening(*gacha)) return {};
    // Drawn before paying, so an empty draw costs nothing; the player receives nothing until
    // AddRewardsToLocal below.
    const RewardList drawn = GachaSystem::Open(*gacha);
    if (drawn.empty()) return {};
    using Case = OpeningAction::ActionCase;
    // Only the Gem action uses the price in the request; None and Coin both take the box's own.
    const RewardData price = opening.action == Case::Gem ? RewardData(GameResource::ResourceType::Gem, opening.Price) : gacha->Request();
    // A box that is free by itself is so only for None: the same box opened with Coin or Gem is
    // charged.
    const bool isFree = opening.action == Case::Free || (opening.action == Case::None && gacha->isFree());
    if (!isFree && !Pay(price)) return {};
    // What was given can differ from what was drawn. The caller gets the former, while the count
    // of repeated heroes looks at the draw.
    const RewardList given = RewardData::AddRewardsToLocal(drawn, GetMethod::Gacha).value_or(RewardList());
    Owner::Tools()->UserPurchase->AddUserPurchase(PurchaseType::GachaOpening, gacha->ID, 1);
    const bool isSachet = gacha->GachaType == Gacha::GachaType::Sachet, isHero = gacha->GachaType == Gacha::GachaType::Recipe;
    if (isHero) CountRepeated(drawn);
    AnalyticsTools::Save(isSachet ? "meta/wealth/gacha/gachasachet/"
                         : isHero ? "meta/wealth/gacha/gachacharacter/"
                                  : "meta/wealth/gacha/gachabox/",
                         gacha->ID, 1);
    EngineAnalytics::Gacha::OnOpenGacha(gacha->ID, core::NameOf(gacha->GachaType), "Consumption", -1, 0, {});
    Done();
    return given;
}

bool UserItemBag::OpenBooster(const ItemBag::ItemBagData& item) {
    // The type is tested before UseItemBag, so an item of another kind isn't used up.
    if (!Owner::Tools() || item.ItemBagType != ItemBag::ItemBagType::Booster || !Owner::Tools()->ItemBag->UseItemBag(item, 1)) return false;
    Owner::Tools()->Booster->AddBooster(item);
    // Called after the booster is added, so that listeners who read the record find it there.
    onBooster(item);
    return Done();
}

}  // namespace Bucket
