// The library by which players of phones in China sign in. Its window is open to them at any moment: there they can also take
// another account or leave.
#pragma once
#include <memory>
#include <string>

struct QuickSdk {
    struct User {
        std::string uid, username, token;
    };
    struct Role {  // who he is in the game; all of it as text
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
    virtual void Login() = 0;          // whoever is signed in already comes back at once
    virtual void Logout() = 0;
    virtual void EnterGame(const Role&, bool isNew) = 0;
    virtual void Call(Function) = 0;

    static inline std::unique_ptr<QuickSdk> library;
};
