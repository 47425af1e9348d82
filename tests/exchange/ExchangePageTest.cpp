// The exchange shows what it takes, and takes exactly that.
#include "screens/exchange/ExchangePage.h"

#include "engine/Random.h"
#include "gamedata/Rows.h"
#include "gamedata/heroes/CostumeData.h"
#include "player/api/BucketShop.h"
#include "shared/SharedScreen.h"
#include "ui/popups/PopupPage.h"

namespace {

using GameReward::RewardData;
using Shop::ExchangeData;

// Fixture for the exchange tests. page stays null until Open has run, so a test has to call Open
// before it uses page or Cells().
struct Exchange : SharedScreen {
    ExchangePage* page = nullptr;
    const OwnerTools& tools = *Owner::Tools();

    // Opens the page and lets 0.2 seconds pass, so that its cells and cashier are laid out before
    // a test reads them. A test may call it again; page then points at the newly opened page.
    void Open(const ExchangePage::Direct& direct) {
        page = ExchangePage::OpenPage(direct);
        bench.Run(0.2);
    }
    const auto& Cells() const { return page->cells; }
    // Counts what the player owns of the reward's kind, not the amount the reward names. With an
    // item record the bag is asked, otherwise the resource of that type. The random test calls it
    // before and after a trade and compares the difference.
    static std::int32_t Has(const RewardData& one) {
        const SignedInPlayer& player = SignedInPlayer::Get();
        return one.ItemBagData ? player.ItemCount(one.ItemBagData->ID) : player.GetResource(one.ResourceType);
    }
};

TEST_F(Exchange, ListsEveryOfferAndOpensAtTheOneAskedFor) {
    Open({"all", "ex_hero"});
    // The expected number comes from the table through IsOffered, so the test still holds when
    // offers are added or go out of season.
    EXPECT_EQ(Cells().size(), std::ranges::count_if(ExchangeData::ExchangeDatas.All(), [](const auto* each) { return each->IsOffered(); }));
    EXPECT_EQ(page->cashier->exchangeData()->ID, "ex_hero");
    EXPECT_TRUE(Cells().front()->exchangeData().IsEvent) << "festivals come first";
    // An unknown ID must not leave the cashier empty. The tab is still honoured and the cashier
    // falls back to the first cell, which the last line checks by address, not by ID.
    Open({"consumable", "no such offer"});
    for (const auto& cell : Cells()) EXPECT_EQ(cell->exchangeData().CategoryPath().tab, "consumable");
    EXPECT_EQ(page->cashier->exchangeData(), &Cells().front()->exchangeData());
}

TEST_F(Exchange, ShelvesLieCloseTogetherOnEveryTab) {
    Open({});
    for (const char* tab : {"costume", "consumable", "all"}) {
        page->OnTab({.text = tab});
        bench.Run(0.2);
        // above is the lower edge of what was passed last. It starts at the container's own
        // position, so the space over the first shelf is measured too.
        float above = page->shelves->GetNode()->GetLocalPosition().y;
        for (const engine::Node* shelf : page->shelves->GetArranged()) {
            const engine::Rect r = shelf->Get<engine::Widget>()->GetRect();
            // y is the shelf's lower edge in the space of the container's parent. With above at 0
            // and a shelf 100 high whose lower edge is at -114, the gap is 0 + 114 - 100 = 14.
            // Gaps from 6 to 22 pass.
            const float y = page->shelves->GetNode()->GetLocalPosition().y + shelf->GetLocalPosition().y + r.y;
            EXPECT_NEAR(above - y - r.height, 14, 8) << tab;
            above = y;
        }
    }
}

TEST_F(Exchange, HasEveryOfferOnlyInItsSeason) {
    // Each text holds the IDs in the order of the cells, each with a space after it, so a wrong
    // order or a doubled offer fails as well as a missing one. Offers without a season are left
    // out of the comparison.
    const struct {
        const char *day, *offers;
    } days[] = {{"2026-12-24 12:00:00", "ex_snow ex_season_fox "}, {"2027-02-10 12:00:00", "ex_season_fox "},
                {"2027-07-01 12:00:00", "ex_season_frog "},        {"2027-10-28 12:00:00", "ex_pumpkin ex_season_boar "},
                {"2029-12-20 12:00:00", "ex_snow ex_season_cat "}};
    for (const auto& each : days) {
        // The clock is moved before the page opens, so that the cells are built for that day.
        bench.SetTime(each.day);
        Open({});
        std::string there;
        for (const auto& cell : Cells())
            if (!cell->exchangeData().During.empty()) there += cell->exchangeData().ID + ' ';
        EXPECT_EQ(there, each.offers) << each.day;
    }
}

TEST_F(Exchange, CanBePressedExactlyWhenItSucceedsAndTakesWhatItShows) {
    Open({});
    // A copy of the list, so the indexes drawn below keep their meaning even if the page changes
    // its own list during the rounds.
    const auto cells = Cells();
    std::int32_t done = 0, refused = 0;
    for (int i = 0; i < 1500; ++i) {
        using enum GameResource::ResourceType;
        // RandomWhole leaves out its upper bound, as the index into cells needs. The values are
        // therefore multiples of 60 from 0 to 420, which makes some prices affordable and others
        // not.
        for (const auto currency : {Coin, Gem, Jigsaw, LeafPoint})
            tools.Resources->UpdateResource(currency, engine::RandomWhole(0, 8) * 60);
        if (i % 30 == 0) tools.Progression->SetUserExp(engine::RandomWhole(0, 20000));
        if (i % 100 == 0) tools.UserPurchase->ResetPerDay();
        ExchangeShopObj& cell = *cells[std::size_t(engine::RandomWhole(0, std::int32_t(cells.size())))];
        const ExchangeData& offer = cell.exchangeData();
        for (const RewardData& one : offer.Materials()) {
            if (!one.ItemBagData) continue;
            // The bag is emptied of this material first, so that the random amount is all there
            // is. With Amount 5 the player then gets 0 to 20, enough for at most four rounds of
            // this material. Zero is never passed on in either step.
            if (const std::int32_t has = Has(one)) tools.ItemBag->UseItemBag(*one.ItemBagData, has);
            if (const std::int32_t some = engine::RandomWhole(0, one.Amount * 4 + 1))
                tools.ItemBag->AddItemBag(*one.ItemBagData, some, GameReward::GetMethod::Unknown);
        }
        // The stock was changed behind the page's back, so the cell has to be refreshed before its
        // mark is compared with the cashier.
        cell.Refresh();
        page->Selector(cell);
        const ExchangeShopCashier& cashier = *page->cashier;
        const auto isPressable = [](const engine::Button& button) { return button.GetNode()->IsActive() && button.isEnabled; };
        // Compared before the amount is raised, while the cell and the cashier speak of the same
        // single trade.
        EXPECT_EQ(cell.isReady->IsActiveSelf(), isPressable(*cashier.exchangeButton)) << offer.ID;
        for (int more = engine::RandomWhole(0, 4); more > 0 && isPressable(*cashier.exchange_addButton); --more)
            page->cashier->OnAddExchangeAmount();

        // Price and stock must be read before the trade. The price is the one for the chosen
        // amount, so it is the total that has to disappear.
        std::vector<std::int32_t> before;
        const auto price = offer.GetExchangeRound(cashier.exchange_amount()).Materials();
        for (const RewardData& one : price) before.push_back(Has(one));
        const bool isPossible = isPressable(*cashier.exchangeButton);
        ASSERT_EQ(Bucket::UserShopping::ExchangeItem(offer, cashier.exchange_amount()), isPossible) << offer.ID;
        // A refused trade must take nothing at all, not even the materials the player had enough
        // of.
        for (std::size_t k = 0; k < price.size(); ++k)
            ASSERT_EQ(before[k] - Has(price[k]), isPossible ? price[k].Amount : 0) << offer.ID;
        ++(isPossible ? done : refused);
    }
    // Without these two checks the test could pass with nearly all rounds on one side and prove
    // little about the other.
    EXPECT_GT(done, 200);
    EXPECT_GT(refused, 200);
}

TEST_F(Exchange, OffersThatRequireACostumeNameItAndStayLockedWithoutIt) {
    // Ends up as the last available costume the player lacks. The test stops if there is none,
    // since the row below needs its ID.
    const Costume::CostumeData* missing = nullptr;
    for (const Costume::CostumeData* each : Costume::CostumeData::CostumeDatas.All())
        if (!each->isHave() && each->isAvailable) missing = each;
    ASSERT_TRUE(missing);
    // The row is put together as text because the required costume is known only at run time. Its
    // price is 5 coins, which the player must own for the last check to hold.
    const GameDataTable table =
        Rows(R"(
        ExchangeID | Category | Request                             | Reward                              | Materials
        new        | costume  | {"Type":"Costume","ID":")" +
             missing->ID + R"("} | {"Type":"Costume","ID":"wear_owl_angel_wings"} | [{"Type":"Resource","ID":"coin","Value":5}])");
    ExchangeData offer;
    ASSERT_TRUE(offer.PushData(table.GetTable().front()));
    Open({});
    const ExchangeShopCashier& cashier = *page->cashier;
    page->cashier->Refresh(offer);
    EXPECT_TRUE(cashier.request->GetNode()->IsActive());
    EXPECT_FALSE(cashier.exchangeButton->isEnabled);
    tools.Costume->AddCostume(*missing);
    // Without an argument the cashier looks again at the offer it already shows, so only the new
    // costume can have unlocked it.
    page->cashier->Refresh();
    EXPECT_FALSE(cashier.request->GetNode()->IsActive());
    EXPECT_TRUE(cashier.exchangeButton->isEnabled);
}

TEST_F(Exchange, TradesSeveralAtOnceAfterOneQuestion) {
    const auto& wood = *ItemBag::ItemBagData::GetItemBagData("material_wood");
    tools.ItemBag->AddItemBag(wood, 10, GameReward::GetMethod::Unknown);
    const std::int32_t logs = wood.UserItemBag(), iron = SignedInPlayer::Get().ItemCount("material_iron");
    Open({"consumable", "ex_iron"});
    // The amount starts at one, so two more and one less make 2.
    bench.Tap("more");
    bench.Tap("more");
    bench.Tap("less");
    // Impatient taps must not trade more than once. The confirm loop also tries three times, but
    // checks for the popup each time because it may be gone after the first.
    for (int i = 0; i < 3; ++i) bench.Tap("trade");
    bench.Run(0.5);
    ASSERT_TRUE(PopupPage::Instant);
    for (int i = 0; i < 3; ++i)
        if (PopupPage::Instant) PopupPage::Instant->OnConfirmBtn();
    bench.Run(0.5);
    // Two rounds at 2 wood each take 4 and give 2 iron. A second trade would have taken 8, which
    // the 10 added logs would have allowed.
    EXPECT_EQ(wood.UserItemBag(), logs - 4);
    EXPECT_EQ(SignedInPlayer::Get().ItemCount("material_iron"), iron + 2);
}

}  // namespace
