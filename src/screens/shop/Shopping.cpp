/*
 * Decides whether the player may buy, asks, has Bucket make the purchase and reports the result. A
 * WhyNot text that is empty means yes, and the purchases use the same checks that enable the
 * buttons. Most questions are popups that answer later: their callbacks hold `done` by value but
 * game data by reference, so those entries must outlive the popup. Conclude then either shows an
 * error or refreshes the resources and calls `done`.
 */
#include "screens/shop/Shopping.h"

#include <algorithm>

#include "foundation/sound/Sound.h"
#include "foundation/text/function_string.h"
#include "foundation/time/Time.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/shop/GachaData.h"
#include "player/tools/UtilsUserPurchase.h"
#include "screens/shared/bar/ResourcePage.h"
#include "screens/shared/opening/GachaAction.h"
#include "ui/popups/PopupPage.h"

using GameReward::RewardData;

namespace {

std::string Name(std::string_view key) { return LanguageTools::LoadName(key); }
std::string Description(std::string_view key, const LanguageTools::Texts& values = {}) {
    return LanguageTools::LoadDescription(key, values);
}
std::string Written(std::int32_t amount) { return function_string::WithGroups(amount); }

// A price below 1 means that the thing can't be bought, not that it is free. Callers with
// something free to give must return before they come here.
std::string WhatIsMissing(const RewardData& price) {
    if (price.Amount < 1) return Description("error_cantbuy");
    if (RewardData::IsEnough(price)) return {};
    return Description("error_notenough", {GameResource::GetDisplayNameCurrency(price.ResourceType)});
}

// Reports a purchase that has failed after all; otherwise calls `done`.
void Conclude(bool isDone, const Shopping::Action& done) {
    // After a failure `done` doesn't run. After a success the resource bar is refreshed first, so
    // that `done` finds it up to date.
    if (!isDone) return Shopping::ShowErrorPopup(Description("error_transactionfailed"));
    ResourcePage::UpdateResourcePage();
    if (done) done();
}

RewardData PriceOf(const ItemBag::ItemBagData& item, std::int32_t amount) {
    // Multiplies in 64 bits and then caps: 50,000 pieces at 50,000 make 2,500,000,000, which
    // doesn't fit 32 bits and becomes 2,147,483,647.
    const auto total = std::min<std::int64_t>(std::int64_t(amount) * item.Price, std::numeric_limits<std::int32_t>::max());
    return {item.Currency, std::int32_t(total)};
}

}  // namespace

// ---- Whether the player may buy

std::string Shopping::WhyNot(const ItemBag::ItemBagData& item, std::int32_t amount, const Discount& discount) {
    // The first reason found is the one shown: level before limit, limit before money. Without the
    // player's tools the limits can't be checked, so the answer is no.
    const UtilsUserPurchase* purchases = Owner::Tools() ? Owner::Tools()->UserPurchase.get() : nullptr;
    if (!purchases || amount < 1) return Description("error_cantbuy");
    if (SignedInPlayer::Get().Level() < item.UnlockLevel) return LanguageTools::LoadName("lv", std::to_string(item.UnlockLevel));
    const bool isOver = discount && !purchases->ValidateDailyOffer(item);
    if (isOver || !purchases->ValidateLimitUserPurchase(item, amount)) return Description("error_purchaselimit");
    // A free offer has to leave here, because WhatIsMissing refuses prices below 1.
    if (discount && discount->Amount < 1) return {};
    // The price of an offer stands for the whole purchase and isn't multiplied by the amount.
    return WhatIsMissing(discount ? *discount : PriceOf(item, amount));
}
std::string Shopping::WhyNot(const Character::CharacterData& hero, const RewardData& price) {
    // Ownership is checked before availability, so a hero the player has reads as owned even when
    // no longer sold. The caller passes the price, since a hero can be paid for in coins or gems.
    if (hero.isHave()) return Name("owned");
    return hero.isAvailable ? WhatIsMissing(price) : Description("error_cantbuy");
}
std::string Shopping::WhyNot(const Costume::CostumeData& costume) {
    if (costume.isHave()) return Name("owned");
    return costume.isAvailable ? WhatIsMissing(costume.Price()) : Description("error_cantbuy");
}
std::string Shopping::WhyNot(const Shop::ExchangeData& offer, std::int32_t rounds) {
    if (!offer.Reward() || !offer.Reward()->isKnown()) return Description("error_cantbuy");
    if (!offer.Reward()->isOfUse()) return Name("owned");
    if (!offer.IsOffered()) return Name("expired");
    if (!offer.IsLevelReached()) return LanguageTools::LoadName("lv", std::to_string(offer.UnlockLevel));
    // Both the materials and the limit are checked for the wanted number of rounds, not for a
    // single one.
    const RewardData::List price = offer.GetExchangeRound(rounds).Materials();
    // Materials are tested one by one so that the message can name the first that is lacking.
    // IsCanExchange follows because its refusal yields only a general text.
    const auto missing = std::ranges::find_if_not(price, [](const RewardData& each) { return RewardData::IsEnough({each}); });
    if (missing != price.end()) return Description("error_notenough", {missing->Information().Name()});
    if (!offer.IsCanExchange(rounds)) return Description("error_cantbuy");
    const bool isLeft = SignedInPlayer::Get().MayBuy(SignedInPlayer::PurchaseType::ExchangeItem, offer.ID, rounds, offer.LimitPerDay);
    return isLeft ? "" : Description("error_exchangelimit");
}

std::string Shopping::WhatIsOver(const Shop::DealData& deal) {
    // Owned goes before expired, and expired before sold out. Without the player's tools a deal
    // counts as sold out.
    if (deal.Reward() && !deal.Reward()->isOfUse()) return Name("owned");
    if (deal.IsOver()) return Name("expired");
    return Owner::Tools() && Owner::Tools()->UserPurchase->ValidateLimitUserDeal(deal) ? "" : Name("sold_out");
}
std::string Shopping::WhyNot(const Shop::DealData& deal) {
    if (!deal.Reward() || !deal.Reward()->isKnown()) return Description("error_cantbuy");
    // The reason why a deal is over hides a lack of money, which would be pointless to mention
    // then.
    const std::string over = WhatIsOver(deal);
    return over.empty() ? WhatIsMissing({deal.Currency, deal.NewPrice}) : over;
}

// ---- Items, heroes and costumes, from wherever they are sold

void Shopping::ShoppingItem(const ItemBag::ItemBagData& item, std::int32_t amount, const Discount& discount, Action done) {
    // Buys at once, without a question. A discount that is present, even one of 0, leads to
    // BuyOffer.
    if (const std::string reason = WhyNot(item, amount, discount); !reason.empty()) return ShowErrorPopup(reason);
    Conclude(discount ? Bucket::UserShopping::BuyOffer(item) : Bucket::UserShopping::BuyItem(item, amount), done);
}

void Shopping::ShoppingCharacter(const Character::CharacterData& hero, Action done) {
    // The popup calls this with the chosen currency: "gem" pays in gems, anything else in coins.
    // Ownership is checked here, when the choice is made, because the popup may have been open for
    // a while.
    const auto choose = [&hero, done = std::move(done)](const std::string& currency) {
        if (hero.isHave()) return ShowErrorPopup(Name("owned"));
        const auto payment = currency == "gem" ? OpeningAction::ActionCase::Gem : OpeningAction::ActionCase::Coin;
        GachaAction::OpenCharacter(hero, payment, [done](auto&) { done ? done() : void(); });
        ResourcePage::UpdateResourcePage();
    };
    PopupPage::Open(PopupType::PurchaseChampion, {.ID = hero.ID, .Option = choose});
}

void Shopping::ShoppingCostume(const Costume::CostumeData& costume, Action done) {
    // Unlike the purchases that answer with an error, this opens the question in any case and only
    // locks its button when WhyNot gives a reason.
    const RewardData price = costume.Price();
    PopupPage::Open(PopupType::Confirm,
                    {.Header = costume.Name(),
                     .Message = Description("deal_confirm", {costume.Name()}),
                     .Icon = costume.CostumeIcon(),
                     .ButtonText = Written(price.Amount),
                     .ButtonIcon = GameResource::GetIconCurrency(price.ResourceType),
                     .Confirm = [&costume, done = std::move(done)] { Conclude(Bucket::UserCostume::BuyUserCostume(costume), done); },
                     .isConfirmable = WhyNot(costume).empty()});
}

void Shopping::RentCharacter(const Character::CharacterData& hero, std::function<void(bool)> done, const ItemBag::ItemBagData* ticket) {
    const ItemBag::ItemBagData* own = hero.RentItemData();
    // A ticket from the caller wins, then the hero's own if the player holds at least one, then
    // the general one. It can still be null, which is why the popup checks it before taking its
    // ID.
    if (!ticket) ticket = own && own->UserItemBag() > 0 ? own : ItemBag::ItemBagData::Specific::GetRentTicket();
    const auto rent = [&hero, ticket, done = std::move(done)](auto&) {
        // Here `done` runs after a failure too and is told the result, unlike the Action of the
        // purchases.
        const bool isRented = Bucket::UserCharacter::AddRent(hero, ticket);
        if (!isRented) ShowErrorPopup(Description("error_transactionfailed"));
        if (done) done(isRented);
    };
    PopupPage::Open(PopupType::RentChampion, {.ID = hero.ID, .Header = ticket ? ticket->ID : "", .Option = rent});
}

// ---- In the shop

void Shopping::BuyShopItem(const ItemBag::ItemBagData& item, std::int32_t amount, const Discount& discount, Action done) {
    // The inner function runs only once Conclude has seen the purchase succeed. The resources are
    // refreshed again if the player opens a box from the success popup.
    ShoppingItem(item, amount, discount, [&item, amount, done = std::move(done)] {
        ShowSuccessPopup({item, amount}, ResourcePage::UpdateResourcePage);
        if (done) done();
    });
}

void Shopping::BuyCostume(const Costume::CostumeData& costume, Action done) {
    // Stops silently, so the shop doesn't open a question whose button would be locked.
    if (!WhyNot(costume).empty()) return;
    ShoppingCostume(costume, [&costume, done = std::move(done)] {
        ShowSuccessPopup(RewardData(costume));
        if (done) done();
    });
}

void Shopping::ExchangeItem(const Shop::ExchangeData& offer, Action done, std::int32_t rounds) {
    if (const std::string reason = WhyNot(offer, rounds); !reason.empty()) return ShowErrorPopup(reason);
    // The reward for all rounds is a local copy, and the popup's callback takes it by value
    // because it runs after this method has returned. The inner function may capture by reference,
    // since Conclude calls it before returning.
    const RewardData reward = offer.GetExchangeRound(rounds).Reward();
    ShowConfirmPopup(reward, Name("exchange"), [&offer, rounds, reward, done = std::move(done)] {
        Conclude(Bucket::UserShopping::ExchangeItem(offer, rounds), [&] {
            Sound::Play(Sound::Playlist().sfx_buy);
            // `done` is handed on and also called directly, so it must bear running twice.
            ShowSuccessPopup(reward, done);
            if (done) done();
        });
    });
}

void Shopping::BuyDeal(const Shop::DealData& deal, Action done) {
    if (const std::string reason = WhyNot(deal); !reason.empty()) return ShowErrorPopup(reason);
    // WhyNot has refused a deal without a reward, so the pointer can be dereferenced. The callback
    // keeps the reference, not a copy.
    const RewardData& reward = *deal.Reward();
    const RewardData price(deal.Currency, deal.NewPrice);
    ShowConfirmPopup(reward, price, [&deal, &reward, done = std::move(done)] {
        Conclude(Bucket::UserShopping::BuyDeal(deal), [&] {
            Sound::Play(Sound::Playlist().sfx_buy);
            ShowSuccessPopup(reward, ResourcePage::UpdateResourcePage);
            if (done) done();
        });
    });
}

// ---- Questions and messages

void Shopping::ShowErrorPopup(const std::string& text) {
    // An empty text becomes a general refusal, so the popup is never blank.
    PopupPage::Open(PopupType::Message, {.Message = text.empty() ? Description("error_cantbuy") : text});
}
// For exchanges: the button carries a word, as there may be several materials and no single
// currency to show.
void Shopping::ShowConfirmPopup(const RewardData& reward, const std::string& buttonText, Action action) {
    const auto thing = reward.Information();
    PopupPage::Open(PopupType::Confirm, {.Header = thing.Name(),
                                         .Message = Description("exchange_confirm", {thing.Name()}),
                                         .Count = reward.Amount,
                                         .Icon = thing.Icon(),
                                         .ButtonText = buttonText,
                                         .Confirm = std::move(action)});
}
// For one price in one currency: the button shows the amount beside the currency's icon.
void Shopping::ShowConfirmPopup(const RewardData& reward, const RewardData& price, Action action) {
    const auto thing = reward.Information();
    PopupPage::Open(PopupType::Confirm, {.Header = thing.Name(),
                                         .Message = Description("deal_confirm", {thing.Name()}),
                                         .Count = reward.Amount,
                                         .Icon = thing.Icon(),
                                         .ButtonText = Written(price.Amount),
                                         .ButtonIcon = GameResource::GetIconCurrency(price.ResourceType),
                                         .Confirm = std::move(action)});
}

void Shopping::ShowSuccessPopup(const RewardData& reward, Action opened) {
    const auto thing = reward.Information();
    PopupContent content{.Header = Name(reward.Amount < 2 ? "popup_reward" : "popup_rewards"),
                         .Message = LanguageTools::LoadDescriptionReward(reward),
                         .Count = reward.Amount,
                         .Icon = thing.Icon()};
    // `opened` is tied to the opening of a box. For any other reward gachaAction returns an empty
    // Action and `opened` never runs, so work that must follow each purchase belongs in `done`.
    const Action open = gachaAction(thing.ID(), std::move(opened));
    if (open) {
        content.ButtonText = Name("keep");
        content.OptionText = Name("open");
        // Only this option opens the box; the button to keep it has no action attached.
        content.Option = [open](auto&) { open(); };
    }
    PopupPage::Open(open ? PopupType::RewardGacha : PopupType::Reward, std::move(content));
}

Shopping::Action Shopping::gachaAction(std::string_view itemID, Action opened) {
    // The empty Action is the sign for "no box", which ShowSuccessPopup tests to choose its popup.
    const Gacha::GachaData* gacha = Gacha::GachaData::GetGachaData(itemID);
    if (!gacha) return {};
    return [gacha, opened = std::move(opened)] { GachaAction::OpenGacha(*gacha, [opened](auto&) { opened ? opened() : void(); }); };
}
