// The library by which players of phones in China sign in. They can always open its window, also to switch accounts or sign out.
#pragma once
#include <memory>
#include <string>

struct QuickSdk {
    struct User {
        std::string uid, username, token;
    };
    struct Role {  // the player in the game; all values are text
        std::string gameRoleID, gameRoleLevel, gameRoleName, serverID, serverName, roleCreateTime, vipLevel;
    };
    enum class Function { realNameRegistration = 105, pausedGame = 107 };

    // All of these come on the main thread.
    struct Listener {
        virtual ~Listener() = default;
        virtual void onInitSuccess() = 0;
        virtual void onInitFailed(const std::string& msg) = 0;
        virtual void onLoginSuccess(const User&) = 0;
        virtual void onLoginFailed(const std::string& msg) = 0;
        virtual void onSwitchAccountSuccess(const User&) = 0;
        virtual void onLogoutSuccess() = 0;  // also after the game's own Logout()
    };

    virtual ~QuickSdk() = default;
    virtual void Init(Listener&) = 0;  // the listener lives as long as the program
    virtual void Login() = 0;          // answers at once if somebody is already signed in
    virtual void Logout() = 0;
    virtual void EnterGame(const Role&, bool isNew) = 0;
    virtual void Call(Function) = 0;

    static inline std::unique_ptr<QuickSdk> library;
};
