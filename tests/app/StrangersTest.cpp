// Strangers with changed games in a room: one joins and never sends anything, another one never stops sending. The match still begins.
#include "app/Player.h"
#include "HostLife.h"
#include "match/ArenaManager.h"
#include "match/event/Broadcast.h"
#include "match/event/PlayerEventManager.h"
#include "match/player/PlayingData.h"
#include "match/relay/RoomConnect.h"
#include "screens/lobby/room/WaitingRoom.h"

namespace {

// The players run in separate processes and talk through files in the home folder: that a file
// exists is the message, and its text may carry more. The host is declared after the home, whose
// folder it uses, and so is destroyed before it.
class StrangersTest : public testing::Test {
protected:
    std::filesystem::path File(const char* name) const { return home.folder / name; }
    void Say(const char* what, const std::string& text = {}) const { core::WriteFile(File(what), text); }
    bool IsSaid(const char* what) const { return std::filesystem::exists(File(what)); }

    // If the menu isn't reached, the assertion returns from here and the player's part is never
    // played; the others then notice by their own time limits.
    void Play(const char* name, const std::function<void(Player&)>& play) const {
        core::WriteFile(File(name) / "values.json", R"({"buildType":"Master","language":"EN"})");
        Player player(File(name), host.address);
        ASSERT_TRUE(EnterMenu(player, name));
        player.bench.Run(1);
        play(player);
    }
    // Blocks until the host has written the name of the room, so the order in which the three
    // processes start doesn't matter.
    std::string Code(Player& player) const {
        EXPECT_TRUE(player.WaitWithOthers([&] { return IsSaid("code"); }));
        return core::ReadFile(File("code")).value_or("");
    }
    static bool IsRoomReady() { return WaitingRoom::Instant && WaitingRoom::Instant->IsReady(); }

    const Home home;
    const HostLife host{home.folder / "servers", {.content = PROJECT_FOLDER "/build/content"}};
};

// Of the three who enter, the silent one has to be removed, and the noisy one may stay but must
// not hold up the start.
TEST_F(StrangersTest, CannotPreventAMatchFromStarting) {
    const Life silent([this] {
        Play("silent", [this](Player& player) {
            const std::string code = Code(player);
            // The callback holds its own share of the flag, so it may still be called after this
            // function has returned.
            const auto isRefused = std::make_shared<bool>(false);
            RoomConnect::JoinSetup({}, {}, [=](const auto&) { *isRefused = true; });
            // Joins on the level of the connection, without Playzone and its waiting room, so
            // nothing in this game answers the others.
            RoomConnect::Join(code);
            EXPECT_TRUE(player.WaitWithOthers(RoomConnect::inRoom));
            Say("silent is there");
            EXPECT_TRUE(player.WaitWithOthers([] { return !RoomConnect::inRoom(); })) << "the silent player kept the place";
            // The same code once more: whoever was removed must be refused, not just put out for a
            // moment.
            RoomConnect::Join(code);
            EXPECT_TRUE(player.WaitWithOthers([&] { return *isRefused; })) << "the removed player is back";
        });
    });
    const Life noisy([this] {
        Play("noisy", [this](Player& player) {
            Playzone::OnGotoWaittingRoom({.roomname = Code(player),
                                          .joinType = JoinType::joinbyroomname,
                                          .launchType = LaunchMode::LaunchType::CASUAL});
            EXPECT_TRUE(player.WaitWithOthers(IsRoomReady));
            Say("noisy is there");
            double next = 0;
            EXPECT_TRUE(player.WaitWithOthers([&] {
                // Sends only until the arena exists, and only while there is a player whose number
                // can be used. Three calls every 0.3 seconds make about ten a second, in real
                // time, since the other games have clocks of their own.
                if (!ArenaManager::Instant && engine::RealTime() > next && PlayingData::player) {
                    next = engine::RealTime() + 0.3;
                    for (const char* word : {"lobby_refresh", "cancelmatching"}) EventRenderManager::Broadcast::Call(word);
                    PlayerEventManager::OnPlayerRegister(PlayingData::player->m_playerID);
                }
                return ArenaManager::isReady;
            }));
        });
    });
    const Life host([this] {
        Play("host", [this](Player& player) {
            Playzone::OnGotoWaittingRoom(
                {.modeID = "mode_ffa", .joinType = JoinType::created, .launchType = LaunchMode::LaunchType::CASUAL});
            ASSERT_TRUE(player.WaitWithOthers(IsRoomReady));
            Say("code", RoomConnect::Room()->name);
            // Both strangers must be inside before the start, or the test would pass without
            // having met them.
            ASSERT_TRUE(player.WaitWithOthers([&] { return IsSaid("silent is there") && IsSaid("noisy is there"); }));
            ASSERT_TRUE(player.WaitWithOthers([] { return WaitingRoom::Instant->lobbySeat->SeatActiveCount() == 3; }));
            player.bench.Run(1);
            // Pressed a single time. The start has to come from this alone, however long the
            // silent player holds it up.
            WaitingRoom::Instant->OnLetGo();
            ASSERT_TRUE(player.WaitWithOthers([] { return ArenaManager::isReady; })) << "pressed once, it never began";
            EXPECT_EQ(PlayingData::Ready().size(), 4u);
            // The host and the noisy player are people, so two of the four are bots, one of them
            // in the place that the silent player lost.
            EXPECT_EQ(std::ranges::count_if(PlayingData::players, [](const auto& each) { return each->isBot(); }), 2);
        });
    });
}

}  // namespace
