// The way from the title into the menu and the ways out, as seen in what the flow asks of the screens.
#include <random>

#include "ProjectPaths.h"
#include "NoServer.h"
#include "screens/flow/ErrorHandle.h"
#include "ui/TestScreen.h"
#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/widgets/Image.h"
#include "match/bots/BotSetting.h"
#include "match/bots/BotSystem.h"
#include "foundation/scene/Manager.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/Rows.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/match/PlayModeData.h"
#include "match/event/Broadcast.h"
#include "match/event/PlayerEventManager.h"
#include "match/player/PlayingData.h"
#include "match/relay/RoomConnect.h"
#include "match/room/PlayingRoom.h"
#include "online/TestRelay.h"
#include "player/Machine.h"
#include "player/UserData.h"
#include "player/views/PlayerEntity.h"
#include "player/views/Record.h"
#include "screens/flow/GameUtility.h"
#include "screens/flow/InterfaceSystem.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/SystemAlertPopup.h"

namespace {

using Done = GameUtility::Done;
using testing::HasSubstr;
using testing::StartsWith;

// Fixture that replaces the screens with functions that only note a word. A test then reads the
// order of the calls as one text, each word followed by a space.
struct Flow : TestScreen {
    FlowParts::Screens& screens = FlowParts::Get().screens;
    NoServer noServer{bench};
    std::shared_ptr<User::UserData> mo;

    Flow() {
        engine::AddBehaviourKinds<InterfaceSystem, BotSetting>();
        engine::AddAssetFolder(PROJECT_FOLDER "/build/content");  // the clips of the curtains
        engine::AddScene("first", [this] { story += "reload "; });
        // The flag and the game state are static and would otherwise carry over from the test
        // before.
        GameUtility::isFirsttimeLogin = false;
        Manager::gameState = {};
        mo = User::UserData::Make(std::make_shared<User::UserProperty>(User::UserProperty::Fresh("mo")), true);
        screens.UpdateMail = Note("mail");
        screens.OpenMainWorld = Note("world");
        screens.CloseWelcome = Note("notitle");
        screens.OpenMainMenu = Note("menu");
        screens.OpenWarning = [this](const std::string& key) { story += key + ' '; };
        screens.SetReloadUser = [this](bool isReload) { story += isReload ? "user " : "nouser "; };
        // Calls done at once, as if the player had closed the window. Without that the flow would
        // wait here and never reach its end.
        screens.ShowDailyLogin = [this](const Done& done) {
            story += "daily ";
            done();
        };
    }
    ~Flow() override {
        User::UserData::Clear();
        GameConfigData::firstTime = {};
    }
    // The word is captured by value because the returned function is called long after the
    // argument is gone.
    Done Note(std::string what) {
        return [this, what] { story += what + ' '; };
    }
    std::string After(double seconds) {
        bench.Run(seconds);
        return Story();
    }
    // Takes a plain function pointer, so only static functions and lambdas without captures fit.
    // Two frames pass before the story is read, but a relay is not moved; a test with a Room has
    // to do that itself.
    std::string Run(void (*operation)()) {
        operation();
        bench.Frame();
        bench.Frame();
        return Story();
    }
};

// ---- into the menu

TEST_F(Flow, TheMenuOpensBehindTheCurtain) {
    GameUtility::GotoMainMenu("test");
    // Only the mail is asked for in the first 0.4 seconds. World and menu follow within the next
    // second, after the title has closed.
    EXPECT_EQ(After(0.4), "mail ");
    EXPECT_EQ(After(1), "notitle world menu ") << "one island at a time";
}

TEST_F(Flow, LoggingOutJustBeforeTheMenuOpensLeadsToTheTitle) {
    GameUtility::GotoMainMenu("test");
    // Called in the same frame as the start of the menu. The opening still under way must be
    // dropped, so neither "world " nor "menu " may turn up in the two seconds after.
    GameUtility::LogoutExit();
    EXPECT_EQ(After(2), "mail user reload ");
}

TEST_F(Flow, ASignInThatCannotBeConfirmedEndsInAWarning) {
    // Answers with a refusal from within the call. Not even the mail may be fetched after that.
    GameApiOperator::VerifyPlayer = [](const auto& answer) { answer(false, "error_verifyfail"); };
    GameUtility::GotoMainMenu("test");
    EXPECT_EQ(After(2), "error_verifyfail ");
}

TEST_F(Flow, ANewAccountGetsItsFirstRewardsAndNoDailyOnes) {
    // The reward below names fox, so the table has to know that character first.
    Character::CharacterData::InitDataTable(Rows("CharacterID | isAvailable\n fox | True"));
    GameConfigData::firstTime.rewards = {{"Resource", "coin", 100}, {"Character", "fox", 0}};
    GameUtility::FirstTimeReward(Note("done"));
    EXPECT_EQ(mo->PlayerEntity->CharacterDefaultID(), "fox");
    GameUtility::StartMainMenuAfterFlow(Note("done"));
    // The first "done " belongs to the rewards, the second to the start of the menu. No "daily "
    // stands between them because this start already gave the first rewards.
    EXPECT_EQ(Story(), "done done ");

    GameUtility::isFirsttimeLogin = false;  // the next start
    GameUtility::FirstTimeReward(Note("done"));
    // Still 100 and not 200: the account remembers its first rewards even though the flag was
    // cleared.
    EXPECT_EQ(mo->m_userproperty->GameData.Currency.Coin, 100) << "once";
    GameUtility::StartMainMenuAfterFlow(Note("done"));
    EXPECT_EQ(Story(), "done daily done ");
}

TEST_F(Flow, ADayBeginsAtItsHour) {
    // Runs the daily reset at the current time and returns the count of days, so calling it twice
    // shows whether a day is counted twice.
    const auto days = [&] {
        GameUtility::DailyReset([] {});
        return mo->Record->DailyLogin().Value();
    };
    days();
    // Read after a first reset, so that it is the hour at which the next day begins.
    const Service::DateTime hour = mo->Record->DailyLogin().TimeReset();
    const std::int32_t first = days();
    // One second before the hour nothing changes. At the hour itself the count rises by one, so
    // the limit belongs to the new day, and asking again adds nothing.
    GameUtility::Time::InitTime(hour.AddSeconds(-1));
    EXPECT_EQ(days(), first);
    GameUtility::Time::InitTime(hour);
    EXPECT_EQ(days(), first + 1);
    EXPECT_EQ(days(), first + 1);

    // This reset happens ten years ahead. When the clock returns, the far-off hour must not stop
    // the count: it has to be 2, and stay 2 when asked again.
    GameUtility::Time::InitTime(hour.AddDays(3650));  // as if the clock was years ahead for one start
    days();
    GameUtility::Time::InitTime(hour);
    EXPECT_EQ(days(), 2);
    EXPECT_EQ(days(), 2);
}

// ---- matches

// A room on a relay without sockets, with this player in it.
struct Room {
    // Connecting and creating the room each need a Pass before the next step, since nothing
    // travels between link and relay by itself.
    explicit Room(engine::Bench& bench) : bench(bench) {
        RoomConnect::UseLink(link, [] { return std::string("mo"); });
        link->Connect("relay:1", "asia", "mo");
        Pass();
        link->CreateRoom({.name = "room", .maxPlayers = 6});
        Pass();
    }
    // RoomConnect shares the link, whose connect function refers to this Room. It has to let go of
    // the link before the relay is destroyed.
    ~Room() {
        RoomConnect::CloseLink();
        bench.Frame();
    }
    // Makes four trips: take what arrived, send what is waiting, let the relay pass it on. The
    // last Receive picks up what the fourth trip delivered, which would otherwise wait for the
    // next Pass.
    void Pass() {
        for (int i = 0; i < 4; ++i) {
            link->Receive(relay.now);
            link->Flush();
            relay.MoveAll();
        }
        link->Receive(relay.now);
    }
    engine::Bench& bench;
    test::TestRelay relay;
    // Declared after relay, because opening a connection calls relay.Open. Members are destroyed
    // in reverse order, so the relay is still there when this pointer is released.
    std::shared_ptr<online::RelayLink> link =
        std::make_shared<online::RelayLink>([this](const std::string&, const std::string& token) { return relay.Open(token); });
};

// Two players have joined and left a hundred times, in any order, when the match finally begins.
TEST_F(Flow, EveryPlayerGetsOneSeat) {
    Character::CharacterData::InitDataTable(Rows("CharacterID | isAvailable\n fox | True"));
    PlayModeData::InitDataTable(Rows(R"(ModeID | isDefaultMode | Config
                                        ffa    | True          | {"MaxPlayer":4,"MaxHp":3,"WalkArea":2,"GetItemsOnOpenBlock":"[1/3]","GameObjectives":"objective_flag","IdleItems":""})"));
    engine::AddBehaviourKinds<BotSetting>();
    Room room(bench);
    test::TestPlayer guest(room.relay, "lily");
    guest.Connect();
    // Moves both players and the bench forward together. Six rounds let a join or leave by one
    // side reach the other before anything is checked.
    const auto pass = [&] {
        for (int i = 0; i < 6; ++i) {
            guest.Frame();
            room.Pass();
            bench.Frame();
        }
    };
    // Gives each entry a new playerID, visit-1, visit-2 and so on, so a returning player counts as
    // a stranger and seats cannot be matched by an old name.
    int visits = 0;
    const auto enter = [&](online::RelayLink& link) {
        room.relay.now += std::chrono::seconds(4);  // the relay refuses players who try many names in a minute
        link.JoinOrCreateRoom({.name = "room", .maxPlayers = 4});
        pass();
        link.WritePlayer(link.Player(), {{"playerID", "visit-" + std::to_string(++visits)}});
    };
    // A fixed seed, so a failing round can be repeated.
    std::mt19937 random(7);
    for (int round = 0; round < 100; ++round) {
        const bool isGuest = random() % 2;
        online::RelayLink& link = isGuest ? guest.link : *room.link;
        // Each round switches one player between inside and outside. This player leaves through
        // RoomConnect, as the game does, while the guest uses its bare link.
        if (!link.InRoom()) enter(link);
        else isGuest ? void(link.LeaveRoom()) : RoomConnect::ExitLobby({});
        pass();
        // With both inside the list holds 1 + 1 = 2, with this player alone 1. Outside the room it
        // must be empty, even if the guest is still in there.
        EXPECT_EQ(RoomConnect::players().size(), RoomConnect::inRoom() ? 1u + guest.link.InRoom() : 0u) << "round " << round;
    }
    // The guest goes out first and, in the loop below, comes back after this player. This client
    // has then been in the room longer when it does the host's work.
    if (guest.link.InRoom()) {
        guest.link.LeaveRoom();
        pass();
    }
    for (online::RelayLink* link : {room.link.get(), &guest.link})
        if (!link->InRoom()) enter(*link);
    pass();

    // Two people and two bots fill the four places of the mode exactly.
    for (const char* name : {"Pip", "Bram"}) BotSystem::Add(name);
    BotSystem::InitBotPlayer();
    GameUtility::HostSetupSeatAllPlayer();
    std::vector<std::int32_t> seats;
    for (const auto& person : RoomConnect::players()) seats.push_back(Playing::PlayingInfo(RoomLine::PlayerIDOf(person)).userSeat());
    for (const auto& bot : BotSystem::BotsPlayingData()) seats.push_back(bot->playingInfo().userSeat());
    // Who sits where is left open, but each seat from 0 to 3 must be taken once. A seat still held
    // by one of the earlier visits would push someone out of that range or leave a gap.
    EXPECT_THAT(seats, testing::UnorderedElementsAre(0, 1, 2, 3));
    EXPECT_EQ(PlayingRoom::PlayerCount.Int(), 4);
    // The bots are static and would sit in the matches of later tests.
    BotSystem::Clear();
}

TEST_F(Flow, TheSceneIsLoadedOnceTheRoomIsLeft) {
    Room room(bench);
    // Nothing may be loaded yet: the request to leave is still on its way to the relay. Only the
    // Pass below brings the answer.
    EXPECT_EQ(Run([] { GameUtility::ExitRoom(true); }), "");
    room.Pass();
    EXPECT_EQ(After(0.1), "nouser reload ");
    // Without a room there is no answer to wait for, so the scene loads within the two frames.
    EXPECT_EQ(Run([] { GameUtility::ExitRoom(true); }), "nouser reload ") << "there is no room to leave";
}

// The events of the next match stay on this client.
TEST_F(Flow, LosingTheConnectionClearsTheRoom) {
    PlayModeData::InitDataTable(Rows("ModeID | isDefaultMode\n mode_ffa | True"));
    Room room(bench);
    // An empty function, but a set one, so that the check below can tell it was removed.
    PlayerEventManager::send = [](const auto&, const auto&) {};
    BotSystem::Add("Pip");
    BotSystem::InitBotPlayer();
    room.link->Disconnect();
    EXPECT_EQ(Run(GameUtility::SolfRefresh), "user reload ");
    EXPECT_FALSE(PlayerEventManager::send);
    EXPECT_TRUE(BotSystem::BotsPlayingData().empty());
}

TEST_F(Flow, ALostConnectionIsNotReportedAgainAsATimeOut) {
    GameUtility::SetTimeOut(engine::CreateNode("arena"), "start", true, 1, Note("over"));
    ErrorHandle::Photon::RoomError(ErrorHandle::Photon::ErrorType::DisableConnect, "silence");
    // The deadline of one second still passes and its callback runs, but the alert must keep the
    // code of the lost connection instead of one for a time-out.
    EXPECT_EQ(After(2), "over ");
    EXPECT_EQ(SystemAlertPopup::Instant->lb_errorcode->text, "[0].disableconnect.silence");
}

TEST_F(Flow, OnlyTheLastTimeOutRuns) {
    engine::Node* arena = engine::CreateNode("arena");
    GameUtility::SetTimeOut(arena, "first", true, 1, Note("first"));
    GameUtility::SetTimeOut(arena, "second", true, 2, Note("second"));
    // The first limit would have ended after 1 second. Silence at 1.5 shows that the second call
    // replaced it and did not run beside it.
    EXPECT_EQ(After(1.5), "");
    EXPECT_EQ(After(1), "second ");
    EXPECT_EQ(SystemAlertPopup::Instant->lb_errorcode->text, "[0].timeout.timeout - second");

    GameUtility::SetTimeOut(arena, "third", true, 1, Note("third"));
    // Switching off works without a node and may be repeated. It has to cancel "third".
    GameUtility::SetTimeOut(nullptr, "", false);
    GameUtility::SetTimeOut(nullptr, "", false);
    GameUtility::SetTimeOut(arena, "fourth", true, 1, Note("fourth"));
    // A time-out ends with the node it was set on, so "fourth" stays silent although its second
    // passes within the three below.
    engine::Destroy(arena);
    EXPECT_EQ(After(3), "");
}

// ---- the ways out

TEST_F(Flow, EveryWayOutClearsTheMatch) {
    // The order matters: LogoutExit is the one that leaves no user, and each round begins by
    // asking for one, so it has to come last.
    for (const auto wayOut : {GameUtility::SolfRefresh, GameUtility::HardRefresh, GameUtility::RestartGame, GameUtility::LogoutExit}) {
        EXPECT_TRUE(Owner::User);
        Room room(bench);
        // Something to be cleared: an empty entry in the players and, on the next line, a handler
        // that does nothing.
        PlayingData::players.push_back(nullptr);
        RoomConnect::OnPlayerDisconnected = [](const auto&) {};
        EventRenderManager::Broadcast::Add("hello", &*InterfaceSystem::instan(), [this](const auto&) { story += "hello "; });
        EXPECT_EQ(Run(wayOut), "user reload ");
        // The listener was added before the way out. If it were still registered, "hello " would
        // show up in the story below.
        EventRenderManager::Broadcast::Callback("hello", {});
        room.Pass();
        EXPECT_EQ(Story(), "");
        EXPECT_FALSE(RoomConnect::inRoom());
        EXPECT_TRUE(PlayingData::players.empty());
        EXPECT_FALSE(RoomConnect::OnPlayerDisconnected);
    }
    EXPECT_FALSE(Owner::User);
}

TEST_F(Flow, TheWorldShowsOnceTheInterfaceIsReady) {
    auto* system = Make(R"(<Root name="r"><InterfaceSystem root="r" waiting="busy"/><Panel name="busy"/></Root>)")->Get<InterfaceSystem>();
    system->OnReset();
    // Until the interface is ready its camera fills the screen with a colour and so covers the
    // world. Clearing only the depth afterwards leaves the picture of the world in place beneath
    // the interface.
    EXPECT_EQ(system->UiCamera->clear, engine::Camera::Clear::color);
    EXPECT_TRUE(system->waiting->IsActive());
    system->OnReady();
    EXPECT_EQ(system->UiCamera->clear, engine::Camera::Clear::depth);
    EXPECT_FALSE(system->waiting->IsActive());
}

TEST_F(Flow, EffectsGoAfterTheirTimeAndCellsOfListsStay) {
    auto* system = root->Add<InterfaceSystem>();
    const engine::Node* source = Make(R"(<Panel name="spark"/>)");
    // Both references turn empty when their node is destroyed. The effect gets a life of 1 second,
    // while 0 for the cell means that no time ends it.
    const engine::Ref<engine::Node> effect = system->DrawEffect(source, root, 1), cell = system->CreatedUIPool(source, root, 0);
    bench.Run(0.9);
    EXPECT_TRUE(effect);
    bench.Run(0.2);
    EXPECT_FALSE(effect);
    EXPECT_TRUE(cell);
}

TEST_F(Flow, TheMenuReloadsAfterHalfAMinuteInTheBackground) {
    root->Add<InterfaceSystem>();
    Manager::gameState = Manager::GameState::mainmenu;
    // Takes the focus away, lets the time pass and gives the focus back. Any reload is noted only
    // after the return, in the 0.1 seconds that After runs.
    const auto lookAway = [&](double seconds) {
        engine::TellFocus(false);
        bench.Frame();
        bench.Run(seconds, 1);
        engine::TellFocus(true);
        return After(0.1);
    };
    // 29 and 31 seconds lie on either side of the half minute. The first absence must not be added
    // to the second either, but that makes no difference to the words expected here.
    EXPECT_EQ(lookAway(29), "");
    EXPECT_EQ(lookAway(31), "user reload ");
}

TEST(Record, IsSavedInTheMenuOnly) {
    const Server server;
    const Machine pc(server);
    pc.Sit([](Seat& seat) {
        engine::CreateNode("interface")->Add<InterfaceSystem>();
        ASSERT_TRUE(seat.Enter());
        ASSERT_TRUE(seat.Save(true));
        // True as long as the given copy lacks changes made to the record. The file and the cloud
        // are followed separately.
        const auto isLeft = [&](Changes::Copy copy) { return Owner::Tools()->changes.Lacks(copy); };
        seat.SetCoins(70);
        Manager::gameState = Manager::GameState::waitingroom;
        // A pause in the waiting room must not write the file. Thirty frames give a save the time
        // to happen if one had been started.
        engine::TellPause(true);
        for (int i = 0; i < 30; ++i) seat.Frame();
        EXPECT_TRUE(isLeft(Changes::file));

        Manager::gameState = Manager::GameState::mainmenu;
        engine::TellPause(true);
        EXPECT_TRUE(seat.WaitFor([&] { return !isLeft(Changes::file); }));
        EXPECT_TRUE(isLeft(Changes::cloud)) << "the server gets its copy now and then";
        // Quitting does not wait for the next regular upload: the server must get its copy now.
        engine::Quit();
        EXPECT_TRUE(seat.WaitFor([&] { return !isLeft(Changes::cloud); }));
    });
}

// ---- the network

TEST_F(Flow, AllAddressesAreTriedAndOneFailureIsEnough) {
    bench.GetDevice().network = [] { return engine::NetworkKind::local; };
    const auto ask = [&](std::vector<std::string> urls) {
        GameUtility::IsCanPingToUrls(urls, [this](bool isReached) { story += isReached ? "reached " : "lost "; });
        bench.Frame();
    };
    // With no address there is nothing that could fail, so the answer is yes.
    ask({});
    EXPECT_EQ(Story(), "reached ");
    ask({"http://a", "http://b"});
    // The first failure already decides the result, yet the second request is still open, as its
    // accepted answer shows. The caller hears "lost " once and no "reached " after it.
    EXPECT_TRUE(bench.Answer("http://a", {.error = "gone"}));
    bench.Frame();
    EXPECT_TRUE(bench.Answer("http://b", {.status = 200}));
    EXPECT_EQ(After(0.1), "lost ");

    ask({"http://a"});
    GameUtility::CancelPing();
    // The request may be gone after the cancel, so whether the answer was accepted is not checked.
    // What counts is that the caller hears nothing.
    bench.Answer("http://a", {.status = 200});
    EXPECT_EQ(After(0.1), "");
}

TEST_F(Flow, TheRegionTestAnswersOnce) {
    bench.GetDevice().network = [] { return engine::NetworkKind::local; };
    bench.GetDevice().language = [] { return std::string("zh-CN"); };
    GameUtility::regionTestSites = {"http://a"};
    GameUtility::DetectbyPing([this](bool isReached) { story += isReached ? "reached " : "lost "; });
    // No site answers, so the test gives up by itself within 31 seconds. The late success below
    // must not call back a second time.
    EXPECT_EQ(After(31), "lost ");
    bench.Answer("http://a", {.status = 200});
    EXPECT_EQ(After(0.1), "");
    bench.GetDevice().network = [] { return engine::NetworkKind::none; };
    GameUtility::DetectbyPing([this](bool isReached) { story += isReached ? "reached " : "lost "; });
    // Read without running a frame: with no network the answer comes from within the call, along
    // with an alert.
    EXPECT_EQ(Story(), "lost ");
    EXPECT_TRUE(SystemAlertPopup::Instant);
}

TEST_F(Flow, APictureFromTheWebHasAPlaceholder) {
    engine::Texture standIn(4, 4);
    auto* image = engine::CreateNode("avatar", root)->Add<engine::Image>();
    engine::Node* busy = engine::CreateNode("busy", root);
    const auto property = std::make_shared<GameUtility::LoadImage::Property>(&standIn, busy, Note("done"));

    // Not a web address, so the placeholder is shown and done is called at once. The busy sign
    // stays, since no picture came.
    GameUtility::LoadImage::SetImageUITextture("face.png", image, property);
    EXPECT_EQ(image->texture.Get(), &standIn);
    EXPECT_TRUE(busy->IsActive()) << "nothing was loaded";
    EXPECT_EQ(Story(), "done ");

    GameUtility::LoadImage::SetImageUITextture("http://faces/1.png", image, property);
    EXPECT_TRUE(busy->IsActive());
    EXPECT_TRUE(bench.Answer("faces/1.png", {.status = 200, .bytes = engine::Texture(7, 7).ToPng()}));
    bench.Run(0.1);  // it is unpacked on another thread
    // The size tells the two pictures apart: the placeholder is 4 wide, the downloaded one 7.
    EXPECT_EQ(image->texture->GetWidth(), 7);
    EXPECT_TRUE(property->isComplete);
    EXPECT_FALSE(busy->IsActive());
}

}  // namespace
