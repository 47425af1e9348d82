// Connects the game API to the game server and to the files on this device. Every call answers once, on the main thread, with a
// CallbackResultData. Screens use the areas of Bucket instead (player/api/Bucket*.h).
#pragma once
#include "core/Above.h"
#include "player/api/AccountInformation.h"
#include "player/api/RecordSync.h"
#include "player/server/NakamaService.h"

class GameApiOperator {
public:
    using ErrorCode = GameApi::ErrorCode;
    using Status = GameApi::Status;
    template <class T = GameApi::Nothing> using CallbackResult = GameApi::CallbackResult<T>;
    using Text = const std::string&;
    using Flag = std::function<void(bool)>;

    // The folders above fill these in.
    static inline core::Above<void(std::function<void()> done)> InitPlatform = [](const auto& done) { done(); };
    static inline core::Above<void(std::function<void(bool isVerified, std::string key)>)> VerifyPlayer = [](const auto& answer) {
        answer(true, "error_verifyfail");
    };
    ENUM_IN_CLASS(Activity, StartGame, Pause, Resume, Mainmenu, WaittingRoom, PlayGame, EndGeme)
    static inline core::Above<void(Activity)> OnGameActivity;  // reported to the platform that the build is made for
    static inline core::Above<void()> onDuplicateLogin;             // this account is in use on another device now
    static inline core::Above<void(const std::string& json)> onInvite;

    void Init();

    // The account
    void OnLogin(Text type, Text id, Text password, CallbackResult<>);
    void OnRegister(Text displayName, Text userName, Text email, Text password, CallbackResult<bool>, Text code);  // without signing in
    void OnLinkNewAccount(Text accountType, Text newAccountId, CallbackResult<>);
    void OnLogout(CallbackResult<>);
    void OnVerify(Flag);  // tells the player's other devices that this one is in use now
    using Told = NakamaService::SignedIn;
    void OnChangePassword(Text newPassword, Told done) { nakama().ChangePassword(newPassword, std::move(done)); }
    void OnUpdateAccountInfo(Text email, Text newPassword, Told done, Text code) {
        nakama().UpdateAccountInfo(email, code, newPassword, std::move(done));
    }
    void MailCode(const wire::game::MailCode& wanted, Told done) { nakama().MailCode(wanted, std::move(done)); }
    void CheckCode(const wire::game::CheckCode& wanted, Told done) { nakama().CheckCode(wanted, std::move(done)); }
    void ResetPassword(const wire::game::ResetPassword& wanted, Told done) { nakama().ResetPassword(wanted, std::move(done)); }

    // Records
    void GetOwnerUserData(CallbackResult<RecordSync::Loaded>);
    void GetOtherUserData(Text playerID, CallbackResult<std::shared_ptr<User::UserProperty>>);
    void SyncPlayerData(bool isForce, std::shared_ptr<User::UserProperty>, CallbackResult<>);

    // Profiles, friends, boards, mails
    void UpdateProfile(const User::Model::Profile&, CallbackResult<>);
    void GetUserProfile(Text keywords, CallbackResult<NakamaService::Profiles>);
    void ChangeDisplayName(Text displayName, CallbackResult<std::string>);  // the new name
    void ChangeImagaeUrl(Text url, CallbackResult<std::string>);            // the address
    void GetMails(CallbackResult<NakamaUtility::Mails>);
    void ClaimMail(const std::vector<std::string>& instantIDs, Text requestId, CallbackResult<>);
    void GetLeaderBoard(Text key, std::int32_t limit, CallbackResult<std::vector<NakamaService::Ranked>>);
    void GetLeaderBoard(Text key, Text playerID, CallbackResult<std::int32_t>);
    void GetFriendsList(CallbackResult<NakamaService::Profiles>);
    void AddFriends(Text playerID, CallbackResult<>);
    void Vote(Text playerID, CallbackResult<>), Report(Text playerID, CallbackResult<>);
    void Invite(Text playerID, Text invitation);  // JSON
    void UpdateLeaderboard(std::int64_t rank, std::int64_t winCount, std::int64_t killCount);

    void EventListener(std::int32_t code, Text subject, Text content);

    bool isLogined() const { return NakamaService::Instance() && nakama().IsLogined(); }
    std::string PlayerID() const { return nakama().UserID(); }
    std::string Username() const { return nakama().Username(); }
    Service::DateTime LoginTime() const { return m_LoginTime; }

    std::string CurrentIdentity;        // of this device
    bool isReady = false;               // the platform has started
    RecordSync sync;

private:
    static NakamaService& nakama() { return *NakamaService::Instance(); }
    template <class T>
    static void Callback(std::string apiname, bool isSuccess, T result, const CallbackResult<T>&, ErrorCode = ErrorCode::None);
    template <class T> static auto Found(std::string apiname, CallbackResult<T>);
    template <class T> static Flag Tell(std::string apiname, CallbackResult<T>, T result = {});

    Service::DateTime m_LoginTime;
};
