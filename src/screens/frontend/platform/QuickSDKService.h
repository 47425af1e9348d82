// Listens to the library of phones in China and remembers who is signed in there.
#pragma once
#include <functional>
#include <optional>

#include "player/UserData.h"
#include "screens/frontend/platform/sdk/QuickSdk.h"

class QuickSDKService : public QuickSdk::Listener {
public:
    using Finish = std::function<void(bool isDone, const std::string& why)>;

    static QuickSDKService& Get();
    void Init();  // at every start of the game; the library itself starts once
    bool IsReady() const { return m_IsReady; }
    void Login(Finish);
    void Logout();
    void EnterGame(const User::UserData&);
    void Call(QuickSdk::Function);
    static QuickSdk::Role GetRoleInfoFromUserData(const User::UserData&);

    std::optional<QuickSdk::User> CurrentUserInfo;
    // Called when the player switches accounts or signs out in the library's window, without a request from the game.
    std::function<void(const QuickSdk::User&)> onSwitched;
    std::function<void()> onLeft;

    void onInitSuccess() override;
    void onInitFailed(const std::string& msg) override;
    void onLoginSuccess(const QuickSdk::User&) override;
    void onLoginFailed(const std::string& msg) override;
    void onSwitchAccountSuccess(const QuickSdk::User&) override;
    void onLogoutSuccess() override;

private:
    bool m_IsReady = false;
    bool isLeaving = false;  // the game itself has asked for the logout that comes next
    Finish callback_onLoginFinish;
};
