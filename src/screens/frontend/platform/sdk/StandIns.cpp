/*
 * Plays the three sign-in libraries with windows in which one of three fixed people is picked.
 * Each class remembers the choice in signedIn, where empty means nobody, and answers a repeated
 * login from it without asking. The social and PC classes answer through the callback they are
 * given, while the phone class reports to its Listener, which is also how a switch or logout from
 * its own window reaches the game.
 */
#include "screens/frontend/platform/sdk/StandIns.h"

#include <algorithm>

#include "engine/Log.h"
#include "screens/frontend/platform/sdk/QuickSdk.h"
#include "screens/frontend/platform/sdk/RailService.h"
#include "screens/frontend/platform/sdk/SocialSdk.h"
#include "screens/frontend/platform/sdk/StandInPage.h"

namespace {

using Names = std::vector<std::string>;
// The position decides the ID: Mei is 1001, Tom 1002, Suda 1003. New names belong at the end,
// since inserting one earlier would move the people after it to different accounts.
const Names people{"Mei", "Tom", "Suda"};
constexpr const char *fail = "Fail", *cancel = "Cancel", *signOut = "Sign out";

// Callers put cancel last, because StandInPage takes the last answer as the one that calls off.
Names With(std::initializer_list<const char*> more) {
    Names all = people;
    all.insert(all.end(), more.begin(), more.end());
    return all;
}
bool IsPerson(const std::string& name) { return std::ranges::find(people, name) != people.end(); }

// Each person always has the same number and token; otherwise every login would create another account.
std::string IdOf(const std::string& name) { return std::to_string(1001 + (std::ranges::find(people, name) - people.begin())); }

class SocialStandIn : public SocialSdk {
public:
    void Init(std::function<void()> done, std::function<void(bool)> hideGame) override {
        hide = std::move(hideGame);
        done();
    }
    void Login(const std::vector<std::string>&, std::function<void(std::optional<FacebookModel::UserInfo>)> done) override {
        if (!signedIn.empty()) return done(UserOf(signedIn));
        // The game is reported hidden only when the player has to be asked, and shown again before
        // the answer is handled, so cancelling resumes it too. Init must have run, as hide is
        // empty until then.
        hide(false);
        StandInPage::Ask("Social network: who signs in?", With({fail, cancel}), [this, done](const std::string& answer) {
            hide(true);
            if (!IsPerson(answer)) return done({});
            signedIn = answer;
            done(UserOf(answer));
        });
    }
    void GetProfile(const std::string& id, std::function<void(std::optional<FacebookModel::FriendData>, std::string)> done) override {
        for (const std::string& name : people)
            if (IdOf(name) == id) return done(FriendOf(name), {});
        done({}, "Nobody has this id.");
    }
    void GetGameFriends(std::function<void(std::vector<FacebookModel::FriendData>)> done) override {
        std::vector<FacebookModel::FriendData> others;
        // With Tom signed in this gives Mei and Suda; with nobody signed in, all three.
        for (const std::string& name : people)
            if (name != signedIn) others.push_back(FriendOf(name));
        done(std::move(others));
    }
    void Logout() override { signedIn.clear(); }

private:
    static FacebookModel::UserInfo UserOf(const std::string& name) {
        return {.Name = name, .UserID = IdOf(name), .AccessToken = "stand-in-token-of-" + name};
    }
    static FacebookModel::FriendData FriendOf(const std::string& name) { return {.id = IdOf(name), .name = name, .defaultName = name}; }

    std::function<void(bool)> hide;
    std::string signedIn;
};

// Here signedIn holds the ID, not the name as in the other two classes, and nothing clears it
// again.
class RailStandIn : public RailService {
public:
    void SignIn(std::function<void(const std::string&)> done) override {
        if (!signedIn.empty()) return done(signedIn);
        StandInPage::Ask("Platform for PCs: who has started the game?", With({fail, cancel}), [this, done](const std::string& answer) {
            if (IsPerson(answer)) signedIn = IdOf(answer);
            // After Fail or Cancel this is still empty, which tells the caller that nobody is
            // signed in.
            done(signedIn);
        });
    }

private:
    std::string signedIn;
};

class QuickStandIn : public QuickSdk {
public:
    void Init(Listener& l) override {
        listener = &l;
        l.onInitSuccess();
    }
    void Login() override {
        if (!signedIn.empty()) return Enter(signedIn);
        StandInPage::Ask("Phones in China: who signs in?", With({fail, cancel}), [this](const std::string& answer) {
            IsPerson(answer) ? Enter(answer) : listener->onLoginFailed(answer == fail ? "The stand-in has failed." : "Cancelled.");
        });
    }
    // Serves the game's request and the window's button alike; the listener has to tell them
    // apart.
    void Logout() override {
        signedIn.clear();
        if (StandInBall::Instant) StandInBall::Instant->onClose();
        listener->onLogoutSuccess();
    }
    void EnterGame(const Role& role, bool isNew) override {
        engine::LogInfo(std::string(isNew ? "a new role on " : "a role on ") + role.serverID);
    }
    void Call(Function function) override {
        if (function == Function::realNameRegistration) StandInPage::Ask("Here the player would enter their real name.", {"Done"}, {});
    }

private:
    void Enter(const std::string& name) {
        signedIn = name;
        // If the button can't be opened, the login still goes through; only the way to switch or
        // sign out from the window is gone.
        if (StandInBall* ball = StandInBall::OpenPage()) {
            ball->open = [this] { OpenWindow(); };
            engine::Keep(ball->GetNode());  // like a library's own button, it stays after a match
        }
        listener->onLoginSuccess(UserOf(name));
    }
    void OpenWindow() {
        StandInPage::Ask("Signed in: " + signedIn, With({signOut, cancel}), [this](const std::string& answer) {
            if (answer == signOut) return Logout();
            if (!IsPerson(answer)) return;
            signedIn = answer;
            // Reported even when the same person is picked again, so it's up to the listener to
            // compare the uids.
            listener->onSwitchAccountSuccess(UserOf(answer));
        });
    }
    static User UserOf(const std::string& name) { return {.uid = IdOf(name), .username = name, .token = "stand-in-token-of-" + name}; }

    Listener* listener = nullptr;
    std::string signedIn;
};

}  // namespace

// Has to run before QuickSDKService::Init, which hands over its listener only once: a library put
// in later would never get one.
void UseStandIns() {
    SocialSdk::library = std::make_unique<SocialStandIn>();
    RailService::library = std::make_unique<RailStandIn>();
    QuickSdk::library = std::make_unique<QuickStandIn>();
}
