/*
 * Leads the player from start-up to the main menu or an arena, and out again. The longer ways are
 * lists of jobs, each of which gets a callback that it has to call when it is finished. Online,
 * GotoMainMenu verifies the account, runs the list of StartMainMenuBeforeFlow and then opens the
 * menu. The account, the relay, the match and the screens are reached through FlowParts. The ways
 * that restart the game clean up the match and the relay first and end in SceneLoading. The
 * network checks at the end also answer through callbacks, at once or later.
 */
#include "ui/flow/GameUtility.h"

#include <numeric>

#include "engine/Device.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/widgets/Image.h"
#include "foundation/formula/Tag.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/time/IEnume.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/delivery/HttpDownload.h"
#include "gamedata/reward/GameReward.h"
#include "ui/flow/InterfaceSystem.h"
#include "ui/flow/LoadingPage.h"
#include "ui/language/LanguagePage.h"
#include "ui/popups/ErrorHandle.h"

using Game = ErrorHandle::Game;
using Photon = ErrorHandle::Photon;

namespace {

FlowParts& Parts() { return FlowParts::Get(); }

// Job lists of the flow live until they are done.
std::shared_ptr<SequenceJobManager> MakeJobs() { return std::make_shared<SequenceJobManager>(); }
// The callback holds a shared pointer to its own list, because the caller's pointer is gone as
// soon as the caller returns, while jobs may still be waiting. An empty finish is allowed.
void RunJobs(const std::shared_ptr<SequenceJobManager>& jobs, GameUtility::Done finish) {
    jobs->Run([jobs, finish = std::move(finish)] {
        if (finish) finish();
    });
}

bool IsWebAddress(std::string_view url) { return url.starts_with("http://") || url.starts_with("https://"); }

}  // namespace

// ---- the way in

void GameUtility::StartInitialize(Done finish) {
    const auto jobs = MakeJobs();
    jobs->AddJob("open languagepage", [](Done done) {
        // OpenPage calls done at once when there is no language to choose, and otherwise when the
        // page closes, so the list waits for the player's choice.
        Service::Timmer::Wait(Parts().screens.LogoWait(), [done] { LanguagePage::OpenPage(done); });
    });
    RunJobs(jobs, std::move(finish));
}

void GameUtility::GotoMainMenu(std::string_view comeon) {
    engine::LogInfo("Comeon : <color=yellow>" + std::string(comeon) + "</color>");
    const GameSetting& setting = GameSetting::setting();
    // The map editor is tested first and so wins over offline play. Both ways end here without
    // verifying an account, and if their screen is unset, an error is logged and nothing opens.
    if (setting.isMapEditor) return Parts().screens.OpenMapEditor ? Parts().screens.OpenMapEditor() : engine::LogError("there is no map editor yet");
    if (setting.IsOffline()) return Parts().screens.OpenOfflineConsole ? Parts().screens.OpenOfflineConsole() : engine::LogError("there is no offline play yet");
    Parts().account.OnVerify([](bool isVerified, const std::string& key) {
        LoadingPage::Inner().OnOpenScreen(false, {});
        if (!isVerified) return Parts().screens.OpenWarning(key);
        // Asking isHaveTutorial also opens the lesson, so isIgnoreTutorial has to be tested before
        // it. Once a lesson opens, neither the flow before the menu nor the menu itself is started
        // from here.
        if (!GameSetting::setting().isIgnoreTutorial && Parts().screens.isHaveTutorial()) return;
        StartMainMenuBeforeFlow([] { OpenMenu(); });
    });
}

void GameUtility::OpenMenu() {
    Parts().screens.OnWelcome(true);
    if (Parts().screens.OpenMainWorld) Parts().screens.OpenMainWorld();
    // The welcome screen is closed and the main menu opened only when the outer loading page calls
    // back, which is at least half a second after the main world was opened.
    Service::Timmer::Wait(0.5f, [] {
        LoadingPage::Outer().OnCloseScreen([] {
            Parts().screens.CloseWelcome();
            if (Parts().screens.OpenMainMenu) Parts().screens.OpenMainMenu();
        });
    });
}

void GameUtility::StartMainMenuBeforeFlow(Done finish) {
    const auto jobs = MakeJobs();
    jobs->AddJob("ConnectToGame", ConnectToGame);
    jobs->AddJob("FirstTimeReward", FirstTimeReward);
    jobs->AddJob("DailyReset", DailyReset);
    jobs->AddJob("UpdateMail", UpdateMail);
    RunJobs(jobs, std::move(finish));
}

void GameUtility::StartMainMenuAfterFlow(Done finish) {
    const auto jobs = MakeJobs();
    jobs->AddJob("SetupName", [](Done done) { Parts().record.DisplayName().empty() ? Parts().screens.AskName(done) : done(); });
    jobs->AddJob("SeasonReward", SeasonReward);
    jobs->AddJob("DailyLogin", DailyLogin);
    // The result of the save is dropped on purpose of the list: done is called either way, so a
    // failed save does not keep the player from going on.
    jobs->AddJob("Sync", [](Done done) { Parts().account.Save(true, [done](bool) { done(); }); });
    RunJobs(jobs, std::move(finish));
}

// Nobody waits for the relay: it connects while the menu opens.
void GameUtility::ConnectToGame(Done done) {
    if (GameSetting::setting().IsIgnoreConnectToPhoton) return done();
    Parts().relay.ForgetPlayerHandlers();
    // Calling done before Connect separates the two: the outcome of the connection goes to the log
    // or to RoomError, and never to the job list.
    done();
    Parts().relay.Connect([] { engine::LogInfo("<color=green>Connect To Photon Done.</color>"); }, [] { Photon::RoomError(Photon::ErrorType::CannotConnect, "connect-to-master"); });
}

void GameUtility::FirstTimeReward(Done done) {
    using GameReward::RewardData;
    const std::vector<RawReward>& rewards = GameConfigData::firstTime.rewards;
    engine::LogInfo("SetupFirstTimeRewards : " + std::to_string(rewards.size()));
    // The creation time is filled in whenever it is unknown, not just at a first login.
    if (Parts().record.isCreatedAtUnknown()) Parts().record.UpdateCreateAt();
    if (Parts().record.IsFirstTime()) {
        // DailyLogin reads this flag and skips its screen, so the flow before the menu has to run
        // ahead of the one after it.
        isFirsttimeLogin = true;
        RewardData::AddRewardsToLocal(RewardData::JsonToRewards(rewards), GameReward::GetMethod::FirstLogin_Reward);
        Parts().record.SetFirstCharacterAsDefault();
    }
    done();
}

void GameUtility::DailyReset(Done done) {
    const Service::DateTime now = Time::GetTimeNow();
    // TimeReset is unset while there is no record, so it is tested before it is called. The moment
    // of the reset already counts as the new day: with a reset at 1000, a login at 999 changes
    // nothing and one at 1000 resets.
    if (Parts().record.TimeReset && now.UnixTime() >= Parts().record.TimeReset().UnixTime()) {
        Parts().record.NewDayLogin(now);
        Parts().record.ClearStamina();
        Parts().record.ResetMissions();
        Parts().record.ResetPurchases();
    }
    done();
}

void GameUtility::UpdateMail(Done done) {
    Parts().screens.UpdateMail();
    done();
}
void GameUtility::SeasonReward(Done done) { Parts().screens.ShowSeasonReward(std::move(done)); }
void GameUtility::DailyLogin(Done done) { isFirsttimeLogin ? done() : Parts().screens.ShowDailyLogin(done); }

// ---- the arena and its rooms

void GameUtility::StartArena(std::shared_ptr<PlayingCompact::PreparingData> data) {
    // The callback shares ownership of the data, which keeps it alive until the arena is opened,
    // after this function has returned.
    LoadingPage::Outer().OnCloseScreen([data] {
        Parts().screens.CloseWelcome();
        Parts().match.OpenArena(data);
    });
}

// Gives each player and bot a random seat that nobody else has, by drawing from a list of free
// seats. With 4 seats the list is 0, 1, 2, 3; drawing at index 2 gives seat 2 and leaves 0, 1, 3,
// so that index 2 next time gives seat 3.
void GameUtility::HostSetupSeatAllPlayer() {
    Parts().relay.CloseAndPlay();
    const std::int32_t count = Parts().match.SeatCount();
    // A negative count would turn into a huge size in the conversion, so it is raised to 0.
    std::vector<std::int32_t> seats(std::size_t(std::max(count, 0)));
    std::iota(seats.begin(), seats.end(), 0);
    const auto deal = [&](const std::vector<FlowParts::Match::GiveSeat>& takers) {
        for (const auto& give : takers) {
            if (seats.empty()) return engine::LogError("there are more players than seats");
            const auto drawn = seats.begin() + engine::RandomWhole(0, std::int32_t(seats.size()));
            // The number is copied before the erase, which makes the iterator invalid.
            const std::int32_t seat = *drawn;
            seats.erase(drawn);
            give(seat);
        }
    };
    // Both calls draw from the same list. Human players go first, so when seats run short it is
    // the bots who are left without one.
    deal(Parts().match.Players());
    deal(Parts().match.Bots());
    Parts().match.StorePlayerCount(count);
}

// Ends the match and leaves the room, and with isreload also loads the first scene again, without
// asking for the user to be reloaded. Outside a room the clean-up still happens, so that no
// players or broadcasts of the match remain.
void GameUtility::ExitRoom(bool isreload) {
    Service::Tag::ClearAll();
    Parts().match.ExitGame();
    const Done reload = [] { SceneLoading(false); };
    if (Parts().relay.inRoom()) {
        Parts().match.ForgetPlayers();
        if (isreload) Parts().relay.Clean();
        // In a room the reload is handed on as the callback for having left, instead of being run
        // here. Without isreload an empty function is passed, which ExitLobby has to accept.
        Parts().relay.ExitLobby(isreload ? reload : Done());
        Parts().match.RemoveBroadcasts();
        return;
    }
    Parts().match.ForgetPlayers();
    if (GameSetting::setting().IsOffline()) Parts().match.ClearOfflineRoom();
    else engine::LogError("Exit : can't leave room because you not avalible inRoom!");
    Parts().match.RemoveBroadcasts();
    if (isreload) reload();
}

// There is one timer for all callers. Each call stops the one before, so a call with isActive
// false just cancels.
void GameUtility::SetTimeOut(engine::Node* root, std::string_view header, bool isActive, float timeout, Done ontimeout) {
    if (m_timeout) m_timeout->StopAndDelete();  // one left behind would interrupt a match that is long under way
    if (!isActive) return;
    // The header is kept as a string of its own because the view may point to text that is gone
    // when the timer fires. The timer reads it from here, which works because a new header comes
    // only after the old timer is stopped.
    m_timeoutheader = header;
    m_timeout = Service::Timmer::Wait(timeout, root, [ontimeout = std::move(ontimeout)] {
        Photon::RoomError(Photon::ErrorType::Timeout, "timeout - " + m_timeoutheader);
        if (ontimeout) ontimeout();
    });
    m_timeout->ID = "game-connect-settimeout";
}

// ---- the ways out

void GameUtility::LeaveEverything() {
    Parts().match.RemoveBroadcasts();
    Parts().match.ForgetPlayers();
    Parts().relay.Clean();
    Parts().relay.ExitLobby({});
}

void GameUtility::SolfRefresh() {
    LeaveEverything();
    SceneLoading(true);
}
void GameUtility::HardRefresh() {
    SolfRefresh();
    LoadingPage::Clear();
}
// Goes further than SolfRefresh: it also clears the jobs of the account and the loading pages and
// resets the interface system, if there is one, all before the scene is loaded.
void GameUtility::RestartGame() {
    Parts().account.ClearAllJobManager();
    LoadingPage::Clear();
    LeaveEverything();
    if (InterfaceSystem* system = InterfaceSystem::instan()) system->OnReset();
    SceneLoading(true);
}
void GameUtility::LogoutExit() {
    // The logout comes first, since RestartGame already asks for the user to be reloaded.
    Parts().account.Logout();
    RestartGame();
}
void GameUtility::QuitGame() { engine::Quit(); }

void GameUtility::SceneLoading(bool isReloadUser) {
    // The flag has to be set before the scene is loaded, so that the start-up that follows can
    // find it.
    Parts().screens.SetReloadUser(isReloadUser);
    engine::LoadScene(std::size_t(0));
}
void GameUtility::UpdateLanguage() { GameDataTableManager::InitGameDataTable(); }

// ---- the network

bool GameUtility::IsConnectedInternet() {
    // This is what the device reports and sends no request, so a network without a way out also
    // counts as connected. IsCanPingToUrls does the real test.
    const bool isConnected = engine::GetDevice().network() != engine::NetworkKind::none;
    engine::LogInfo(std::string("IsConnectedInternet = ") + (isConnected ? "True" : "False"));
    return isConnected;
}

// Calls back with true only if no address failed. A failure does not end the list: if the second
// of three fails, the third is still tried, and then the answer is false. Without a network it
// answers false at once. The job list is shared, so a new call clears the jobs of an earlier one.
void GameUtility::IsCanPingToUrls(const std::vector<std::string>& urls, std::function<void(bool)> callback) {
    if (!IsConnectedInternet()) return callback(false);
    const auto isReached = std::make_shared<bool>(true);
    ping_jobManager.Clear();
    for (const std::string& url : urls)
        ping_jobManager.AddJob("ping " + url, [url, isReached](Done done) {
            Service::IEnume::WWW(url, [url, isReached, done](const engine::WebAnswer& answer) {
                if (answer.IsOk()) engine::LogInfo("Can ping to [" + url + " ]");
                else engine::LogError("Cannot ping to [" + url + " ]" + answer.error), *isReached = false;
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
    if (!engine::GetDevice().language().starts_with("zh")) return callback(true);  // the sites in question are open elsewhere
    const auto isAnswered = std::make_shared<bool>(false);
    const auto answer = [isAnswered, callback = std::move(callback)](bool isReached) {
        // The pings and the timer below both end here, and the exchange lets only the first of
        // them through. If the pings succeed after 12 seconds, the caller gets true; if they end
        // after 40, he has had false since second 30 and the late result is dropped.
        if (!std::exchange(*isAnswered, true)) callback(isReached);
    };
    IsCanPingToUrls(regionTestSites, answer);
    Service::Timmer::Wait(30, [isAnswered, answer] {
        // Tested here as well as in answer, because otherwise the timeout error would show up
        // after a result that came in time.
        if (*isAnswered) return;
        Game::Error(Game::ErrorType::Timeout, "detect region");
        answer(false);
    });
}

// Shows the picture of a web address in the image. If there is none, the default icon of the
// property is shown, or no texture without a property. Complete is called only for a picture that
// arrived, but Callback in both cases.
void GameUtility::LoadImage::SetImageUITextture(std::string_view url, engine::Image* image, std::shared_ptr<Property> property) {
    // The download may outlast the image, so a reference is kept and tested again when the picture
    // arrives.
    const engine::Ref<engine::Image> target = image;
    const auto show = [target, property](engine::Texture* picture) {
        if (target) target->texture = picture ? picture : property ? property->DefaultIcon.Get() : nullptr;
        if (!property) return;
        if (picture) property->Complete();
        if (property->Callback) property->Callback();
    };
    // Anything but a web address goes straight to the fallback, before the loading node is
    // switched on.
    if (!IsWebAddress(url)) return show(nullptr);
    const engine::Ref<engine::Node> loading = property ? property->Loading : nullptr;
    if (loading) loading->SetActive(true);
    HttpDownload::DownloadImage(std::string(url), [show, loading](engine::Texture* picture) {
        if (loading) loading->SetActive(false);
        show(picture);
    });
}

std::string GameUtility::NetworkInfo::GetIPV4() { return engine::GetDevice().ownAddress(); }
