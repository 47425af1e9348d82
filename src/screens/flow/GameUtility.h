// Connects the screens outside a match: from the title into the menu, from the lobby into the arena, and every way back or out.
//
//     GameUtility::GotoMainMenu("login-done");
//     GameUtility::HardRefresh();                 // everything is loaded anew, the player stays signed in
//
// What it needs from the screens above it is in FlowParts.h.
#pragma once
#include <string_view>

#include "engine/draw/Texture.h"
#include "foundation/jobs/JobManager.h"
#include "foundation/time/Time.h"
#include "screens/flow/FlowParts.h"

namespace engine {
class Image;
}
namespace PlayingCompact {
struct PreparingData;
}

class GameUtility {
public:
    using Done = std::function<void()>;

    // The way in.
    static void StartInitialize(Done finish);           // the choice of language, once
    static void GotoMainMenu(std::string_view comeon);  // the text names the caller, for the log
    static void StartMainMenuBeforeFlow(Done finish);
    static void OpenMenu();  // behind the curtain
    static void StartMainMenuAfterFlow(Done finish);
    static void StartNewDay(Done);  // for a player who is in the menu when the day changes; calls back at once on the same day
    static void ConnectToGame(Done), FirstTimeReward(Done), DailyReset(Done), UpdateMail(Done), SeasonReward(Done), DailyLogin(Done);

    // The arena and its rooms.
    static void StartArena(std::shared_ptr<PlayingCompact::PreparingData>);
    static void HostSetupSeatAllPlayer();  // seats are dealt at random, players first
    static void ExitRoom(bool isreload);
    // Reports a time-out unless it is called again in time, with isActive off. It ends with the node.
    static void SetTimeOut(engine::Node* root, std::string_view header, bool isActive, float timeout = 0, Done ontimeout = {});

    // The ways out.
    static void SolfRefresh(), HardRefresh(), RestartGame(), LogoutExit(), QuitGame();
    static void SceneLoading(bool isReloadUser);  // the first scene, from the beginning
    static void UpdateLanguage();                 // loads the texts again

    // The network.
    static bool IsConnectedInternet();
    static void IsCanPingToUrls(const std::vector<std::string>& urls, std::function<void(bool)>);
    static void CancelPing() { ping_jobManager.Clear(); }
    static void DetectbyPing(std::function<void(bool)>);
    static inline std::vector<std::string> regionTestSites;  // of the deployment

    struct LoadImage {
        struct Property {
            Property(engine::Texture* icon, engine::Node* loading, Done callback)
                : DefaultIcon(icon), Loading(loading), Callback(std::move(callback)) {}
            engine::Ref<engine::Texture> DefaultIcon;
            engine::Ref<engine::Node> Loading;
            Done Callback;
            bool isComplete = false;
            bool isPlayers = false;  // the address comes from a player
            void Complete() { isComplete = true; }
        };
        // Shows a picture from the web; the default one until it arrives, and if it can't be loaded. Of several requests for a widget
        // only the last one counts: the others never call back.
        static void SetImageUITextture(std::string_view url, engine::Image*, std::shared_ptr<Property> = {});
    };
    struct NetworkInfo {
        static std::string GetIPV4();  // empty when the device has none
    };
    struct Time {
        static void InitTime(const Service::DateTime& now) { Service::Time::TimeServer::master.Init(now); }
        static Service::DateTime GetTimeNow() { return Service::Time::TimeServer::master.Time(); }
        static std::int64_t GetUnixTimeNow() { return Service::Time::TimeServer::master.UnixTime(); }
    };

    static inline bool isFirsttimeLogin = false;  // the account of the signed-in player was created in this run

private:
    static void CloseMatch();
    static void LeaveEverything();
    static inline SequenceJobManager ping_jobManager;
    static inline Service::Timmer::Timer m_timeout;
    static inline std::string m_timeoutheader;
};
