// The way from the title into the menu and the ways out, told by what the flow asks of the rest of the game.
#include "ProjectPaths.h"
#include "TestScreen.h"
#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/widgets/Image.h"
#include "foundation/scene/Manager.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/SignedInPlayer.h"
#include "ui/flow/GameUtility.h"
#include "ui/flow/InterfaceSystem.h"
#include "ui/flow/LoadingPage.h"
#include "ui/popups/SystemAlertPopup.h"

namespace {

using Done = GameUtility::Done;
using testing::HasSubstr;
using testing::StartsWith;

// Fills the hooks through which the flow reaches the rest of the game. Each writes a word into the
// story, so an expected string such as "mail world connect " is the order of the calls. A test
// replaces just the hooks whose answers matter to it.
struct Flow : TestScreen {
    FlowParts& parts = FlowParts::Get();

    Flow() {
        engine::AddAssetFolder(PROJECT_FOLDER "/build/content");  // the clips of the curtains
        // The builder of the scene writes the word, so "reload " means that the scene was really
        // built and not merely asked for.
        engine::AddScene("first", [this] { story += "reload "; });
        GameUtility::isFirsttimeLogin = false;
        Manager::gameState = {};
        parts.account.OnVerify = [](auto answer) { answer(true, ""); };
        parts.account.ClearAllJobManager = Note("nojobs");
        parts.account.Logout = Note("logout");
        // Saving answers at once, and some callers pass no callback, hence the check before the
        // call.
        parts.account.Save = [this](bool isForce, auto done) {
            story += isForce ? "force " : "save ";
            if (done) done(false);
        };
        // Neither callback is ever called here, so the relay stays unanswered for the whole test.
        parts.relay.Connect = [this](Done, Done) { story += "connect "; };
        parts.relay.Clean = Note("clean");
        parts.match.ForgetPlayers = Note("forget");
        parts.match.RemoveBroadcasts = Note("quiet");
        parts.screens.UpdateMail = Note("mail");
        parts.screens.OpenMainWorld = Note("world");
        parts.screens.CloseWelcome = Note("notitle");
        parts.screens.OpenMainMenu = Note("menu");
        parts.screens.OpenWarning = [this](const std::string& key) { story += key + ' '; };
        parts.screens.SetReloadUser = [this](bool isReload) { story += isReload ? "user " : "nouser "; };
        parts.screens.ShowDailyLogin = [this](const Done& done) { story += "daily ", done(); };
        parts.record.DisplayName = [] { return std::string("Mo"); };
    }
    Done Note(std::string what) {
        return [this, what] { story += what + ' '; };
    }
    std::string After(double seconds) { return bench.Run(seconds), Story(); }
    // Takes a plain function, so only static methods and lambdas without captures fit. The frames
    // that follow let a scene load asked for by the operation show up in the same story.
    std::string Run(void (*operation)()) { return operation(), bench.Frame(), bench.Frame(), Story(); }
};

// ---- into the menu

TEST_F(Flow, TheMenuOpensBehindTheCurtainWhileTheRelayConnects) {
    // The menu opens although the relay has not answered: Connect is called by 0.4 seconds, and
    // the title closes before the menu opens.
    GameUtility::GotoMainMenu("test");
    EXPECT_EQ(After(0.4), "mail world connect ");
    EXPECT_EQ(After(1), "notitle menu ");
}

TEST_F(Flow, ASignInThatCannotBeConfirmedEndsInAWarning) {
    // With a refusal the story holds the key of the warning alone: no mail, no world and no relay.
    parts.account.OnVerify = [](auto answer) { answer(false, "error_verifyfail"); };
    GameUtility::GotoMainMenu("test");
    EXPECT_EQ(After(2), "error_verifyfail ");
}

TEST_F(Flow, ANewAccountGetsItsFirstRewardsAndNoDailyOnes) {
    GameConfigData::firstTime.rewards = {{"Resource", "coin", 100}, {"Resource", "gem", 5}};
    // Writes down what it is given, with the name of the type as the code knows it: "coin" with
    // 100 in the settings comes out as "Coin100".
    struct Newcomer : SignedInPlayer {
        std::string& story;
        explicit Newcomer(std::string& s) : story(s) {}
        bool isSignedIn() const override { return true; }
        void AddResource(GameResource::ResourceType type, std::int32_t amount, GetMethod) override { story += std::string(core::NameOf(type)) + std::to_string(amount) + ' '; }
    } newcomer(story);
    SignedInPlayer::Set(&newcomer);
    parts.record.SetFirstCharacterAsDefault = Note("default");
    GameUtility::FirstTimeReward(Note("done"));
    EXPECT_EQ(Story(), "done ") << "an old account";
    // An old account gets the daily rewards before the forced save; further down a new one goes
    // straight to the save.
    GameUtility::StartMainMenuAfterFlow(Note("done"));
    EXPECT_EQ(Story(), "daily force done ");

    parts.record.IsFirstTime = [] { return true; };
    GameUtility::FirstTimeReward(Note("done"));
    EXPECT_EQ(Story(), "Coin100 Gem5 default done ");
    GameUtility::StartMainMenuAfterFlow(Note("done"));
    EXPECT_EQ(Story(), "force done ");
    // The newcomer lives in this function, so the global pointer to it must be cleared before the
    // test returns. The rewards are static too and would otherwise reach the next test.
    SignedInPlayer::Set(nullptr);
    GameConfigData::firstTime = {};
}

TEST_F(Flow, ADayBeginsAtItsHour) {
    // A reset that is still one second away does nothing but call back. Read as the present moment
    // it counts as reached, and the new day is noted before the missions are reset.
    parts.record.TimeReset = [] { return GameUtility::Time::GetTimeNow().AddSeconds(1); };
    parts.record.NewDayLogin = [this](const auto&) { story += "newday "; };
    parts.record.ResetMissions = Note("missions");
    GameUtility::DailyReset(Note("done"));
    EXPECT_EQ(Story(), "done ");
    parts.record.TimeReset = [] { return GameUtility::Time::GetTimeNow(); };
    GameUtility::DailyReset(Note("done"));
    EXPECT_EQ(Story(), "newday missions done ");
}

// ---- matches

TEST_F(Flow, SeatsAreDealtToAllOnce) {
    std::vector<int> seats;
    // Players and bots share one function that collects the seats, so the vector shows the order
    // of dealing.
    const FlowParts::Match::GiveSeat take = [&](std::int32_t seat) { seats.push_back(seat); };
    parts.match.SeatCount = [] { return 4; };
    parts.match.Players = [&] { return std::vector{take, take, take}; };
    parts.match.Bots = [&] { return std::vector{take}; };
    parts.match.StorePlayerCount = [this](std::int32_t count) { story += std::to_string(count); };
    // The draws decide the seats: 0.99 takes the last of 0 1 2 3, which is 3, and each 0 then
    // takes the first one left, so 0, 1 and 2 follow. No seat comes twice.
    bench.SetDraws({0.99, 0, 0, 0});
    GameUtility::HostSetupSeatAllPlayer();
    EXPECT_THAT(seats, testing::ElementsAre(3, 0, 1, 2));
    EXPECT_EQ(Story(), "4");
}

TEST_F(Flow, TheSceneIsLoadedOnceTheRoomIsLeft) {
    Done left;
    parts.relay.inRoom = [] { return true; };
    // The callback is kept instead of called, so the test decides when the room has been left.
    // Until then the scene must not load.
    parts.relay.ExitLobby = [&](const Done& onLeft) { left = onLeft; };
    EXPECT_EQ(Run([] { GameUtility::ExitRoom(true); }), "forget clean quiet ");
    left();
    EXPECT_EQ(After(0.1), "nouser reload ");
    // Outside a room there is nothing to wait for: the relay is not cleaned and the scene loads
    // straight away.
    parts.relay.inRoom = [] { return false; };
    EXPECT_EQ(Run([] { GameUtility::ExitRoom(true); }), "forget quiet nouser reload ");
}

TEST_F(Flow, OnlyTheLastTimeOutRuns) {
    engine::Node* arena = engine::CreateNode("arena");
    GameUtility::SetTimeOut(arena, "first", true, 1, Note("first"));
    // A new time-out replaces the one that runs. At 1.5 seconds the first would have been due and
    // the story is still empty; at 2.5 the second has run.
    GameUtility::SetTimeOut(arena, "second", true, 2, Note("second"));
    EXPECT_EQ(After(1.5), "");
    EXPECT_EQ(After(1), "second ");
    EXPECT_EQ(SystemAlertPopup::Instant->lb_errorcode->text, "[0].timeout.timeout - second");

    GameUtility::SetTimeOut(arena, "third", true, 1, Note("third"));
    // Switching off needs no node, and doing it again with nothing running does no harm. The third
    // would otherwise be due one second after its start.
    GameUtility::SetTimeOut(nullptr, "", false);
    GameUtility::SetTimeOut(nullptr, "", false);
    GameUtility::SetTimeOut(arena, "fourth", true, 1, Note("fourth"));
    // A time-out ends with the node it was given, so the fourth never calls back.
    engine::Destroy(arena);
    EXPECT_EQ(After(3), "");
}

// ---- the ways out

TEST_F(Flow, EachWayOutLeavesInOrder) {
    // Broadcasts stop, then the players are forgotten and the relay is cleaned, and the scene is
    // loaded last. A logout puts its own two steps before this same chain.
    EXPECT_EQ(Run(GameUtility::SolfRefresh), "quiet forget clean user reload ");
    EXPECT_EQ(Run(GameUtility::HardRefresh), "quiet forget clean user reload ");
    EXPECT_EQ(Run(GameUtility::LogoutExit), "logout nojobs quiet forget clean user reload ");
}

TEST_F(Flow, TheWorldShowsOnceTheInterfaceIsReady) {
    auto* system = Make(R"(<Root name="r"><InterfaceSystem root="r" waiting="busy"/><Panel name="busy"/></Root>)")->Get<InterfaceSystem>();
    system->OnReset();
    // While it waits, the camera fills the screen with a colour. Clearing only the depth
    // afterwards keeps what was drawn before it, so the world shows through.
    EXPECT_EQ(system->UiCamera->clear, engine::Camera::Clear::color);
    EXPECT_TRUE(system->waiting->IsActive());
    system->OnReady();
    EXPECT_EQ(system->UiCamera->clear, engine::Camera::Clear::depth);
    EXPECT_FALSE(system->waiting->IsActive());
}

TEST_F(Flow, EffectsGoAfterTheirTimeAndCellsOfListsStay) {
    auto* system = root->Add<InterfaceSystem>();
    const engine::Node* source = Make(R"(<Panel name="spark"/>)");
    // The last argument is the lifetime in seconds: the effect with 1 is still there at 0.9 and
    // gone at 1.1, while 0 means that the cell stays until something else destroys it.
    const engine::Ref<engine::Node> effect = system->DrawEffect(source, root, 1), cell = system->CreatedUIPool(source, root, 0);
    bench.Run(0.9);
    EXPECT_TRUE(effect);
    bench.Run(0.2);
    EXPECT_FALSE(effect);
    EXPECT_TRUE(cell);
}

TEST_F(Flow, WhoLooksAwayForHalfAMinuteGetsEverythingAnew) {
    root->Add<InterfaceSystem>();
    // Loses the focus, lets the seconds pass and takes the focus back. The story covers the whole
    // absence, so it does not tell at which end of it a word was written.
    const auto lookAway = [&](double seconds) {
        engine::TellFocus(false);
        bench.Frame();
        bench.Run(seconds, 1);
        engine::TellFocus(true);
        return After(0.1);
    };
    // At 29 seconds nothing is reloaded: without a game state nothing happens at all, and in the
    // menu the record is saved. At 31 the whole refresh runs, even during a match.
    EXPECT_EQ(lookAway(29), "");
    Manager::gameState = Manager::GameState::mainmenu;
    EXPECT_EQ(lookAway(29), "save ");
    Manager::gameState = Manager::GameState::playing;
    EXPECT_EQ(lookAway(31), "quiet forget clean user reload ");
}

TEST_F(Flow, TheRecordIsSavedInTheMenuOnly) {
    parts.account.OnPause = [this](bool isPaused) { story += isPaused ? "pause " : "resume "; };
    parts.account.reportLogout = Note("bye");
    root->Add<InterfaceSystem>();
    // In the waiting room a pause is passed on to the account but nothing is saved; the same pause
    // in the menu also saves.
    Manager::gameState = Manager::GameState::waitingroom;
    engine::TellPause(true);
    EXPECT_EQ(After(0.1), "pause ");
    Manager::gameState = Manager::GameState::mainmenu;
    engine::TellPause(false);
    engine::TellPause(true);
    EXPECT_EQ(After(0.1), "resume pause save ");
    // Quitting from the menu forces the save and reports the logout after it.
    engine::Quit();
    EXPECT_EQ(After(0.1), "force bye ");
}

// ---- the network

TEST_F(Flow, AllAddressesAreTriedAndOneThatFailsCounts) {
    bench.GetDevice().network = [] { return engine::NetworkKind::local; };
    const auto ask = [&](std::vector<std::string> urls) {
        GameUtility::IsCanPingToUrls(urls, [this](bool isReached) { story += isReached ? "reached " : "lost "; });
        bench.Frame();
    };
    // An empty list counts as reached, with no request to wait for.
    ask({});
    EXPECT_EQ(Story(), "reached ");
    ask({"http://a", "http://b"});
    // The second address is still asked after the first has failed, but its 200 does not make up
    // for the failure: the one answer is "lost ".
    EXPECT_TRUE(bench.Answer("http://a", {.error = "gone"}));
    bench.Frame();
    EXPECT_TRUE(bench.Answer("http://b", {.status = 200}));
    EXPECT_EQ(After(0.1), "lost ");

    ask({"http://a"});
    // After a cancel, an answer that still comes in must not reach the callback.
    GameUtility::CancelPing();
    bench.Answer("http://a", {.status = 200});
    EXPECT_EQ(After(0.1), "");
}

TEST_F(Flow, TheRegionTestAnswersOnce) {
    bench.GetDevice().network = [] { return engine::NetworkKind::local; };
    bench.GetDevice().language = [] { return std::string("zh-CN"); };
    GameUtility::regionTestSites = {"http://a"};
    GameUtility::DetectbyPing([this](bool isReached) { story += isReached ? "reached " : "lost "; });
    // With no answer the test gives up within 31 seconds. The 200 that arrives later must not call
    // back a second time.
    EXPECT_EQ(After(31), "lost ");
    bench.Answer("http://a", {.status = 200});
    EXPECT_EQ(After(0.1), "");
    // Without a network the answer comes within the call, together with an alert.
    bench.GetDevice().network = [] { return engine::NetworkKind::none; };
    GameUtility::DetectbyPing([this](bool isReached) { story += isReached ? "reached " : "lost "; });
    EXPECT_EQ(Story(), "lost ");
    EXPECT_TRUE(SystemAlertPopup::Instant);
}

TEST_F(Flow, APictureFromTheWebHasAStandIn) {
    engine::Texture standIn(4, 4);
    auto* image = engine::CreateNode("avatar", root)->Add<engine::Image>();
    engine::Node* busy = engine::CreateNode("busy", root);
    const auto property = std::make_shared<GameUtility::LoadImage::Property>(&standIn, busy, Note("done"));

    GameUtility::LoadImage::SetImageUITextture("face.png", image, property);
    EXPECT_EQ(image->texture.Get(), &standIn);
    EXPECT_TRUE(busy->IsActive()) << "nothing was loaded";
    EXPECT_EQ(Story(), "done ");

    GameUtility::LoadImage::SetImageUITextture("http://faces/1.png", image, property);
    EXPECT_TRUE(busy->IsActive());
    EXPECT_TRUE(bench.Answer("faces/1.png", {.status = 200, .bytes = engine::Texture(7, 7).ToPng()}));
    bench.Frame();
    EXPECT_EQ(image->texture->GetWidth(), 7);
    EXPECT_TRUE(property->isComplete);
    EXPECT_FALSE(busy->IsActive());
}

}  // namespace
