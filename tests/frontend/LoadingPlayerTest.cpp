/*
 * Checks the cards that cover the screen while a match loads: one for each player, filled from the
 * build status that the player's MapStatus reports. The players come from a replaceable static
 * function, and LoadingPage creates the page on closing the screen and drops it on opening. Bench
 * time moves the bars, so the expected values depend on the seconds run.
 */
#include "FrontendScreen.h"
#include "screens/frontend/LoadingPlayerPage.h"

namespace {

struct Cards : FrontendScreen {
    MapBuildingStatus status{};
    // The function set by a test captures the fixture, so it is replaced by one that yields no
    // players before the fixture goes.
    ~Cards() override { LoadingPlayerPage::players = [] { return std::optional<LoadingPlayerPage::Players>(); }; }

    static void Cover() { LoadingPage::Outer().OnCloseScreen({}, {LoadingPage::Option::Player}); }
};

TEST_F(Cards, EachPlayersCardFillsAsTheirBoardIsBuilt) {
    LoadingPlayerPage::players = [this] {
        const auto mine = [this] { return status; };
        return std::optional(
            LoadingPlayerPage::Players{{.userName = "Mo", .userTeam = 1, .MapStatus = mine}, {.userName = "Bo", .userTeam = 2}});
    };
    Cover();
    bench.Run(0.6);
    const auto cards = LoadingPlayerPage::Instant->grid->GetArranged();
    ASSERT_EQ(cards.size(), 2u);
    const auto& card = *cards[0]->Get<LoadingPlayerObj>();
    EXPECT_EQ(card.ui_txtName->text, "Mo");
    EXPECT_EQ(card.ui_imgLoading->GetNode()->Get<engine::Widget>()->color, GameSetting::setting().ColorSeats[1]);

    const auto shown = [&](MapBuildingStatus now, double seconds) {
        status = now;
        bench.Run(seconds);
        return card.GetShown();
    };
    EXPECT_NEAR(shown(MapBuildingStatus::block_finish, 2), 0.3f, 0.02f);
    EXPECT_NEAR(shown(MapBuildingStatus::setStyle, 2), 0.3f, 0.02f) << "the bar holds";
    // From 0.3, 0.2 seconds bring the bar to about 0.5, so it rises by roughly one per second. The
    // next 0.7 seconds are enough to fill it.
    EXPECT_NEAR(shown(MapBuildingStatus::finish, 0.2), 0.5f, 0.03f) << "and fills in its own time";
    shown(MapBuildingStatus::finish, 0.7);
    EXPECT_EQ(card.ui_imgBg->color, LoadingPlayerPage::Instant->colorfinish);
    // Bo has no MapStatus, so this bar stays at zero.
    EXPECT_EQ(cards[1]->Get<LoadingPlayerObj>()->GetShown(), 0);

    LoadingPage::Outer().OnOpenScreen(false, {});
    EXPECT_FALSE(LoadingPlayerPage::Instant);
    Cover();
    bench.Run(1.2);
    EXPECT_EQ(LoadingPage::Outer().GetNode()->Get<engine::Panel>()->depth, 600) << "the curtain lies where it lay";
}

TEST_F(Cards, WithoutAMatchThereIsOneLine) {
    Cover();
    bench.Run(0.6);
    EXPECT_TRUE(LoadingPlayerPage::Instant->waitting->IsActive());
    EXPECT_TRUE(LoadingPlayerPage::Instant->grid->GetArranged().empty());
}

}  // namespace
