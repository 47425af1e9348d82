// A second, complete back end for a player's account, on the object server instead of the game server. The game doesn't use it;
// tools/record shows it:
//
//     ParseService::Init(std::make_shared<online::ObjectCalls>(address));     // whose Receive() and Flush() the frame calls
//     ParseService::instance->Login([](ErrorCode error) { if (error == ErrorCode::ChangedDevice) AskWhetherToGoOnHere(); });
//
// An account is used on one device at a time. The first sign-in on another fails with ChangedDevice, the second gets in; the earlier
// device is told by onLiveQueryUpdate and signed out. Every call answers once, on the main thread.
#pragma once
#include "engine/Behaviour.h"
#include "foundation/time/Time.h"
#include "player/parse/ParseCurrent.h"
#include "player/parse/ParseUtility.h"

class ParseService : public engine::Behaviour {
public:
    using AccountLink = ParseUtility::AccountLink;
    using FindType = ParseUtility::FindType;
    using ErrorCode = GameApi::ErrorCode;
    using Text = const std::string&;
    using Ended = std::function<void(ErrorCode)>;
    using Done = std::function<void(bool success)>;
    using Map = core::Json;  // of an object's values
    using Maps = std::vector<Map>;
    using Loaded = std::function<void(const std::optional<Map>& playerData, ErrorCode)>;

    static inline engine::Ref<ParseService> instance;
    static void Init(std::shared_ptr<online::ObjectCalls>);  // once

    // ---- The account

    void Login(Ended);  // by this device
    void Login(AccountLink, Text identity, Ended);
    void Login(Text userName, Text password, bool isCreationAllowed, Ended);
    void SignUp(AccountLink, Text userName, Text password, Text email, ParseUtility::SignedIn);
    void IsVerifyLogin(Text userName, ParseUtility::SignedIn);
    void FetchAndGennarate(bool isInitializing, Loaded);
    // Lets the player also sign in by another identity, new to the server; none: it failed, and nothing has changed.
    void LinkAccountAndSignup(AccountLink, Text identity, std::function<void(const std::optional<std::string>& userId)>);
    void Logout(Done);  // signs out locally in any case
    Service::DateTime LoginTime() const { return loginTime; }  // by the server's clock

    // The player's profile was changed, here or elsewhere. The invitation is not in it: see ParseCurrent::Profile::Invite().
    std::function<void(const User::Model::Profile&)> onLiveQueryUpdate;

    // ---- The saved game. Each upload has a new token, even one that failed: it may have arrived all the same.

    void SyncOwnerGameData(const User::Model::GameData&, std::function<void(bool success, Text token)>);
    void SaveCurrentGameData(Done);
    void GetOtherPlayerData(Text playerId, std::function<void(const Map&)>);

    // ---- Friends and mails

    void AddFrirnd(Text playerId, Done);
    void GetMyFrirnds(std::function<void(const Maps&)>);
    void AddMail(Text mailId, const core::Json& content, Done);
    void GetMailsBox(bool isReloading, std::function<void(const Maps&)>);
    void RemoveMailsBox(const std::vector<std::string>& mailIds, Done);

    // ---- Profiles

    void UpdateOwnerProfile(Done);  // names this device as the one in use
    void ChangeDisplayName(Text name, Done);  // in capitals; fails if any player has it, this one included
    void ChangeImageUrl(Text address, Done);
    void LinkedAccount(AccountLink, Text identity, Done);  // an identity used to sign in: others then find the player by it
    void UpdateProfile(const core::Dict<std::int32_t>& numbers, Done);
    void UpdateValueProfile(Text playerId, Text key, const core::Json& value, Done);
    void AddValueProfile(Text playerId, Text key, std::int32_t amount, Done);
    void InviteToProfile(Text playerId, Text content, Done);  // JSON
    void FindProfileByUserID(const std::vector<std::string>& ids, FindType, std::function<void(const Maps&)>);
    void FindProfileByDisplayName(Text beginning, std::function<void(const Maps&)>);
    void IEFindProfileByFixedDisplayName(Text name, std::function<void(const Maps&)>);
    void GetLeaderBoard(Text key, std::int32_t limit, std::function<void(const ParseUtility::Rows&)>);

    FIELDS_AFTER(engine::Behaviour);

private:
    struct Attempt {
        AccountLink kind{};
        std::string identity, userName, password;
        bool isCreationAllowed = true;
        Ended done;
    };
    void SignIn(Attempt);
    void Enter(const Attempt&);
    void Refuse(const Attempt&, ErrorCode);
    void InsertTable(bool isGenerating, Done);
    void CheckDevice(bool isInitializing, Loaded);
    void InitLiveQuery();
    void Hear(const wire::objects::Object& profile);
    void Leave(Done);
    void WithProfileOf(Text playerId, Done, std::function<void(const ParseObject::Ref&)>);
    // Continues only if nobody has signed in or out since; else the caller is told that the answer came too late.
    template <class Waiting, class Go> auto Meanwhile(Waiting waiting, Go go) {
        return engine::Bound(this, [this, mine = turn, waiting = std::move(waiting), go = std::move(go)](const auto&... answer) {
            mine == turn ? go(answer...) : TellLate(waiting);
        });
    }
    static void TellLate(const Done& done) { done(false); }
    static void TellLate(const Ended& done) { done(ErrorCode::InvalidSession); }
    static void TellLate(const ParseUtility::SignedIn& done) { done(false, ErrorCode::InvalidSession); }
    static void TellLate(const Loaded& done) { done({}, ErrorCode::InvalidSession); }

    int turn = 0;              // changes whenever somebody signs in or out
    std::int64_t heardAt = 0;  // when the profile last changed, as far as reported
    Service::DateTime loginTime;
};
