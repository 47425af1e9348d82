// Signing in and out at the object server.
#include "player/parse/ParseService.h"

#include "engine/Log.h"
#include "engine/Scene.h"
#include "player/parse/ParseSession.h"

using namespace ParseUtility;
using Current = ParseCurrent::User;

void ParseService::Init(std::shared_ptr<online::ObjectCalls> calls) {
    // A second call changes nothing, and the calls passed to it are not used.
    if (instance) return;
    UseCalls(calls);
    engine::Node* node = engine::CreateNode("ParseService");
    engine::Keep(node);
    instance = node->Add<ParseService>();
    // The stored session is resumed before the handler below is set, which therefore hears of
    // later changes only. When the tokens are gone, that handler passes null, and Save() clears
    // the stored session.
    if (const auto session = ParseSession::Load()) calls->Resume(*session);
    calls->onSessionChanged = [] { ParseSession::Save(Calls().Tokens()); };
    calls->onLine = [](bool isOpen) { engine::LogInfo(isOpen ? "OnLiveQueryClientConnected" : "OnLiveQueryClientDisconnected"); };
    calls->onProfile = engine::Bound(instance.Get(), [](const wire::objects::Object& changed) { instance->Hear(changed); });
}

// ---- Signing in. Ids and passwords are secrets, so the log gets the kind only.

void ParseService::Login(Ended done) { Login(AccountLink::guest, masterCurrentIdentity(), std::move(done)); }

void ParseService::Login(AccountLink kind, Text identity, Ended done) {
    // Name and password are both derived from the identity, so the same identity leads to the same
    // account each time. If there is none yet, it is created.
    SignIn({kind, identity, UserNameOf(kind, identity), PasswordOf(kind, identity), true, std::move(done)});
}

void ParseService::Login(Text userName, Text password, bool isCreationAllowed, Ended done) {
    SignIn({AccountLink::username, userName, userName, password, isCreationAllowed, std::move(done)});
}

// Stops once the user object is there. The player's data and profile are not loaded here, as they
// are by Login(); FetchAndGennarate() does that.
void ParseService::SignUp(AccountLink kind, Text userName, Text password, Text email, SignedIn done) {
    ++turn;
    Current::CurrentUser = nullptr;
    const auto fetched = Meanwhile(done, [done](const ParseObject::Ref& user) {
        Current::CurrentUser = user;
        done(true, ErrorCode::None);
    });
    UtlsSignUp(kind, userName, password, email, Meanwhile(done, [done, fetched](bool isMade, ErrorCode error) {
                   isMade ? UtlsSession(fetched) : done(false, error);
               }));
}

void ParseService::SignIn(Attempt who) {
    // Has to come before the Meanwhile() calls below, which remember the current turn. If turn
    // goes from 3 to 4, answers still awaited from turn 3 end with InvalidSession and change
    // nothing.
    ++turn;
    Current::CurrentUser = nullptr;  // so that Hear() ignores news of the previous player
    engine::LogInfo("Login : " + std::string(core::NameOf(who.kind)));
    // The steps are built from last to first, since each one holds a copy of the next. They run as
    // IsVerifyLogin(), UtlsLogin(), UtlsSignUp() if the account is missing, then Enter().
    const auto signUp = Meanwhile(who.done, [this, who](bool isMade, ErrorCode) {
        isMade ? Enter(who) : Refuse(who, ErrorCode::ServerUnavailable);
    });
    const auto login = Meanwhile(who.done, [this, who, signUp](bool isIn, ErrorCode error) {
        if (isIn) return Enter(who);
        if (error != ErrorCode::AccountNotFound || !who.isCreationAllowed) return Refuse(who, error);
        const bool isTyped = who.kind == AccountLink::username;
        // For a derived account the raw identity goes in with an empty password, which tells
        // CreateNewUser() to derive both again, just as Login() did. A typed name keeps its typed
        // password.
        UtlsSignUp(who.kind, who.identity, isTyped ? who.password : std::string(), {}, signUp);
    });
    IsVerifyLogin(who.userName, Meanwhile(who.done, [who, login](bool, ErrorCode) { UtlsLogin(who.userName, who.password, login); }));
}

void ParseService::Refuse(const Attempt& who, ErrorCode error) {
    if (IsLogin()) Leave({});  // the previous player, or this one if a later step has failed
    who.done(error);
}

// An invalid session of an earlier run is dropped and is no error: the sign-in that follows proves who the player is.
void ParseService::IsVerifyLogin(Text userName, SignedIn done) {
    if (!IsLogin()) return done(true, ErrorCode::None);
    UtlsSession(Meanwhile(done, [this, userName, done](const ParseObject::Ref& user) {
        // If the user could not be fetched, the name reads as empty and differs from the wanted
        // one, so the old session is dropped in that case too.
        if (getString(user, "username") != userName) Leave({});
        done(true, ErrorCode::None);
    }));
}

void ParseService::Enter(const Attempt& who) {
    // The session tells only when it ends, so its length is subtracted: with an end at 10000 and a
    // length of 3600 seconds, the sign-in was at 6400.
    loginTime = Service::Time::UnixTimeStampToDateTime(Calls().Tokens()->expires - wire::game::sessionSeconds);
    const auto linked = Meanwhile(who.done, [this, who](bool isSaved) {
        isSaved ? who.done(ErrorCode::None) : Refuse(who, ErrorCode::TransactionFailed);
    });
    FetchAndGennarate(true, Meanwhile(who.done, [this, who, linked](const std::optional<Map>& playerData, ErrorCode error) {
                          if (!playerData) return Refuse(who, error);
                          const std::string_view key = AccountLinkToKey(who.kind);
                          // The first sign-in by an identity still has to write its digest into
                          // the profile, so that others can find the player by it. Kinds without a
                          // field skip this.
                          const bool isKnown = key.empty() || !getString(Current::Profile(), key).empty();
                          isKnown ? who.done(ErrorCode::None) : LinkedAccount(who.kind, who.identity, linked);
                      }));
}

// ---- The player's records. One is made only when the server says that there is none.

void ParseService::FetchAndGennarate(bool isInitializing, Loaded done) {
    // Runs from the user to the id of the data, then to the data with its profile; InsertTable()
    // adds what is missing, and CheckDevice() gives the final answer.
    const auto made = Meanwhile(done, [this, isInitializing, done](bool isWhole) {
        isWhole ? CheckDevice(isInitializing, done) : done({}, ErrorCode::ServerUnavailable);
    });
    const auto fetched = Meanwhile(done, [this, made, done](const std::optional<Objects>& data) {
        if (!data) return done({}, ErrorCode::ServerUnavailable);
        // Must be set before InsertTable(), which looks at the current profile to decide whether
        // one has to be made.
        if (!data->empty()) Current::SetPlayerData(data->front());
        InsertTable(data->empty(), made);
    });
    UtlsSession(Meanwhile(done, [this, fetched, made, done](const ParseObject::Ref& user) {
        if (!user) return done({}, ErrorCode::AccountNotFound);
        Current::CurrentUser = user;
        const std::string player = getString(user, "playerDataId");
        player.empty() ? InsertTable(true, made) : FindObjectID("PlayerData", player, {"profileId"}, fetched);
    }));
}

// Calls itself until both records exist. For a new player, true makes the PlayerData, then false
// makes the Profile, then false finds it and answers true. With existing data it starts at the
// second step.
void ParseService::InsertTable(bool isGenerating, Done done) {
    if (!isGenerating && Current::Profile()) return done(true);
    CreateObject(isGenerating ? "PlayerData" : "Profile", Meanwhile(done, [this, isGenerating, done](const ParseObject::Ref& made) {
                     if (!made) return done(false);
                     isGenerating ? Current::SetPlayerData(made) : Current::SetProfile(made);
                     InsertTable(false, done);
                 }));
}

// An account is used on one device at a time.
void ParseService::CheckDevice(bool isInitializing, Loaded done) {
    const std::string last = ParseCurrent::Profile::CurrentIdentity();
    // An empty identity means that no device has used the profile yet. On a mismatch this device's
    // digest is saved before the answer, which is why the next attempt gets through.
    if (!last.empty() && last != DigestOf(masterCurrentIdentity()))
        return UpdateOwnerProfile([done](bool) { done({}, ErrorCode::ChangedDevice); });
    const auto answer = [done](bool isWhole) {
        isWhole ? done(ParseToGameData(Current::PlayerData()), ErrorCode::None) : done({}, ErrorCode::ServerUnavailable);
    };
    if (!isInitializing) return answer(true);
    // Watching starts before this device saves its identity, so that save may be reported back.
    // Hear() then finds its own digest and stays signed in.
    InitLiveQuery();
    UpdateOwnerProfile(Meanwhile(done, answer));
}

// Adds only the derived name and password to the account. The profile is not touched, so nobody
// finds the player by this identity until LinkedAccount() has stored it.
void ParseService::LinkAccountAndSignup(AccountLink kind, Text identity, std::function<void(const std::optional<std::string>&)> done) {
    Calls().Link({UserNameOf(kind, identity), PasswordOf(kind, identity)}, [done = std::move(done)](const auto& linked) {
        if (!linked) ParseErrorHandler::HandleParseError(linked.failure);
        done(linked ? std::optional(linked->id) : std::nullopt);
    });
}

// ---- Leaving

void ParseService::Logout(Done done) {
    ++turn;
    IsLogin() ? Leave(std::move(done)) : done ? done(true) : void();
}

// Leaves turn alone, because a running sign-in calls this to drop an old session and would
// otherwise cancel itself. The user is cleared at once, whatever the server answers later. An
// empty done is allowed.
void ParseService::Leave(Done done) {
    Current::CurrentUser = nullptr;
    Calls().SignOut([done = std::move(done)](const auto& answer) {
        if (done) done(bool(answer));
    });
}

// ---- Changes of the profile

void ParseService::InitLiveQuery() {
    heardAt = ParseCurrent::Profile::UpdateAt();
    Calls().Watch(Current::Profile()->server.id);
}

void ParseService::Hear(const wire::objects::Object& changed) {
    const ParseObject::Ref profile = Current::Profile();
    // News of another profile, or news no later than the last, is dropped: with heardAt at 500, a
    // change at 500 is ignored and one at 501 is taken.
    if (!profile || profile->server.id != changed.id || changed.updated <= heardAt) return;
    heardAt = changed.updated;
    profile->server = changed;
    // The listener may sign in or out itself. If it does, turn differs afterwards, and the new
    // state must not be ended by this old news.
    const int before = turn;
    if (onLiveQueryUpdate) onLiveQueryUpdate(objectToUserProfile(ParseToProfile(profile)));
    // Read from the news and not from the profile, where an unsaved local value would hide the one
    // from the server.
    const std::string device = changed.fields["currentIdentity"].Text();
    if (before == turn && !device.empty() && device != DigestOf(masterCurrentIdentity())) Logout({});
}
