// What the flow of the game needs from the screens above it. By default there is no menu to go to.
#pragma once
#include <functional>
#include <string>

#include "core/Above.h"
#include "foundation/settings/SettingTools.h"

struct FlowParts {
    static FlowParts& Get();
    using Done = std::function<void()>;
    using Call = core::Above<void()>;

    // Unset: there is no such screen yet.
    struct Screens {
        Call OpenMapEditor, OpenOfflineConsole, OpenLogin, OpenMainWorld, OpenMainMenu, OpenCustomerService;
        core::Above<void(SettingTools::SettingMode)> OpenSettings;
        core::Above<bool()> isHaveTutorial = [] { return false; };  // opens the first lesson when it is still to be done
        Call RunTutorial;                                              // explains what the player's level has unlocked, where that is shown
        core::Above<bool()> isIntroLesson = [] { return false; };
        core::Above<bool()> isCanAutoLogin = [] { return false; };  // the login page remembers an account
        Call Logout;  // forgets the remembered account too
        Call UpdateMail;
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
