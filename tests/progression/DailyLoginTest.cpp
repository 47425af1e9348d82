// The gifts of the first menu of a day.
#include "screens/progression/daily/DailyLoginPage.h"

#include "gamedata/GameDataTableManager.h"
#include "player/views/Resource.h"
#include "screens/flow/FlowParts.h"
#include "shared/SharedScreen.h"

namespace {

// Opens the daily gift as the menu does and checks that the menu goes on whether the page is
// closed, claimed or has nothing left to give. Note("menu") is handed over as what to do next, and
// Story() tells what was noted since it was last read. The second test sets the number of
// logged-in days by hand and reads the last card, then swaps the table for one whose last day is
// empty.
struct DailyGifts : SharedScreen {
    void OpenMenu() {
        FlowParts::Get().screens.ShowDailyLogin(Note("menu"));
        bench.Run(1);
    }
    static std::string Day() { return DailyLoginPage::Instant->ui_textDayLoggedin->text; }
};

TEST_F(DailyGifts, TheMenuGoesOnHoweverTheirPageCloses) {
    OpenMenu();
    EXPECT_EQ(Story(), "");
    // Closing leaves the gift untaken, which is why the second menu of the day can still pay the
    // 200 coins.
    DailyLoginPage::Instant->onClose();  // without taking it
    bench.Run(1);
    EXPECT_EQ(Story(), "menu ");

    OpenMenu();
    const std::int32_t coins = Owner::User->Resource->Coin();
    bench.Tap("main");
    EXPECT_EQ(Owner::User->Resource->Coin(), coins + 200) << "the fourth day";
    DailyLoginPage::Instant->OnClaim();  // once more, while it closes
    bench.Run(3);
    EXPECT_EQ(Owner::User->Resource->Coin(), coins + 200);
    EXPECT_EQ(Story(), "menu ");
    EXPECT_FALSE(DailyLoginPage::Instant);

    OpenMenu();
    EXPECT_EQ(Story(), "menu ") << "nothing is left today";
    DailyLoginPage::OpenPage();  // to have a look
    bench.Run(0.5);
    bench.Tap("back");
    bench.Run(0.5);
    EXPECT_FALSE(DailyLoginPage::Instant);
}

TEST_F(DailyGifts, TheBigOneGrowsWithEveryRoundAndADayMayBringNothing) {
    DailyLoginData& last = *DailyLoginData::GetDailyBigBonus();
    const auto gift = [&](std::int32_t days) {
        // The days are wiped first, so every call shows exactly the count it asks for.
        Owner::Tools()->DailyLogin->RemoveAllDaysLoggedin();
        Owner::Tools()->DailyLogin->AddDayLogin(days);
        DailyLoginPage::OpenPage();
        bench.Run(0.1);
        const auto cards = DailyLoginPage::Instant->days->GetAllBelow<DailyObj>();
        return cards.back()->ui_textAmount->text;
    };
    EXPECT_EQ(gift(7), last.Reward(0)->Information().Name());
    // Days 8 and 14 are the first and last of the second round of seven, so they show the same
    // amount.
    EXPECT_EQ(gift(8), "x30");
    EXPECT_EQ(gift(14), "x30");
    EXPECT_EQ(gift(70), last.Reward(2)->Information().Name());
    GameDataTable table = GameDataTableManager::GetDataTable("DailyLoginData");
    std::vector<GameData> days = table.GetTable();
    days.back().SetValue("Rewards", "[]");
    table.SetTable(std::move(days));
    DailyLoginData::InitDataTable(table);
    EXPECT_EQ(gift(7), "");
    EXPECT_FALSE(DailyLoginPage::AutoCheckOpenDaily());
    // The page from gift(7) is still open, and without a gift its close button must be there to
    // leave by.
    EXPECT_TRUE(DailyLoginPage::Instant->btn_close->GetNode()->IsActive());
    // The rows are shared by the whole program, so the usual table is loaded again for later
    // tests.
    DailyLoginData::InitDataTable(GameDataTableManager::GetDataTable("DailyLoginData"));
}

}  // namespace
