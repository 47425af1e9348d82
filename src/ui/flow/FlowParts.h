// What the flow of the game asks of the screens above it, and of rooms that were not there when it was written. As it stands
// nobody is signed in, no room is joined, and there is no menu to go to.
//
// Of these, only `screens` has to stay. The player's record, the relay and matches lie below: what is needed of them is
// included and called, and its line here goes.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/Above.h"
#include "foundation/time/DateTime.h"

namespace PlayingCompact {
struct PreparingData;  // the ticket of one match attempt; the flow only hands it on
}

struct FlowParts {
    static FlowParts& Get();
    using Done = std::function<void()>;
    using Call = core::Above<void()>;

    struct Account {
        core::Above<bool()> isLogined = [] { return false; };
        core::Above<bool()> isCanAutoLogin = [] { return false; };
        core::Above<void(std::function<void(bool isVerified, std::string key)>)> OnVerify = [](auto answer) { answer(false, "error_verifyfail"); };
        core::Above<void(Done)> GetOwnerUserData = [](const Done& done) { done(); };  // reads the record anew
        core::Above<void(bool isForce, std::function<void(bool)>)> Save = [](bool, auto done) { if (done) done(false); };
        Call Logout, ClearAllJobManager;
        Call reportLogout;  // to the statistics; the account stays remembered
        core::Above<void(bool isPaused)> OnPause = [](bool) {};  // told to the platform that the build is made for
    } account;

    struct Record {
        core::Above<bool()> IsFirstTime = [] { return false; };
        core::Above<bool()> isCreatedAtUnknown = [] { return false; };
        Call UpdateCreateAt, SetFirstCharacterAsDefault;
        core::Above<Service::DateTime()> TimeReset;  // of the day; unset while there is no record
        core::Above<void(const Service::DateTime& now)> NewDayLogin = [](const auto&) {};
        Call ClearStamina, ResetMissions, ResetPurchases;
        core::Above<std::string()> DisplayName = [] { return std::string(); };
    } record;

    struct Relay {
        core::Above<bool()> inRoom = [] { return false; };
        Call ForgetPlayerHandlers, Clean, CloseAndPlay;
        core::Above<void(Done success, Done failure)> Connect = [](Done, Done) {};
        core::Above<void(Done onLeft)> ExitLobby = [](const Done& onLeft) { if (onLeft) onLeft(); };
    } relay;

    struct Match {
        Call ExitGame;  // calls what waits for the end of a match
        Call ForgetPlayers, ClearOfflineRoom, RemoveBroadcasts;
        core::Above<void(std::shared_ptr<PlayingCompact::PreparingData>)> OpenArena = [](auto) {};
        // Seats: how many there are, and for each human player and then each bot what gives him his.
        using GiveSeat = std::function<void(std::int32_t seat)>;
        core::Above<std::int32_t()> SeatCount = [] { return 0; };
        core::Above<std::vector<GiveSeat>()> Players = [] { return std::vector<GiveSeat>(); }, Bots = [] { return std::vector<GiveSeat>(); };
        core::Above<void(std::int32_t)> StorePlayerCount = [](std::int32_t) {};
    } match;

    // Unset: there is no such screen yet.
    struct Screens {
        Call OpenMapEditor, OpenOfflineConsole, OpenLogin, OpenMainWorld, OpenMainMenu, OpenSettings, OpenCustomerService;
        core::Above<bool()> isHaveTutorial = [] { return false; };  // opens the first lesson when it is still to be done
        core::Above<bool()> isIntroLesson = [] { return false; };
        Call UpdateMail, ClearTurnEvents;
        core::Above<void(Done)> AskName = [](const Done& done) { done(); };          // for a player without one
        core::Above<void(Done)> ShowSeasonReward = [](const Done& done) { done(); };  // when some are left to take
        core::Above<void(Done)> ShowDailyLogin = [](const Done& done) { done(); };    // at the first login of a day
        // Filled in by the title and start-up screens.
        Call OpenWelcome, CloseWelcome;
        core::Above<void(bool isWelcome)> OnWelcome = [](bool) {};
        core::Above<void(bool isReloadUser)> SetReloadUser = [](bool) {};
        core::Above<float()> LogoWait = [] { return 0.f; };
        core::Above<void(const std::string& key)> OpenWarning = [](const std::string&) {};
    } screens;
};
