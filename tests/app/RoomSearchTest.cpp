// From the menu into rooms of the relay, and back when there is none.
#include "app/Player.h"
#include "engine/Template.h"
#include "match/relay/RoomConnect.h"
#include "screens/menu/MainMenuPage.h"

namespace {

TEST(RoomSearchTest, EverySearchEndsInARoomOrInTheMenu) {
    const Home home;
    home.Choose("EN");
    home.Start([&](Player& player) {
        const auto room = engine::ReadTemplate("room", R"(<Page name="Room"><Panel/></Page>)");
        GamePages::OpenWaitingRoom = [&](auto) { return Page::Open(room->GetRoot()); };
        ASSERT_TRUE(EnterMenu(player));
        player.bench.Run(1);
        const Playzone& zone = *MainMenuPage::Instant->playzone;
        const auto isBack = [&] { return !zone.IsOnTheWay() && engine::FindNode("solo"); };
        const auto enter = [](JoinType join, const std::string& name) {
            GamePages::OnGotoWaittingRoom(
                {.roomname = name, .modeID = "mode_ffa", .joinType = join, .launchType = LaunchMode::LaunchType::CASUAL});
        };

        player.bench.Tap("solo");  // ranked: he looks for equals, and loses patience
        ASSERT_TRUE(player.WaitFor([&] { return zone.m_PlayingMode() == Playzone::PlayingMode::cancelFinding; }));
        player.bench.Run(0.5);
        player.bench.Tap("cancel");
        ASSERT_TRUE(player.WaitFor(isBack));
        player.bench.Run(1);

        enter(JoinType::joinbyroomname, "NOROOM");
        EXPECT_FALSE(isBack());
        ASSERT_TRUE(player.WaitFor(isBack)) << "there is no such room";
        player.bench.Run(1);

        enter(JoinType::join, "");
        ASSERT_TRUE(player.Sees("Room"));
        EXPECT_TRUE(RoomConnect::inRoom());
        RoomConnect::ExitLobby({});
        engine::FindNode("Room")->Get<Page>()->onClose();
        ASSERT_TRUE(player.WaitFor(isBack));
        EXPECT_THAT(player.complaints, testing::IsEmpty());
    });
}

}  // namespace
