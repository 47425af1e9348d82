// The player's connection to the game server: account, saved record, friends, boards, parties.
//
//     NakamaService::CreateInstance()->Login(AccountLink::guest, deviceId, "", [](bool success, ErrorCode) { ... });
//
// Every call answers once, on the main thread. What comes over the realtime socket is kept here and handed out in the next frame.
// NakamaStorage.cpp, NakamaParty.cpp and their like hold one group of calls each.
#pragma once
#include <optional>

#include "engine/Behaviour.h"
#include "foundation/time/Time.h"
#include "online/ServerLines.h"
#include "player/api/ApiResult.h"
#include "player/server/NakamaUtility.h"

class NakamaService : public engine::Behaviour {
public:
    using AccountLink = online::AccountLink;
    using ErrorCode = GameApi::ErrorCode;
    using Presence = wire::game::Presence;
    using Done = std::function<void(bool success)>;
    template <class T> using Answer = std::function<void(const T&)>;
    template <class T> using Found = std::function<void(std::optional<T>)>;  // none: the call failed

    static constexpr const char* SingletonName = "NakamaService";

    // Set the connections to the server first. After a change of server, the player has to sign in again.
    static void UseLines(std::shared_ptr<online::ServerLines>);
    static NakamaService* CreateInstance();
    static NakamaService* Instance() { return instance.Get(); }
    void Step() override;
    void Quitting() override;

    // ---- The account

    using SignedIn = std::function<void(bool success, ErrorCode)>;
    // InvalidSession: somebody has signed in or out before the answer came.
    void Login(AccountLink, const std::string& id, const std::string& password, SignedIn);
    void Register(const std::string& userName, const std::string& email, const std::string& code, const std::string& password, SignedIn);
    void LinkAccount(AccountLink, const std::string& id, const std::string& password, Done);
    void ChangePassword(const std::string& newPassword, SignedIn);
    void UpdateAccountInfo(const std::string& email, const std::string& code, const std::string& newPassword, SignedIn);
    // Codes that the server mails; nobody has to be signed in.
    void MailCode(const wire::game::MailCode&, SignedIn);
    void CheckCode(const wire::game::CheckCode&, SignedIn);
    void ResetPassword(const wire::game::ResetPassword&, SignedIn);
    void UpdateAccount(std::optional<std::string> username, std::optional<std::string> displayName, std::optional<std::string> avatarUrl,
                       Done);
    void ChangeDisplayName(const std::string&, SignedIn);  // NameNotAvailable: another player has it
    void Logout(Done);  // signs out locally in any case

    bool IsLogined() const { return Account.has_value(); }
    bool IsSocketOpen() const { return lines->socket.IsOpen(); }  // if not, parties can't be created or joined
    bool HasSessionEnded() const { return lines->game.HasEnded(); }
    // Changes whenever somebody signs in or out: earlier answers are then no longer about this player.
    int Turn() const { return turn; }
    std::string UserID() const { return Account ? Account->user.id : std::string(); }
    std::string Username() const { return Account ? Account->user.userName : std::string(); }
    Service::DateTime LoginTime() const;  // by the server's clock
    static std::string masterCurrentIdentity();

    // ---- The saved record: PackSave() makes what is uploaded. An empty id means the signed-in player.

    std::string GenarateUploadToken() const;  // names device and account
    void OnSaveSync(const NakamaUtility::Objects& save, SignedIn);  // all or nothing; ChangedDevice: another one has saved since
    void OnReadObjects(const std::string& userID, Found<NakamaUtility::Objects>);
    void OnReadObject(std::string_view key, const std::string& userID, Found<std::string> json);
    void OnReadOwnerUserData(std::function<void(std::optional<NakamaUtility::Saved>, ErrorCode)>);
    void OnGetOtherUserProperty(const std::string& userID, Found<User::UserProperty>);

    // ---- Procedures, boards, notifications

    void OnCallRPC(const std::string& api, const std::string& json, Found<std::string>);
    void SendNotification(const std::string& touserID, std::int32_t code, const std::string& subject,
                          const std::string& content);  // an object as JSON
    void UpdateAccountMetadata(const User::Model::Profile&, Done);
    void TakeFromAccount(User::Model::Profile& own) const {  // what the account says
        if (Account) NakamaUtility::TakeFromAccount(own, *Account);
    }
    // Repeated with the same requestId it counts once, even after a restart.
    void CliamMailBox(const std::vector<std::string>& instanceIDs, const std::string& requestId,
                      SignedIn);  // ServerUnavailable: the outcome is unknown

    struct Ranked {
        std::int32_t Order = 0;
        std::int64_t Score = 0;
        User::Model::Profile Profile;
    };
    void OnWriteLeaderboard(std::vector<std::pair<std::string, std::int64_t>>);
    void WriteLeaderboardByOtherUser(const std::string& board, const std::string& targetID, std::int64_t score);
    void GetLeaderBoard(const std::string& board, const std::string& playerID,
                        Answer<std::int32_t> count);  // how often it was written; -1 on failure
    void GetLeaderBoards(const std::string& board, std::int32_t limit, Found<std::vector<Ranked>>);

    std::function<void(std::int32_t code, const std::string& subject, const std::string& content)> EventListener;
    std::function<void()> onLine;  // the socket is open, again or for the first time

    // ---- Friends and profiles

    using Profiles = std::vector<User::Model::Profile>;
    void OnGetFriend(Found<Profiles>);
    void OnAddFriend(const std::string& id, Done);
    void SearchAccountByDisplayName(const std::string& displayname, Found<Profiles>);

    void JoinChatChannel(const std::string& channelName);
    void LeaveChatChannel(const std::string& channelName);
    void WriteChat(const std::string& message, const std::string& channelName = {});  // without a name to the first that was joined

    // ---- The party and the matchmaker. A result is handed out in the frame after it came.

    void OnCreateParty(std::int32_t max, Answer<std::string> partyID);
    void OnJoinParty(const std::string& partyID, Done);
    void OnLeaveParty();
    void OnPartyMatchmaker(const std::string& query, std::int32_t min, std::int32_t max);
    void OnStopPartyMatchmaker();
    void OnMatchmakerCabllback(Done matched);  // set it before the search begins
    void ClearMatching();
    void OnMatchmaker(const std::string& query, std::int32_t min, std::int32_t max);  // alone, without the party
    void OnStopMatchmaker();
    void OnSendPartyData(std::int64_t code, const std::string& data);
    void OnAcceptParty(const Presence& user);
    struct StatusData {
        std::string partyID;
        std::int64_t priority = 0;
        FIELDS(partyID, priority);
    };
    void OnUpdateStatus(const StatusData&);
    bool IsParty() const { return party.has_value(); }
    bool IsMatching() const { return !Matching.empty(); }

    std::optional<wire::game::Party> party;
    std::vector<Presence> UserPartys;          // this player included
    std::vector<Presence> ConnectedOpponents;  // all who were matched
    std::string matchID;                       // known to the matched players only
    std::string PartyMatching, Matching;       // the tickets of the party and of the player alone while they are in the matchmaker

    FIELDS_AFTER(engine::Behaviour);

private:
    online::GameCalls& Calls() { return lines->game; }
    void Listen();
    void ListenToParty();
    void SignIn(const wire::game::SignIn&, SignedIn);
    void SetUp(const online::Session&, SignedIn);
    void Change(const wire::game::UpdateAccount&, std::function<void(const wire::game::Failure*)>);
    void HandOutNotifications();
    void HandOutParty();

    static inline engine::Ref<NakamaService> instance;
    static inline std::shared_ptr<online::ServerLines> lines;
    online::Session ISession;
    std::optional<wire::game::Account> Account;
    int turn = 0;
    struct Waiting {  // for the socket to open, so that it can be used right after signing in
        std::function<void()> done;
        double until;
    };
    std::vector<Waiting> waiting;

    std::vector<wire::game::Notification> notifications;  // not handed out yet
    std::vector<std::string> channels;
    std::function<void(const std::string&)> m_callback_createparty;
    Done m_callback_joinparty, m_callback_matchmaking;
    bool isPartymatching = false, isFindMatching = false;
    std::size_t matchedUsers = 0;
};
