// From the menu into rooms of the relay, and back when there is none.
#include "app/Player.h"
#include "HostLife.h"
#include "engine/Time.h"
#include "foundation/scene/Manager.h"
#include "foundation/time/Time.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/language/LanguageTools.h"
#include "match/ArenaManager.h"
#include "match/player/PlayingData.h"
#include "match/relay/RoomConnect.h"
#include "player/UserData.h"
#include "player/tools/AllTools.h"
#include "screens/flow/FlowParts.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "screens/menu/InviteBanner.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/menu/Playzone.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/PopupPage.h"

namespace {

// One player makes five attempts in a single run: a cancelled ranked search, a room that doesn't
// exist, an outdated invitation, a cancel during joining, and a room whose match has just begun.
// Each has to end with isBack, because the next one sets out from the menu.
TEST(RoomSearchTest, EverySearchEndsInARoomOrInTheMenu) {
    const Home home("EN");
    home.Start([&](Player& player) {
        ASSERT_TRUE(EnterMenu(player));
        player.bench.Run(1);
        const Playzone& zone = *MainMenuPage::Instant->playzone;
        // Both halves are needed: the search must be over and the button for the next one must be
        // in the scene.
        const auto isBack = [&] { return !zone.IsOnTheWay() && engine::FindNode("solo"); };
        // Goes past the buttons, so that a room name and a way of joining can be given which no
        // tap in this test would produce.
        const auto enter = [](JoinType join, const std::string& name) {
            Playzone::OnGotoWaittingRoom(
                {.roomname = name, .modeID = "mode_ffa", .joinType = join, .launchType = LaunchMode::LaunchType::CASUAL});
        };

        player.bench.Tap("solo");  // a ranked search, which the player cancels
        // The tap on cancel has to wait for this mode; before it, the search hasn't got far enough
        // for the test to cancel it.
        ASSERT_TRUE(player.WaitFor([&] { return zone.m_PlayingMode() == Playzone::PlayingMode::cancelFinding; }));
        player.bench.Run(0.5);
        player.bench.Tap("cancel");
        ASSERT_TRUE(player.WaitFor(isBack));
        player.bench.Run(1);

        enter(JoinType::joinbyroomname, "NOROOM");
        // The call must have marked the player as on the way before it returns. WaitFor tests
        // before it plays a frame, so otherwise the next line would succeed at once without any
        // search.
        EXPECT_FALSE(isBack());
        ASSERT_TRUE(player.WaitFor(isBack)) << "there is no such room";
        player.bench.Run(1);

        // An invitation of a friend who plays again, and has left by now.
        ASSERT_TRUE(player.WaitFor([] { return !PopupPage::Instant; }));
        // The compact names the same room, GONE12, as the banner does below, and no such room was
        // opened on these servers.
        const auto invitation = PlayingCompact::Init(PlayingCompact::User(), {}, "mode_ffa", JoinType::created, RoomPermission::Replay,
                                                     "GONE12", LaunchMode::LaunchType::CASUAL);
        InviteBanner& banner = *MainMenuPage::Instant->invite;
        // The invitation is stamped with the present server time, so that its age is no reason to
        // turn it down and only the missing room is left.
        banner.NewInvite("Taro", "GONE12", "I-1", Service::Time::TimeServer::master.UnixTime(), invitation);
        banner.OnEnterInvite();
        // No popup was open before the invitation, so the one awaited here belongs to it. Both
        // conditions must hold in the same frame: the menu is back and the reason is on view.
        ASSERT_TRUE(player.WaitFor([&] { return isBack() && PopupPage::Instant; })) << "the player isn't told why";
        EXPECT_EQ(PopupPage::Instant->content.Message, LanguageTools::LoadDescription("error_roomclosed"));
        player.bench.Run(1);

        enter(JoinType::created, "");  // cancelled at the moment when the room lets the player in
        // WaitFor looks at the state between frames, so the cancel below falls exactly between the
        // request to join and the answer to it.
        ASSERT_TRUE(player.WaitFor([] { return RoomConnect::Link().State() == online::RelayState::Joining; }));
        MainMenuPage::Instant->playzone->OnCloseFinding();
        ASSERT_TRUE(player.WaitFor(isBack));
        player.bench.Run(1);
        // The second played before this leaves time for a late admission, which must not put the
        // player into a room after all.
        EXPECT_FALSE(RoomConnect::inRoom() || WaitingRoom::Instant);

        // Without a name, any suitable room will do.
        enter(JoinType::join, "");
        ASSERT_TRUE(player.WaitFor([&] { return WaitingRoom::Instant && WaitingRoom::Instant->IsReady(); }));
        EXPECT_TRUE(RoomConnect::inRoom());
        // Makes sure that the popup expected at the end can't be one left over from an earlier
        // attempt.
        ASSERT_FALSE(PopupPage::Instant);
        // The state is set by hand in this process, in place of the other players.
        PlayingRoom::SetRoomState(RoomPlayingState::GamePlaying);  // the others began the match just as the player joined
        ASSERT_TRUE(player.WaitFor(isBack));
        player.bench.Run(1);
        EXPECT_TRUE(PopupPage::Instant) << "the player isn't told why";
        // The list has been growing since the game was created, so this covers all five attempts:
        // to be refused or to cancel is no reason for a warning in the log.
        EXPECT_THAT(player.complaints, testing::IsEmpty());
    });
}

// The wish to play again is left behind before the menu is closed and opened anew, as on the way
// back from a match. The room it names doesn't exist, and the menu has to recover from that.
TEST(RoomSearchTest, TheMenuIsCompleteWhenTheRoomToPlayAgainIsGone) {
    const Home home("EN");
    home.Start([&](Player& player) {
        ASSERT_TRUE(EnterMenu(player));
        player.bench.Run(1);
        // Must come before the menu is opened below, which is to find the event and follow it.
        Owner::Tools()->Local->MatchMaking->EventOnResumeGame({.resumeEvent = UtilsMatchMaking::ResumeEvent::Replay,
                                                               .launch = LaunchMode::LaunchType::CASUAL,
                                                               .joinType = JoinType::joinbyroomname,
                                                               .playmodeID = "mode_ffa",
                                                               .code = "NOROOM"});
        MainMenuPage::Instant->onClose();
        FlowParts::Get().screens.OpenMainWorld();
        FlowParts::Get().screens.OpenMainMenu();
        player.bench.Run(5);
        // After five seconds the attempt is still going on. This shows that the wait in the next
        // line is for its failure, and not for a menu which ignored the event.
        EXPECT_FALSE(MainMenuPage::IsReady());
        ASSERT_TRUE(Enter(player, MainMenuPage::IsReady));
        player.bench.Run(1);
        // A menu can count as ready and still be hidden, so the cover and the button are checked
        // separately.
        EXPECT_FALSE(LoadingPage::IsCovering());
        EXPECT_TRUE(engine::FindNode("solo"));
    });
}

// The event asks for a new room with three bots, which together with the player make four. Nobody
// else has to be waited for, so the arena must load within 15 seconds of game time.
TEST(RoomSearchTest, PlayingAgainWithOnlyBotsStartsSoonWithTheSameHero) {
    const Home home("EN");
    home.Start([&](Player& player) {
        ASSERT_TRUE(EnterMenu(player));
        player.bench.Run(1);
        const auto* hero = Character::CharacterData::GetCharacterData("cha_5");
        // The hero is given to the player first, so that the choice in the event is one that this
        // account can make.
        Owner::Tools()->Character->AddNewCharacter(*hero);
        Owner::Tools()->Local->MatchMaking->EventOnResumeGame({.resumeEvent = UtilsMatchMaking::ResumeEvent::Replay,
                                                               .launch = LaunchMode::LaunchType::COMPETE,
                                                               .joinType = JoinType::created,
                                                               .playmodeID = "mode_ffa",
                                                               .code = "PANDA1",
                                                               .characterID = hero->ID,
                                                               .bots = 3});
        MainMenuPage::Instant->onClose();
        FlowParts::Get().screens.OpenMainWorld();
        FlowParts::Get().screens.OpenMainMenu();
        // Taken from the game's clock, which the bench moves, so the limit doesn't depend on the
        // speed of the machine.
        const double begin = engine::GameTime();
        ASSERT_TRUE(player.WaitFor([] { return Manager::gameState == Manager::GameState::arenaloading; }));
        EXPECT_LE(engine::GameTime() - begin, 15);
        // Compares with the stored compact, since the hero has to survive the way from the event
        // through the room into the match.
        EXPECT_EQ(PlayingData::player->playingInfo().playingCompact.Stored().CharacterID, hero->ID);
    });
}

// Two players in processes of their own share one host and tell each other how far they are
// through files in the home folder. Locals are destroyed in reverse order, so the host outlasts
// both players and the folder outlasts the host.
TEST(RoomSearchTest, FindsRoomsOfPlayersWhoPlayAgainOnceTheyAreOpenToAll) {
    const Home home;
    const HostLife host(home.folder / "servers", {.content = PROJECT_FOLDER "/build/content"});
    // Each player gets a folder of their own with its own settings, and so counts as a separate
    // device with a separate guest.
    const auto play = [&](const char* name, const Playzone::Entry& way) {
        core::WriteFile(home.folder / name / "values.json", R"({"buildType":"Master","language":"EN"})");
        Player player(home.folder / name, host.address);
        ASSERT_TRUE(EnterMenu(player, name));
        player.bench.Run(1);
        const std::filesystem::path open = home.folder / "open";
        // The one who creates the room goes ahead at once, because the left side is already true.
        // The other one waits for the file "open", as a search before that moment would find
        // nothing to join.
        ASSERT_TRUE(way.joinType == JoinType::created || player.WaitWithOthers([&] { return std::filesystem::exists(open); }));
        Playzone::OnGotoWaittingRoom(way);
        // Runs in both processes. Only when the permission has turned from Replay to Public is
        // "open" written, which releases the second player; both are through when two ready
        // players are counted.
        EXPECT_TRUE(player.WaitWithOthers([&] {
            const WaitingRoom* room = WaitingRoom::Instant.Get();
            if (!room || !room->IsReady()) return false;
            if (PlayingRoom::Info::Permission() == RoomPermission::Public) core::WriteFile(open, "");
            return room->lobbySeat->CountReady() == 2;
        })) << name << " is alone";
        core::WriteFile(home.folder / (std::string(name) + " is done"), "");
        // Neither may leave before the other has counted two, or that one would be alone again.
        // The result is ignored: if the other fails, this one merely gives up after a minute.
        player.WaitWithOthers([&] {
            return std::filesystem::exists(home.folder / "Mochi is done") && std::filesystem::exists(home.folder / "Taro is done");
        });
    };
    const Life again([&] {
        play("Mochi", {.roomname = "PANDA1",
                       .modeID = "mode_ffa",
                       .joinType = JoinType::created,
                       .permission = RoomPermission::Replay,
                       .launchType = LaunchMode::LaunchType::CASUAL});
    });
    // Taro gives no room name, so he can get to Mochi only through the search.
    const Life stranger([&] {
        play("Taro", {.modeID = "mode_ffa", .joinType = JoinType::join, .launchType = LaunchMode::LaunchType::CASUAL});
    });
}

// If nobody else is there, bots come: on shared servers after a while, on the game's own at once.
class AloneTest : public testing::TestWithParam<bool> {};

// The parameter chooses between a shared host in a process of its own and an empty address, with
// which the game runs its own servers.
TEST_P(AloneTest, ARankedSearchBecomesAMatch) {
    const bool isShared = GetParam();
    const Home home("EN");
    std::optional<HostLife> host;
    // Started before the player's process, which needs its address, and kept outside of it, so
    // that it stays until that process is done.
    if (isShared) host.emplace(home.folder / "others", services::Settings{.content = PROJECT_FOLDER "/build/content"});
    const Life life([&] {
        Player player(home.folder, isShared ? host->address : "");
        ASSERT_TRUE(EnterMenu(player));
        player.bench.Run(1);
        const double begin = engine::GameTime();
        player.bench.Tap("solo");
        ASSERT_TRUE(player.WaitFor([] { return Manager::gameState == Manager::GameState::arenaloading; }));
        const double seconds = engine::GameTime() - begin;
        std::printf("%.0f s\n", seconds);
        EXPECT_LE(seconds, isShared ? 80 : 15);  // plus ten until the match begins
        ASSERT_TRUE(player.WaitFor([] { return ArenaManager::isReady; }));
        // One player and three bots: the match is full although nobody else came.
        EXPECT_EQ(PlayingData::Ready().size(), 4u);
    });
}
INSTANTIATE_TEST_SUITE_P(Servers, AloneTest, testing::Bool(),
                         [](const auto& isShared) { return std::string(isShared.param ? "OfOthers" : "OfItsOwn"); });

}  // namespace
