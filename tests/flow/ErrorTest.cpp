/*
 * Reports errors of each group and compares what the player reads, and where closing it leads,
 * with a short text. The fixture hooks the report callback, the exit event and the reload
 * function, so that each leaves words in reports or story. A test reports an error first and then
 * calls Close, which presses the open alert or popup, lets a frame pass and works out the way
 * taken from what is left of the curtain, the jobs and the user. Close signs the player in again
 * at its end, so many cases can run in one test.
 */
#include "NoServer.h"
#include "ui/TestScreen.h"
#include "engine/Frame.h"
#include "engine/Scene.h"
#include "foundation/settings/GameSetting.h"
#include "match/turn/TurnBaseManager.h"
#include "player/UserData.h"
#include "player/api/Bucket.h"
#include "screens/flow/ErrorHandle.h"
#include "screens/flow/GameUtility.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/PopupPage.h"
#include "ui/popups/SystemAlertPopup.h"

namespace {

using engine::Ref;
using Database = ErrorHandle::Database;
using Game = ErrorHandle::Game;
using Photon = ErrorHandle::Photon;

struct Errors : TestScreen {
    // Turns empty when the page it refers to is destroyed. That is how Close tells a hard refresh
    // from a soft one.
    Ref<LoadingPage> curtain;
    NoServer noServer{bench};

    Errors() {
        engine::AddAssetFolder(PROJECT_FOLDER "/build/content");  // the clips of the curtains
        engine::AddScene("first", [] {});
        engine::Keep(root);
        ErrorHandle::onReport = [this](auto group, auto type, auto what) {
            reports += std::string(group) + '/' + std::string(type) + '/' + std::string(what) + ' ';
        };
        // The event is static and the handler captures this, so the destructor has to take it off
        // again under the same name.
        TurnBaseManager::customEvent.ExitGame.Add("test", [this] { story += "exit "; });
        SignIn();
        // A reload that keeps the user replaces whatever was noted, while the other one writes
        // only into an empty story. An "exit " noted earlier therefore survives a later scene0.
        FlowParts::Get().screens.SetReloadUser = [this](bool isReload) {
            if (isReload) story = "soft ";
            else if (story.empty()) story = "scene0 ";
        };
    }
    ~Errors() override {
        TurnBaseManager::customEvent.ExitGame.Des("test");
        Bucket::ClearAllJobManager();
        User::UserData::Clear();
    }
    // A player with a purchase under way.
    static void SignIn() {
        User::UserData::Make(std::make_shared<User::UserProperty>(User::UserProperty::Fresh("mo")), true);
        // The job serves as a marker: if it is gone after a way out, the managers were cleared. It
        // is added only to an empty list, so repeated sign-ins do not pile up jobs.
        if (Bucket::EconomyJobManager().jobs.empty()) Bucket::EconomyJobManager().AddJob("purchase", [](auto) {});
    }
    // What the player reads, then what happens when it is closed.
    std::string Close() {
        // Has to be taken before the button is pressed, because the way out may destroy the
        // curtain.
        curtain = &LoadingPage::Outer();
        bench.Frame();
        std::string seen = "nothing";
        // The alert goes before the popup: if both are open, only the alert is read and closed.
        if (auto& alert = SystemAlertPopup::Instant) {
            seen = alert->lb_header->text + ": " + alert->lb_content->text;
            alert->OnClickButton1();
        } else if (PopupPage::Instant) {
            seen = "popup " + PopupPage::Instant->content.Message;
            PopupPage::Instant->OnConfirmBtn();
        }
        bench.Frame();
        // The checks run from the mildest outcome to the strongest, each replacing the one before.
        // A soft refresh that lost its curtain becomes hard, cleared jobs mean a restart, a
        // missing user adds the logout, and quitting beats them all.
        if (story == "soft " && !curtain) story = "hard ";
        if (Bucket::EconomyJobManager().jobs.empty()) story = Owner::User ? "restart " : "logout restart ";
        if (engine::IsQuitting()) story = "quit ";
        // Comes after the checks, since it brings back the very user and job they look for.
        SignIn();
        return seen + " -> " + Story();
    }
    std::string reports;
};

TEST_F(Errors, EachKindHasItsTextAndItsWayOut) {
    // Each text reads "header: content -> way out", and "nothing -> " means that no window opened
    // and nobody was sent away. A Ban with no message shows its key twice and ends hard; a
    // ChangeDevice with its own callback runs that instead. The Steam case stands last because
    // Close reports "quit " for every case once the engine is quitting.
    const std::pair<std::function<void()>, std::string> cases[] = {
        {[] { Database::Error(Database::ErrorType::DisbleConnect, ""); }, "error_db_DisbleConnect: error_db_DisbleConnect -> soft "},
        {[] { Database::Error(Database::ErrorType::Soft, ""); }, "popup error_soft -> "},
        {[] { Database::Error(Database::ErrorType::Ban, ""); }, "error_db_Ban: error_db_Ban -> hard "},
        {[] { Database::Error(Database::ErrorType::DuplicateLogin, ""); },
         "error_db_DuplicateLogin: error_db_DuplicateLogin -> logout restart "},
        {[this] { Database::Error(Database::ErrorType::ChangeDevice, "", [this] { story += "own "; }); },
         "error_db_ChangeDevice: error_db_ChangeDevice -> own "},
        {[] { Game::Error(Game::ErrorType::DisableConnect, ""); }, "error_gu_DisableConnect: error_gu_DisableConnect -> hard "},
        {[] { Game::Error(Game::ErrorType::Timeout, ""); }, "nothing -> "},
        {[] { Game::Error(Game::ErrorType::Gameover, "no seats"); }, "error_gu_Gameover: no seats -> hard "},
        {[] { Photon::RoomError(Photon::ErrorType::RoomData, ""); }, "error_RoomData: error_RoomData -> restart "},
        {[] { Photon::RoomError(Photon::ErrorType::Timeout, ""); }, "error_Timeout: error_Timeout -> exit "},
        {[] { Photon::RoomError(Photon::ErrorType::Reconnect, ""); }, "nothing -> "},
        {[] { Photon::RoomError(Photon::ErrorType::ResumeLoseConnect, ""); }, "popup error_ResumeLoseConnect -> soft "},
        {[] { Photon::RoomError(Photon::ErrorType::AnotherPlayerDisconnect, ""); },
         "error_AnotherPlayerDisconnect: error_AnotherPlayerDisconnect -> soft "},
        {[] { Photon::ConnectError({.returnCode = 32760}); }, "nothing -> "},
        {[] { Photon::ConnectError({.returnCode = 32765}); }, "popup error_roomfull -> "},
        {[] { Photon::ConnectError({.returnCode = 32759, .text = "busy"}); }, "connect_fail: 32759: busy -> scene0 "},
        {[] { ErrorHandle::Steam::Error(ErrorHandle::Steam::ErrorType::LoginFail, ""); }, "login_steam_fail: login_steam_fail -> quit "},
    };
    for (const auto& [report, expected] : cases) {
        report();
        EXPECT_EQ(Close(), expected);
    }
}

TEST_F(Errors, OnlyTheLastWayOutRuns) {
    Database::Error(Database::ErrorType::DisbleConnect, "one");
    Database::Error(Database::ErrorType::DisbleConnect, "Two");
    // The code joins type and message in lower case, so "Two" becomes "two". The reports checked
    // at the end keep the spelling as given.
    EXPECT_EQ(SystemAlertPopup::Instant->lb_errorcode->text, "[1].disbleconnect.two");
    Database::Error(Database::ErrorType::Ban, "banned");
    EXPECT_EQ(SystemAlertPopup::Instant->lb_errorcode->text, "[1].ban.banned");
    // The first two errors would have led to a soft refresh. The hard one alone shows that a newer
    // error replaces the button's action together with the text, though all three are reported.
    EXPECT_EQ(Close(), "error_db_Ban: error_db_Ban -> hard ");
    EXPECT_EQ(reports, "Database/DisbleConnect/one Database/DisbleConnect/Two Database/Ban/banned ");
}

TEST_F(Errors, AReconnectInProgressKeepsItsAlert) {
    auto* alert = SystemAlertPopup::GetOrOpen();
    alert->OnOpen("Reconnecting", "Wait", [this] { story += "gave up "; });
    alert->ChangeToReconntectMode();
    // While the lock is on, a later error may neither change the texts nor put its own way out
    // behind the button.
    alert->LockSystemAlertToThisPopup(true);
    Photon::RoomError(Photon::ErrorType::DisableConnect, "line");
    EXPECT_EQ(alert->lb_header->text, "Reconnecting");
    EXPECT_TRUE(alert->t_reconnect->IsActive());
    // Closed without pressing a button, as when the line is back. Neither the callback given above
    // nor the way out of the room error may run.
    alert->Des();
    bench.Frame();
    EXPECT_EQ(Story(), "") << "back in the match: nobody is sent away";
    EXPECT_FALSE(SystemAlertPopup::Instant);
}

TEST_F(Errors, TwoButtonsAreShownOnlyWhenTheyHaveTexts) {
    auto* alert = SystemAlertPopup::GetOrOpen();
    alert->OnOpen({"H", "C", "Again", "Leave", [this] { story += "again "; }, [this] { story += "leave "; }});
    bench.Run(0.3);
    bench.Tap("btn2");
    EXPECT_EQ(Story(), "leave ");
    // The earlier opening had a second button. Opening with a single text must hide it again.
    SystemAlertPopup::GetOrOpen()->OnOpen("H", "C", {});
    EXPECT_FALSE(SystemAlertPopup::Instant->lb_btn2->GetNode()->IsActive());
}

TEST_F(Errors, AQuietDeviceChangeActsAtOnce) {
    GameSetting::setting().IsIgnoreAlertChangeDevice = true;
    Database::Error(Database::ErrorType::ChangeDevice, "", [this] { story += "own "; });
    // The same setting silences this error. It has no callback of its own here, and its usual
    // logout must not follow, or Close would find the jobs cleared.
    Database::Error(Database::ErrorType::DuplicateLogin, "");
    EXPECT_EQ(Close(), "nothing -> own ");
    // The setting is shared by all tests in the process, so it is put back.
    GameSetting::setting().IsIgnoreAlertChangeDevice = false;
}

}  // namespace
