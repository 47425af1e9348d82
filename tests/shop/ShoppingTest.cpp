// What the shop says about a thing, and what happens when it is bought.
#include "screens/shop/Shopping.h"

#include "engine/Random.h"
#include "player/api/BucketShop.h"
#include "screens/shared/opening/CharacterOpeningScene.h"
#include "screens/shop/PurchaseChampionPopup.h"
#include "shared/SharedScreen.h"

namespace {

using GameReward::RewardData;
using enum GameResource::ResourceType;

// Checks that the reason the shop gives for refusing a thing agrees with what a purchase then
// does, and that the price shown is the price taken. The fixture works on the signed-in player's
// data: tests set balances through the owner's tools, buy, and read the balances back with Has.
// One test makes thousands of random purchases, while the others follow a daily gift, a hero and a
// rental through the pages they open. There the bench has to run before the results are read.
struct Counter : SharedScreen {
    const OwnerTools& tools = *Owner::Tools();
    std::int32_t Has(GameResource::ResourceType currency) const { return SignedInPlayer::Get().GetResource(currency); }
    template <class Row> static const Row& Any(const std::vector<Row*>& rows) {
        // The upper bound has to be exclusive for this to stay in range: four rows give the
        // indexes 0 to 3. An empty list has no row to return.
        return *rows[std::size_t(engine::RandomWhole(0, std::int32_t(rows.size())))];
    }
};

TEST_F(Counter, WhatCanBePressedIsBoughtForThePriceShown) {
    std::int32_t bought = 0, refused = 0;
    for (int i = 0; i < 3000; ++i) {
        // The balances go from 0 to 315 in steps of 45, so the same thing is affordable in one
        // round and too dear in another.
        for (const auto currency : {Coin, Gem, Jigsaw}) tools.Resources->UpdateResource(currency, engine::RandomWhole(0, 8) * 45);
        if (i % 50 == 0) tools.Progression->SetUserExp(engine::RandomWhole(0, 20000));
        if (i % 200 == 0) tools.UserPurchase->ResetPerDay();
        const auto buy = [&](const std::string& name, const std::string& reason, const RewardData& price, bool isBought) {
            // A failed ASSERT_EQ leaves only this lambda, not the test, so the loop has to ask
            // HasFatalFailure at its end.
            ASSERT_EQ(reason.empty(), isBought) << name << ": " << reason;
            ++(isBought ? bought : refused);
        };
        // The purchase is passed as a function so that it runs after the old balance is read. The
        // caller has worked out the reason before that, and a refusal must cost nothing.
        const auto sell = [&](const std::string& name, const std::string& reason, const RewardData& price, const auto& purchase) {
            const std::int32_t before = Has(price.ResourceType);
            const bool isBought = purchase();
            buy(name, reason, price, isBought);
            EXPECT_EQ(before - Has(price.ResourceType), isBought ? price.Amount : 0) << name;
        };
        const auto& item = Any(ItemBag::ItemBagData::ItemBagDatasAvalibleOnShop());
        const std::int32_t amount = engine::RandomWhole(1, 4);
        sell(item.ID, Shopping::WhyNot(item, amount), {item.Currency, item.Price * amount},
             [&] { return Bucket::UserShopping::BuyItem(item, amount); });
        for (const auto& offer : tools.UserPurchase->GetDiscountDailyOffer())
            sell("offer " + offer.ItemData->ID, Shopping::WhyNot(*offer.ItemData, 1, offer.Discount), offer.Discount,
                 [&] { return Bucket::UserShopping::BuyOffer(*offer.ItemData); });
        const auto& costume = Any(Costume::CostumeData::CostumeDatas.All());
        sell(costume.ID, Shopping::WhyNot(costume), costume.Price(), [&] { return Bucket::UserCostume::BuyUserCostume(costume); });
        const auto& deal = Any(Shop::DealData::DealDatas.All());
        sell(deal.ID, Shopping::WhyNot(deal), {deal.Currency, deal.NewPrice}, [&] { return Bucket::UserShopping::BuyDeal(deal); });
        const auto& exchange = Any(Shop::ExchangeData::ExchangeDatas.All());
        // The reason needs a statement of its own. The exchange is made while the arguments of the
        // next call are evaluated, and C++ doesn't fix their order.
        const std::string reason = Shopping::WhyNot(exchange);
        buy(exchange.ID, reason, {}, Bucket::UserShopping::ExchangeItem(exchange, 1));
        if (HasFatalFailure()) return;
    }
    // Without these two bounds the loop would also pass if everything were refused, or everything
    // sold.
    EXPECT_GT(bought, 500);
    EXPECT_GT(refused, 500);
}

TEST_F(Counter, APlayerWithoutMoneyGetsOneGiftADay) {
    for (const auto currency : {Coin, Gem, Jigsaw}) tools.Resources->UpdateResource(currency, 0);
    for (int day = 0; day < 3; ++day) {
        tools.UserPurchase->ResetPerDay();
        std::int32_t gifts = 0;
        // The second pass asks for the same offers again on the same day, so a gift handed out
        // twice would make the count 2.
        for (int again = 0; again < 2; ++again)
            for (const auto& offer : tools.UserPurchase->GetDiscountDailyOffer()) {
                Shopping::BuyShopItem(*offer.ItemData, 1, offer.Discount, [&] { ++gifts; });
                bench.Run(0.1);
                // Clear gets a copy of the list, so changes to Page::Pages meanwhile don't disturb
                // its walk.
                Page::Clear(std::vector(Page::Pages));
            }
        EXPECT_EQ(gifts, 1);
    }
}

TEST_F(Counter, AHeroIsBoughtOnceDespiteRepeatedRequests) {
    tools.Resources->UpdateResource(Gem, 100000);
    const auto& hero = *Character::CharacterData::CharacterDatas_NotHave().front();
    // Both requests are made before the bench runs, so the second arrives while the first is still
    // unanswered.
    for (int i = 0; i < 2; ++i) hero.Buy(Note("done"));
    bench.Run(0.5);
    // More rounds than one purchase needs: a second popup would be confirmed as well, and then
    // show up as a second "done " or a second price paid.
    for (int i = 0; i < 5; ++i) {
        if (PopupPage::Instant) bench.Tap("gem");
        bench.Run(0.5);
        if (CharacterOpeningScene::Instant) CharacterOpeningScene::Instant->Des();
        bench.Run(0.5);
    }
    EXPECT_EQ(Story(), "done ");
    EXPECT_TRUE(hero.isHave());
    EXPECT_EQ(Has(Gem), 100000 - hero.PriceGem);
}

TEST_F(Counter, TheDayTicketRentsHeroesWithoutATicketOfTheirOwn) {
    const auto& hero = *Character::CharacterData::CharacterDatas_NotHave().front();
    // With the hero's own tickets used up, the rental can only be paid with the day ticket.
    if (const std::int32_t own = hero.RentItemData()->UserItemBag()) tools.ItemBag->UseItemBag(*hero.RentItemData(), own);
    const auto& ticket = *ItemBag::ItemBagData::Specific::GetRentTicket();
    const std::int32_t before = ticket.UserItemBag();
    hero.OnRent([this](bool isRented) { story += isRented ? "rented " : "no "; });
    bench.Run(0.5);
    bench.Tap("use");
    bench.Run(0.1);
    EXPECT_EQ(Story(), "rented ");
    EXPECT_EQ(ticket.UserItemBag(), before - 1);
    EXPECT_TRUE(tools.Rent->IsRent(hero.ID));
}

}  // namespace
