// What the platform that this build is made for does for the game: other ways to sign in, its friends, its achievements. This is
// the build without any platform; one with a platform derives from it and does what that offers.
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
    // By what he signs in at the game server; none: he isn't in, and this is why.
    using SignedIn = std::function<void(const std::optional<AccountInformation>&, const std::string& why)>;

    static Behaviour& Current();
    virtual ~Behaviour() = default;

    // ---- Signing in
    virtual void Init(const Done& done);  // answers once it can be asked
    virtual void OnVerify(const std::function<void(bool isVerified, std::string key)>&);
    virtual void Login(const AccountInformation& remembered, const SignedIn&);
    virtual void LoginDone(const User::UserData&) {}
    virtual void Logout() {}
    virtual void LoginFailed(std::string_view error, const Done& done);
    virtual bool IsLoginPage() const { return true; }      // signs in there, not by the platform alone
    virtual bool IsShowAutoLogin() const { return true; }  // tells who is being signed in
    LoginPage* OpenLoginPage();
    virtual void LoginPageHandle(LoginPage&) const {}  // shows what only this platform has
    virtual void SettingsMenuPageHandle(SettingsMenuPage&) const {}
    // What only some platforms have, by name: "accountvalidation", where he tells his real name. None: it has no such thing.
    virtual std::function<void()> OnExecuteFunction(std::string_view name) const { return {}; }
    virtual RegisterPage* OpenRegisterPage();

    // ---- While he plays
    virtual std::string AvatarProfileUrl() const { return {}; }  // where the picture of his account there is; none: it has none
    virtual void OnGameActivity(GameApiOperator::Activity) {}
    virtual void GetFriends(FriendPlatform, const std::function<void(Friends)>&);
    virtual bool HasFriends(FriendPlatform) const;  // can tell those
    virtual bool IsOnline(const User::Inspector::UserFriend&) const { return false; }
    virtual void CompletedAchievement(const std::string&) {}
};

// Lets the game ask the platform.
void StartPlatform();
