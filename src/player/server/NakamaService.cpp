#include "player/server/NakamaService.h"

#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "player/server/NakamaTestScript.h"


namespace {

constexpr double longestSocketWait = 30;  // seconds

NakamaService::Done Once(NakamaService::Done done) { return done ? std::move(done) : [](bool) {}; }
online::Done<online::Nothing> Tell(NakamaService::Done done) {
    return [done = Once(std::move(done))](const online::Outcome<online::Nothing>& outcome) { done(bool(outcome)); };
}

online::Done<online::Nothing> TellWhy(NakamaService::SignedIn done) {
    return [done = std::move(done)](const online::Outcome<online::Nothing>& outcome) {
        if (done) done(bool(outcome), outcome ? GameApi::ErrorCode::None : NakamaUtility::ErrorOf(outcome.failure.reason));
    };
}

}  // namespace

NakamaService* NakamaService::CreateInstance() {
    engine::Node* node = engine::CreateNode(SingletonName);
    engine::Keep(node);
    instance = node->Add<NakamaService>();
    instance->Listen();
    node->GetOrAdd<NakamaTestScript>();
    return Instance();
}

void NakamaService::UseLines(std::shared_ptr<online::ServerLines> to) {
    lines = std::move(to);
    if (instance) instance->Listen();
}

void NakamaService::Listen() {
    Account.reset();
    online::GameSocket& socket = lines->socket;
    socket.onLine = engine::Bound(this, [this](bool isOpen) {
        engine::LogInfo(isOpen ? "Socket connected." : "Socket closed.");
        if (isOpen && onLine) onLine();
    });
    socket.onNotification = engine::Bound(this, [this](const wire::game::Notification& n) { notifications.push_back(n); });
    ListenToParty();
}

void NakamaService::Step() {
    const bool isOpen = lines->socket.IsOpen();
    for (const Waiting& w : std::exchange(waiting, {}))
        if (isOpen || engine::RealTime() >= w.until) {
            if (!isOpen) engine::LogError("Error Socket.ConnectAsync...!");
            w.done();
        } else {
            waiting.push_back(w);
        }
    HandOutNotifications();
    HandOutParty();
}

void NakamaService::Quitting() { lines->socket.Close(); }

std::string NakamaService::masterCurrentIdentity() { return engine::GetDevice().id(); }

Service::DateTime NakamaService::LoginTime() const {
    return Service::Time::UnixTimeStampToDateTime(ISession.expires - wire::game::sessionSeconds);
}

// ---- Signing in. Ids and tokens are secrets, so the log gets the kind only.

void NakamaService::Login(AccountLink kind, const std::string& id, const std::string& password, SignedIn done) {
    engine::LogInfo("Login : " + std::string(core::NameOf(kind)));
    SignIn({.kind = kind, .id = id, .password = password}, std::move(done));
}

void NakamaService::Register(const std::string& userName, const std::string& email, const std::string& code, const std::string& password,
                             SignedIn done) {
    engine::LogInfo("Register.");
    SignIn({.kind = AccountLink::username, .id = email, .password = password, .create = true, .userName = userName, .code = code},
           std::move(done));
}

void NakamaService::SignIn(const wire::game::SignIn& who, SignedIn done) {
    const auto answer = [this, mine = ++turn, done = std::move(done)](bool isIn, ErrorCode error) {
        mine == turn ? done(isIn, error) : done(false, ErrorCode::InvalidSession);
    };
    Calls().SignIn(who, engine::Bound(this, [this, mine = turn, answer](const online::Outcome<online::Session>& signedIn) {
        if (signedIn && mine == turn) return SetUp(*signedIn.value, answer);
        engine::LogInfo("Login failed : " + signedIn.failure.text);
        answer(false, NakamaUtility::ErrorOf(signedIn.failure.reason));
    }));
}

void NakamaService::SetUp(const online::Session& session, SignedIn done) {
    ISession = session;
    if (UserID() != session.userId) Account.reset();  // from now on, saves would go to the new account
    Calls().Account(engine::Bound(this, [this, mine = turn, done = std::move(done)](const online::Outcome<wire::game::Account>& account) {
        if (mine != turn) return done(false, ErrorCode::InvalidSession);
        if (!account) {
            engine::LogInfo("Login failed : " + account.failure.text);
            Calls().SignOut({});
            return done(false, NakamaUtility::ErrorOf(account.failure.reason));
        }
        Account = *account.value;
        lines->socket.Open(true);
        waiting.push_back({[done] { done(true, ErrorCode::None); }, engine::RealTime() + longestSocketWait});
    }));
}

// ---- The account

void NakamaService::LinkAccount(AccountLink kind, const std::string& id, const std::string& password, Done done) {
    Calls().Link({.kind = kind, .id = id, .password = password, .code = {}}, Tell(std::move(done)));
}

void NakamaService::ChangePassword(const std::string& newPassword, SignedIn done) {
    if (!Account) return done(false, ErrorCode::InvalidSession);
    UpdateAccountInfo(Account->email, {}, newPassword, std::move(done));
}

void NakamaService::UpdateAccountInfo(const std::string& email, const std::string& code, const std::string& newPassword, SignedIn done) {
    Calls().Link({.kind = AccountLink::username, .id = email, .password = newPassword, .code = code},
                 TellWhy(engine::Bound(this, [this, email, mine = turn, done = std::move(done)](bool isChanged, ErrorCode error) {
                     if (isChanged && Account && mine == turn) Account->email = email;  // ChangePassword() sends it along
                     if (done) done(isChanged, error);
                 })));
}

void NakamaService::MailCode(const wire::game::MailCode& wanted, SignedIn done) { Calls().MailCode(wanted, TellWhy(std::move(done))); }
void NakamaService::CheckCode(const wire::game::CheckCode& wanted, SignedIn done) { Calls().CheckCode(wanted, TellWhy(std::move(done))); }
void NakamaService::ResetPassword(const wire::game::ResetPassword& wanted, SignedIn done) {
    Calls().ResetPassword(wanted, TellWhy(std::move(done)));
}

void NakamaService::UpdateAccount(std::optional<std::string> username, std::optional<std::string> displayName,
                                  std::optional<std::string> avatarUrl, Done done) {
    Change({std::move(username), std::move(displayName), std::move(avatarUrl)},
           [done = Once(std::move(done))](const wire::game::Failure* failure) { done(!failure); });
}

void NakamaService::ChangeDisplayName(const std::string& name, SignedIn done) {
    Change({.displayName = name}, [done = std::move(done)](const wire::game::Failure* failure) {
        done(!failure, failure && failure->reason == wire::game::Reason::taken ? ErrorCode::NameNotAvailable : ErrorCode::None);
    });
}

void NakamaService::Change(const wire::game::UpdateAccount& change, std::function<void(const wire::game::Failure*)> done) {
    Calls().UpdateAccount(change, engine::Bound(this, [this, done = std::move(done)](const online::Outcome<online::Nothing>& changed) {
        if (!changed) return done(&changed.failure);
        Calls().Account(engine::Bound(this, [this, done](const online::Outcome<wire::game::Account>& account) {
            if (account && Account) Account = *account.value;
            done(account ? nullptr : &account.failure);
        }));
    }));
}

// Signs out on this machine, whether the server hears of it or not.
void NakamaService::Logout(Done done) {
    ++turn;
    OnLeaveParty();
    ClearMatching();
    Calls().SignOut(Tell(std::move(done)));
    lines->socket.Close();
    Account.reset();
}
