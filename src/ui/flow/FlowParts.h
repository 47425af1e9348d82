// What the flow of the game asks of the rooms that stand above it: the player's record, the relay, matches and screens.
// src/app fills in those that exist. As it stands nobody is signed in, no room is joined, and there is no menu to go to.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "foundation/time/DateTime.h"

namespace PlayingCompact {
struct PreparingData;  // the ticket of one match attempt; the flow only hands it on
}

struct FlowParts {
    static FlowParts& Get();
    using Done = std::function<void()>;

    struct Account {
        std::function<bool()> isLogined = [] { return false; };
        std::function<bool()> isCanAutoLogin = [] { return false; };
        std::function<void(std::function<void(bool isVerified, std::string key)>)> OnVerify = [](auto answer) { answer(false, "error_verifyfail"); };
        std::function<void(Done)> GetOwnerUserData = [](const Done& done) { done(); };  // reads the record anew
        std::function<void(bool isForce, std::function<void(bool)>)> Save = [](bool, auto done) { if (done) done(false); };
        Done Logout = [] {}, ClearAllJobManager = [] {};
        Done reportLogout = [] {};                      // to the statistics; the account stays remembered
        std::function<void(bool isPaused)> OnPause = [](bool) {};  // told to the platform that the build is made for
    } account;

    struct Record {
        std::function<bool()> IsFirstTime = [] { return false; };
        std::function<bool()> isCreatedAtUnknown = [] { return false; };
        Done UpdateCreateAt = [] {}, SetFirstCharacterAsDefault = [] {};
        std::function<Service::DateTime()> TimeReset;  // of the day; unset while there is no record
        std::function<void(const Service::DateTime& now)> NewDayLogin = [](const auto&) {};
        Done ClearStamina = [] {}, ResetMissions = [] {}, ResetPurchases = [] {};
        std::function<std::string()> DisplayName = [] { return std::string(); };
    } record;

    struct Relay {
        std::function<bool()> inRoom = [] { return false; };
        Done ForgetPlayerHandlers = [] {}, Clean = [] {}, CloseAndPlay = [] {};
        std::function<void(Done success, Done failure)> Connect = [](Done, Done) {};
        std::function<void(Done onLeft)> ExitLobby = [](const Done& onLeft) { if (onLeft) onLeft(); };
    } relay;

    struct Match {
        Done ExitGame = [] {};         // calls what waits for the end of a match
        Done ForgetPlayers = [] {}, ClearOfflineRoom = [] {}, RemoveBroadcasts = [] {};
        std::function<void(std::shared_ptr<PlayingCompact::PreparingData>)> OpenArena = [](auto) {};
        // Seats: how many there are, and for each human player and then each bot what gives him his.
        using GiveSeat = std::function<void(std::int32_t seat)>;
        std::function<std::int32_t()> SeatCount = [] { return 0; };
        std::function<std::vector<GiveSeat>()> Players = [] { return std::vector<GiveSeat>(); }, Bots = [] { return std::vector<GiveSeat>(); };
        std::function<void(std::int32_t)> StorePlayerCount = [](std::int32_t) {};
    } match;

    // Unset: there is no such screen yet.
    struct Screens {
        Done OpenMapEditor, OpenOfflineConsole, OpenLogin, OpenMainWorld, OpenMainMenu, OpenSettings, OpenCustomerService;
        std::function<bool()> isHaveTutorial = [] { return false; };  // opens the first lesson when it is still to be done
        std::function<bool()> isIntroLesson = [] { return false; };
        Done UpdateMail = [] {}, ClearTurnEvents = [] {};
        std::function<void(Done)> AskName = [](const Done& done) { done(); };          // for a player without one
        std::function<void(Done)> ShowSeasonReward = [](const Done& done) { done(); };  // when some are left to take
        std::function<void(Done)> ShowDailyLogin = [](const Done& done) { done(); };    // at the first login of a day
        // Filled in by the title and start-up screens.
        Done CloseWelcome = [] {};
        std::function<void(bool isWelcome)> OnWelcome = [](bool) {};
        std::function<void(bool isReloadUser)> SetReloadUser = [](bool) {};
        std::function<float()> LogoWait = [] { return 0.f; };
        std::function<void(const std::string& key)> OpenWarning = [](const std::string&) {};
    } screens;
};
