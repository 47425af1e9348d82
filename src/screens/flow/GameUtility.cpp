/*
 * Leads the player between title, menu, arena and first scene through chains of callbacks: a step
 * receives a done function, and the next one starts when it is called. GotoMainMenu verifies the
 * sign-in, runs the flow before the menu and then opens the menu behind the curtain. The ways out
 * close the match, clear its data and room state, and let SceneLoading start the first scene
 * again. The timers, flags and ping jobs are static, so a new call replaces what an earlier one
 * left running. The picture loader and DetectbyPing ignore answers that come too late.
 */
#include "screens/flow/GameUtility.h"

#include "engine/Device.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/widgets/Image.h"
#include "foundation/formula/Tag.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/time/IEnume.h"
#include "foundation/time/Time.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/delivery/HttpDownload.h"
#include "gamedata/language/LanguageTools.h"
#include "match/ArenaManager.h"
#include "match/event/Broadcast.h"
#include "match/player/PlayingModel.h"
#include "match/relay/RoomConnect.h"
#include "match/room/Seats.h"
#include "match/turn/TurnBaseManager.h"
#include "player/api/BucketAuthen.h"
#include "player/api/BucketProgression.h"
#include "player/api/BucketUserData.h"
#include "player/api/GameApiOperator.h"
#include "player/save/LocalMachine.h"
#include "player/tools/AllTools.h"
#include "player/views/Account.h"
#include "player/views/Inventory.h"
#include "player/views/Profile.h"
#include "player/views/Record.h"
#include "screens/flow/ErrorHandle.h"
#include "screens/flow/InterfaceSystem.h"
#include "ui/language/LanguagePage.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/PopupPage.h"
#include "ui/popups/SystemAlertPopup.h"

using Game = ErrorHandle::Game;
using Photon = ErrorHandle::Photon;

namespace {

constexpr std::string_view openingMenu = "opening menu";

FlowParts::Screens& Screens() { return FlowParts::Get().screens; }
// Empty both for a player without a name and when nobody is signed in.
std::string DisplayName() { return Owner::User ? Owner::User->Profile->DisplayName() : std::string(); }

// Runs one step after another. The list of steps lives as long as anything can still report the current step as done.
struct Step {
    const char* name;
    JobManager::JobAction act;
};
// The jobs keep a weak pointer to their list, because a strong one stored inside the list would
// keep it alive for good. While a step runs, the done function it was given owns the list instead.
// A step must therefore call done on every path: if it drops the function, the list goes with it
// and finish is not called.
void RunSteps(const std::vector<Step>& steps, GameUtility::Done finish) {
    const auto jobs = std::make_shared<SequenceJobManager>();
    for (const Step& step : steps)
        jobs->AddJob(step.name, [list = std::weak_ptr(jobs), act = step.act](GameUtility::Done done) {
            act([list = list.lock(), done = std::move(done)] {
                const auto held = list;  // done() may destroy whatever holds this function
                done();
            });
        });
    jobs->Run(std::move(finish));
}

// The result of the save is ignored, so a failed save doesn't hold up the flow.
void Sync(GameUtility::Done done) {
    Bucket::UserData::Save(true, [done = std::move(done)](bool) { done(); });
}

bool IsWebAddress(std::string_view url) { return url.starts_with("http://") || url.starts_with("https://"); }

}  // namespace

// ---- the way in

void GameUtility::StartInitialize(Done finish) {
    const auto chooseLanguage = [](Done done) {
        Service::Timmer::Wait(Screens().LogoWait(), [done] {
            // A player who went straight into a room returns from its match without having chosen a language.
            if (LanguagePage::OpenPage(done) && LoadingPage::IsCovering()) LoadingPage::Outer().OnOpenScreen(false, {});
        });
    };
    RunSteps({{"open languagepage", chooseLanguage}}, std::move(finish));
}

// The first case that applies wins: signed in elsewhere, map editor, offline, and last the online
// way through OnVerify. If the screen for the editor or for offline play is not set, an error is
// logged and nothing opens.
void GameUtility::GotoMainMenu(std::string_view comeon) {
    engine::LogInfo("Comeon : <color=yellow>" + std::string(comeon) + "</color>");
    const GameSetting& setting = GameSetting::setting();
    if (Bucket::operation().sync.IsElsewhere()) return GameApiOperator::onDuplicateLogin();  // this device must not log out the other one
    if (setting.isMapEditor) return Screens().OpenMapEditor ? Screens().OpenMapEditor() : engine::LogError("there is no map editor yet");
    if (setting.IsOffline())
        return Screens().OpenOfflineConsole ? Screens().OpenOfflineConsole() : engine::LogError("there is no offline play yet");
    Bucket::Authen::OnVerify([](auto status, const std::string& key) {
        LoadingPage::Inner().OnOpenScreen(false, {});
        if (status != Bucket::Authen::verifyStatus::success) return Screens().OpenWarning(key);
        // When isHaveTutorial() returns true, neither the flow nor the menu is started from here.
        if (!GameSetting::setting().isIgnoreTutorial && Screens().isHaveTutorial()) return;
        StartMainMenuBeforeFlow([] { OpenMenu(); });
    });
}

void GameUtility::OpenMenu() {
    Screens().OnWelcome(true);
    // The ID lets SceneLoading stop this wait; otherwise the menu could still open after the first
    // scene has been requested again.
    Service::Timmer::Wait(0.5f, [] {
        LoadingPage::Outer().OnCloseScreen([] {
            Screens().CloseWelcome();
            if (Screens().OpenMainWorld) Screens().OpenMainWorld();  // not earlier: the title's island is still there
            if (Screens().OpenMainMenu) Screens().OpenMainMenu();
        });
    })->ID = openingMenu;
}

// Has to run before StartMainMenuAfterFlow: FirstTimeReward sets isFirsttimeLogin here, and
// DailyLogin reads it there.
void GameUtility::StartMainMenuBeforeFlow(Done finish) {
    RunSteps({{"ConnectToGame", ConnectToGame},
              {"FirstTimeReward", FirstTimeReward},
              {"DailyReset", DailyReset},
              {"UpdateMail", UpdateMail}},
             std::move(finish));
}

void GameUtility::StartMainMenuAfterFlow(Done finish) {
    const auto setupName = [](Done done) { DisplayName().empty() ? Screens().AskName(done) : done(); };
    // Doesn't wait for the popup to be closed, so Sync goes on while the message is shown.
    const auto tellLoss = [](Done done) {
        constexpr std::string_view notice = "notice_damagedsave";
        if (LocalMachine::Client::HasLost())
            PopupPage::Open(PopupType::Message,
                            {.Header = LanguageTools::LoadName(notice), .Message = LanguageTools::LoadDescription(notice)});
        done();
    };
    // Sync stays last, so that the forced save comes after the name and the rewards.
    RunSteps({{"SetupName", setupName}, {"SeasonReward", SeasonReward}, {"DailyLogin", DailyLogin}, {"TellLoss", tellLoss}, {"Sync", Sync}},
             std::move(finish));
}

void GameUtility::StartNewDay(Done finish) {
    if (!Owner::User || !Owner::User->Record->DailyLogin().IsOver(Service::Time::TimeServer::master.Time())) return finish();
    // Used in place of DailyLogin, which skips the page while isFirsttimeLogin is set. That flag
    // can still be set when the day changes, and the player would miss the gift of the second day.
    const auto showGift = [](Done done) { Screens().ShowDailyLogin(done); };
    RunSteps({{"DailyReset", DailyReset},
              {"UpdateMail", UpdateMail},
              {"SeasonReward", SeasonReward},
              {"DailyLogin", showGift},
              {"Sync", Sync}},
             std::move(finish));
}

// Nothing waits for the relay: it connects while the menu opens.
void GameUtility::ConnectToGame(Done done) {
    if (GameSetting::setting().IsIgnoreConnectToPhoton) return done();
    // Empties the handlers of an earlier room before a new connection can call them.
    RoomConnect::OnPlayerDisconnected = RoomConnect::OnPlayerjoinroomCallback = {};
    // Called before Connect, so the steps that follow don't depend on how the connection turns
    // out; a failure is reported by RoomError alone.
    done();
    RoomConnect::Connect([] { engine::LogInfo("<color=green>Connect To Photon Done.</color>"); },
                         [] { Photon::RoomError(Photon::ErrorType::CannotConnect, "connect-to-master"); });
}

void GameUtility::FirstTimeReward(Done done) {
    if (Owner::User) Owner::Tools()->Profile->UpdateCreateAt();
    // The flag is only raised, never lowered, here: a second call that claims nothing leaves it as
    // it was.
    if (Bucket::UserProgression::ClaimFirstTimeReward()) isFirsttimeLogin = true;
    done();
}

// Removes yesterday's missions, even completed ones.
void GameUtility::DailyReset(Done done) {
    // The missions are counted before the reset takes them away. On the same day, or without a
    // user, the count stays 0 and no notice appears, yet the reset itself still runs. With a count
    // of 2 on a new day, the notice gets the text "2".
    const bool isNewDay = Owner::User && Owner::User->Record->DailyLogin().IsOver(Service::Time::TimeServer::master.Time());
    const std::int32_t missed = isNewDay ? Owner::Tools()->Mission->MissionNotifCount() : 0;
    Bucket::UserProgression::DailyReset();
    if (missed > 0)
        PopupPage::Open(PopupType::Notification, {.Message = LanguageTools::LoadName("mission_missed", std::to_string(missed))});
    done();
}

void GameUtility::UpdateMail(Done done) {
    Screens().UpdateMail();
    done();
}
void GameUtility::SeasonReward(Done done) { Screens().ShowSeasonReward(std::move(done)); }
void GameUtility::DailyLogin(Done done) { isFirsttimeLogin ? done() : Screens().ShowDailyLogin(done); }

// ---- the arena and its rooms

void GameUtility::StartArena(std::shared_ptr<PlayingCompact::PreparingData> data) {
    // The callback shares ownership of data, which therefore lives until the curtain is closed,
    // even if the caller lets go of it at once.
    LoadingPage::Outer().OnCloseScreen([data] {
        Screens().CloseWelcome();
        ArenaManager::OpenArena(data);
    });
}

void GameUtility::HostSetupSeatAllPlayer() {
    RoomConnect::CloseAndPlay();
    PlayingRoom::DealSeats();
}

// Closes the match first, so ExitGame is raised before PlayingData is cleared. What follows
// depends on whether there is still a room to leave. The user is not reloaded on this way out,
// unlike in SolfRefresh.
void GameUtility::ExitRoom(bool isreload) {
    Service::Tag::ClearAll();
    CloseMatch();
    const Done reload = [] { SceneLoading(false); };
    if (RoomConnect::inRoom()) {
        PlayingData::OnClearAll();
        if (isreload) RoomConnect::Clean();
        // The reload is handed over as a callback, so the scene is not requested before ExitLobby
        // reports back. Without a reload the callback is empty.
        RoomConnect::ExitLobby(isreload ? reload : Done());
        EventRenderManager::Broadcast::RemoveAll();
        return;
    }
    PlayingData::OnClearAll();
    if (GameSetting::setting().IsOffline()) PlayingRoom::OnClear();
    else RoomConnect::ExitLobby({});  // the connection was already lost
    RoomKey::ForgetAll();             // in any case: a match that the map editor has started no longer counts as offline
    EventRenderManager::Broadcast::RemoveAll();
    // There is no room to wait for on this path, so the scene is loaded directly.
    if (isreload) reload();
}

// There is one timer for the whole game, and each call stops the previous one, whatever header it
// had. With isActive off, that is all that happens.
void GameUtility::SetTimeOut(engine::Node* root, std::string_view header, bool isActive, float timeout, Done ontimeout) {
    if (m_timeout) m_timeout->StopAndDelete();  // one left behind would interrupt a later match
    if (!isActive) return;
    m_timeoutheader = header;
    m_timeout = Service::Timmer::Wait(timeout, root, [ontimeout = std::move(ontimeout)] {
        // When an alert is already open and the room is gone, a second error about the same loss
        // is left out. The caller's ontimeout runs in either case.
        const bool isLossTold = SystemAlertPopup::Instant && !RoomConnect::inRoom();
        if (!isLossTold) Photon::RoomError(Photon::ErrorType::Timeout, "timeout - " + m_timeoutheader);
        if (ontimeout) ontimeout();
    });
    m_timeout->ID = "game-connect-settimeout";
}

// ---- the ways out

// Everything that was set for the match ends with it.
void GameUtility::CloseMatch() {
    TurnBaseManager::customEvent.ExitGame.CallAll();
    ArenaManager::CloseArena();
}

// Works with or without a room. ExitLobby gets no callback here, so the callers load the scene
// without waiting for the lobby to be left.
void GameUtility::LeaveEverything() {
    CloseMatch();
    EventRenderManager::Broadcast::RemoveAll();
    PlayingData::OnClearAll();
    RoomKey::ForgetAll();  // or the next offline match would go on from the turn of this one
    RoomConnect::Clean();
    RoomConnect::ExitLobby({});
}

void GameUtility::SolfRefresh() {
    LeaveEverything();
    SceneLoading(true);
}
void GameUtility::HardRefresh() {
    SolfRefresh();
    LoadingPage::Clear();
}
// The pending jobs are dropped first, so that they don't go on during the restart. OnReset follows
// LoadingPage::Clear because it closes the black curtain, which has to cover the change of scene.
void GameUtility::RestartGame() {
    Bucket::ClearAllJobManager();
    LoadingPage::Clear();
    LeaveEverything();
    if (InterfaceSystem* system = InterfaceSystem::instan()) system->OnReset();
    SceneLoading(true);
}
void GameUtility::LogoutExit() {
    // The restart follows at once and doesn't wait for an answer to the logout.
    Screens().Logout ? Screens().Logout() : Bucket::Authen::OnLogout({});
    RestartGame();
}
void GameUtility::QuitGame() { engine::Quit(); }

void GameUtility::SceneLoading(bool isReloadUser) {
    Service::Timmer::StopAndDelete(openingMenu);  // after a logout there is no menu to open
    Screens().SetReloadUser(isReloadUser);
    engine::LoadScene(std::size_t(0));
}
void GameUtility::UpdateLanguage() { GameDataTableManager::InitGameDataTable(); }

// ---- the network

bool GameUtility::IsConnectedInternet() {
    // Asks the device which kind of network it has; no request is sent, so true doesn't mean that
    // a server can be reached.
    const bool isConnected = engine::GetDevice().network() != engine::NetworkKind::none;
    engine::LogInfo(std::string("IsConnectedInternet = ") + (isConnected ? "True" : "False"));
    return isConnected;
}

// Requests the addresses one after another and calls back once with the combined result. It starts
// as true and a single failure turns it to false, but the rest are still tried: if the second of
// three fails, the third is requested and the callback gets false.
void GameUtility::IsCanPingToUrls(const std::vector<std::string>& urls, std::function<void(bool)> callback) {
    if (!IsConnectedInternet()) return callback(false);
    const auto isReached = std::make_shared<bool>(true);
    // The job list is shared by all calls, so a new call discards the jobs of an earlier one.
    ping_jobManager.Clear();
    for (const std::string& url : urls)
        ping_jobManager.AddJob("ping " + url, [url, isReached](Done done) {
            Service::IEnume::WWW(url, [url, isReached, done](const engine::WebAnswer& answer) {
                if (answer.IsOk()) {
                    engine::LogInfo("Can ping to [" + url + " ]");
                } else {
                    engine::LogError("Cannot ping to [" + url + " ]" + answer.error);
                    *isReached = false;
                }
                done();
            });
        });
    ping_jobManager.Run([isReached, callback = std::move(callback)] { callback(*isReached); });
}

void GameUtility::DetectbyPing(std::function<void(bool)> callback) {
    if (!IsConnectedInternet()) {
        Game::Error(Game::ErrorType::DisableConnect, "detect region");
        return callback(false);
    }
    if (!engine::GetDevice().language().starts_with("zh")) return callback(true);  // the test sites can be reached elsewhere
    // The ping and the timer each hold a copy of answer, but they share this flag, so the first
    // result wins. If the sites answer after 12 seconds, the timer finds the flag set at 30 and
    // stays silent. If the timer comes first, it reports the error and passes false, and a later
    // ping result is dropped.
    const auto isAnswered = std::make_shared<bool>(false);
    const auto answer = [isAnswered, callback = std::move(callback)](bool isReached) {
        if (!std::exchange(*isAnswered, true)) callback(isReached);
    };
    IsCanPingToUrls(regionTestSites, answer);
    Service::Timmer::Wait(30, [isAnswered, answer] {
        if (*isAnswered) return;
        Game::Error(Game::ErrorType::Timeout, "detect region");
        answer(false);
    });
}

namespace {

// On a widget that shows pictures from the web: the request that it waits for, since rows are reused for other pictures.
class AwaitedPicture : public engine::Behaviour {
public:
    std::uint32_t request = 0;
};

}  // namespace

// The image may be null: nothing is drawn then, but the download still runs and the property is
// still completed and called back.
void GameUtility::LoadImage::SetImageUITextture(std::string_view url, engine::Image* image, std::shared_ptr<Property> property) {
    const engine::Ref<AwaitedPicture> awaited = image ? image->GetNode()->GetOrAdd<AwaitedPicture>() : nullptr;
    // Counted up before the address is checked, so that a call with an unusable address also
    // outdates a download still under way. For example, a row asks for one picture as request 1
    // and is reused as request 2; when the first picture arrives, 1 no longer matches 2 and it is
    // dropped.
    const std::uint32_t request = awaited ? ++awaited->request : 0;
    const engine::Ref<engine::Image> target = image;
    const auto show = [=](engine::Texture* picture) {
        // Without a picture the default icon is used, and without that the texture is cleared.
        // Complete() is called for a real picture only, so Callback can tell the two apart by
        // isComplete.
        if (target) target->texture = picture ? picture : property ? property->DefaultIcon.Get() : nullptr;
        if (!property) return;
        if (picture) property->Complete();
        if (property->Callback) property->Callback();
    };
    if (!IsWebAddress(url)) return show(nullptr);
    // Without a default icon the widget keeps its old texture until the answer arrives.
    if (target && property && property->DefaultIcon) target->texture = property->DefaultIcon.Get();
    if (property && property->Loading) property->Loading->SetActive(true);
    const auto arrived = [=](engine::Texture* picture) {
        if (awaited && awaited->request != request) return;
        if (property && property->Loading) property->Loading->SetActive(false);
        show(picture);
    };
    HttpDownload::DownloadImage(std::string(url), arrived, property && property->isPlayers);
}

std::string GameUtility::NetworkInfo::GetIPV4() { return engine::GetDevice().ownAddress(); }
