// What the build's platform does for the game: other ways to sign in, friends, achievements. This class is the build without a
// platform; each platform derives a class from it.
//
//     PlatformService::Behaviour::Current().OpenLoginPage();
//
// The one object lives as long as the program.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "foundation/settings/ZarnikSetting.h"
#include "player/api/AccountInformation.h"
#include "player/api/BucketSocial.h"
#include "player/api/GameApiOperator.h"

class LoginPage;
class RegisterPage;
class SettingsMenuPage;

class PlatformService::Behaviour {
public:
    using Done = std::function<void()>;
    using Friends = std::optional<Bucket::Friend::List>;
    // The account to sign in with at the game server; none: signing in has failed, and `why` says why.
    using SignedIn = std::function<void(const std::optional<AccountInformation>&, const std::string& why)>;

    static Behaviour& Current();
    virtual ~Behaviour() = default;

    // ---- Signing in
    virtual void Init(const Done& done);  // calls back once the platform is ready
    virtual void OnVerify(const std::function<void(bool isVerified, std::string key)>&);
    virtual void Login(const AccountInformation& remembered, const SignedIn&);
    virtual void LoginDone(const User::UserData&) {}
    virtual void Logout() {}
    virtual void LoginFailed(std::string_view error, const Done& done);
    virtual bool IsLoginPage() const { return true; }      // players sign in there, not through the platform alone
    virtual bool IsShowAutoLogin() const { return true; }  // shows who is being signed in
    LoginPage* OpenLoginPage();
    virtual void LoginPageHandle(LoginPage&) const {}  // shows what only this platform has
    virtual void SettingsMenuPageHandle(SettingsMenuPage&) const {}
    // Functions that only some platforms have, by name: "accountvalidation", where players give their real name. None: not available.
    virtual std::function<void()> OnExecuteFunction(std::string_view name) const { return {}; }
    virtual RegisterPage* OpenRegisterPage();

    // ---- While the game runs
    virtual std::string AvatarProfileUrl() const { return {}; }  // address of the picture of the player's account there; empty: it has none
    virtual void OnGameActivity(GameApiOperator::Activity) {}
    virtual void GetFriends(FriendPlatform, const std::function<void(Friends)>&);
    virtual bool HasFriends(FriendPlatform) const;  // whether the platform knows such friends
    virtual bool IsOnline(const User::Inspector::UserFriend&) const { return false; }
    virtual void CompletedAchievement(const std::string&) {}
};

// Lets the game ask the platform.
void StartPlatform();
