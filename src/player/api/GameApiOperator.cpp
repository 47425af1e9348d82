/*
 * Puts one form of answer, with a name, status, result and error, around the requests to
 * NakamaService and RecordSync. Callback builds that answer; Found and Tell adapt the service's
 * optional and bool results to it. Init has to run first, since it creates the service where there
 * is none and connects its events. Notices from other devices and players arrive in EventListener,
 * which can hand the record over to another device through sync.
 */
#include "player/api/GameApiOperator.h"

#include "engine/Log.h"

namespace {

using LoginType = AccountInformation::LoginType;
using AccountLink = NakamaService::AccountLink;

// An unknown type gives none, which OnLogin turns into an error. QuickSDK and WeGame share the
// custom link, which is why IdentityOf has to keep their ids apart.
std::optional<AccountLink> LinkOf(std::string_view loginType) {
    if (loginType == LoginType::Username) return AccountLink::username;
    if (loginType == LoginType::Facebook) return AccountLink::facebook;
    if (loginType == LoginType::Steam) return AccountLink::steam;
    if (loginType == LoginType::QuickSDK || loginType == LoginType::WeGame) return AccountLink::custom;
    if (loginType == LoginType::Guest) return AccountLink::guest;
    return {};
}

// Each platform counts its players for itself: player 1001 of one isn't player 1001 of the other.
std::string IdentityOf(const std::string& loginType, const std::string& id) {
    return LinkOf(loginType) == AccountLink::custom ? loginType + ':' + id : id;
}

}  // namespace

void GameApiOperator::Init() {
    CurrentIdentity = NakamaService::masterCurrentIdentity();
    // An existing service is kept, so running Init again only connects the handlers anew.
    if (!NakamaService::Instance()) NakamaService::CreateInstance();
    nakama().EventListener = [this](std::int32_t code, Text subject, Text content) { EventListener(code, subject, content); };
    nakama().onLine = [this] { sync.CheckDevice(); };
    sync.onElsewhere = [] { onDuplicateLogin(); };
    InitPlatform([this] { isReady = true; });
}

// Also while the platform is still starting, so that every caller gets an answer.
template <class T>
void GameApiOperator::Callback(std::string apiname, bool isSuccess, T result, const CallbackResult<T>& callback, ErrorCode error) {
    if (!callback) return;
    // A success always carries ErrorCode::None, whatever error was passed in.
    callback({.apiname = std::move(apiname),
              .status = isSuccess ? Status::Success : Status::Error,
              .result = std::move(result),
              .error = {isSuccess ? ErrorCode::None : error, {}}});
}

// Succeeds if something was found, which is then the result.
template <class T> auto GameApiOperator::Found(std::string apiname, CallbackResult<T> callback) {
    return [apiname = std::move(apiname), callback = std::move(callback)](std::optional<T> found) {
        // Asked before found is moved from. If nothing was found, the result is a default T, so
        // callers go by the status.
        const bool isFound = found.has_value();
        Callback(apiname, isFound, isFound ? std::move(*found) : T(), callback);
    };
}
template <class T> GameApiOperator::Flag GameApiOperator::Tell(std::string apiname, CallbackResult<T> callback, T result) {
    // The result is fixed before the request is made and is handed over on failure too.
    // ChangeImagaeUrl, for example, returns the url even if the server refused it.
    return [apiname = std::move(apiname), callback = std::move(callback), result = std::move(result)](bool isSuccess) {
        Callback(apiname, isSuccess, result, callback);
    };
}

// ---- The account

void GameApiOperator::OnLogin(Text type, Text id, Text password, CallbackResult<> callback) {
    const auto link = LinkOf(type);
    if (!link) {
        engine::LogError("unknown kind of login: " + type);
        return Callback("OnLogged", false, GameApi::Nothing(), callback, ErrorCode::InvalidParams);
    }
    // LinkAccount goes through the same IdentityOf, so an account linked there is found here under
    // the same identity. Changing the format in one place would cut players off from their
    // accounts.
    nakama().Login(*link, IdentityOf(type, id), password, [this, callback = std::move(callback)](bool isSuccess, ErrorCode error) {
        if (isSuccess) m_LoginTime = nakama().LoginTime();
        Callback("OnLogged", isSuccess, GameApi::Nothing(), callback, error);
    });
}

void GameApiOperator::OnRegister(Text displayName, Text userName, Text email, Text password, CallbackResult<bool> callback, Text code) {
    // Everything is captured by value, because the arguments are references that may be gone when
    // the server answers.
    nakama().Register(userName, email, code, password, [=, this](bool isCreated, ErrorCode error) {
        if (!isCreated) return Callback("SignUp", false, false, callback, error);
        // The account exists now, even if naming it failed. The player still has to sign in.
        nakama().UpdateAccount(userName, displayName, {}, [callback, turn = nakama().Turn()](bool) {
            // turn was read when the naming began. If it has changed by now, Logout is left out,
            // as it would end something newer than this registration.
            if (turn == nakama().Turn()) nakama().Logout({});
            Callback("SignUp", true, true, callback);
        });
    });
}

void GameApiOperator::OnLinkNewAccount(Text accountType, Text newAccountId, CallbackResult<> callback) {
    nakama().LinkAccount(LinkOf(accountType).value_or(AccountLink::guest), IdentityOf(accountType, newAccountId), {},
                         Tell("OnLinkNewAccount", std::move(callback)));
}

void GameApiOperator::OnLogout(CallbackResult<> callback) { nakama().Logout(Tell("OnLogout", std::move(callback))); }

void GameApiOperator::OnVerify(Flag done) {
    // Sent to the player's own account, so that every device signed in there can compare
    // identities. If B sends "b", A holds "a" and goes elsewhere, while B finds its own "b" and
    // ignores it. The subject must match the one in EventListener.
    nakama().SendNotification(nakama().UserID(), 101, "duplicatelogin",
                              core::ToJson(core::Json::Object().Set("CurrentIdentity", CurrentIdentity)));
    // Reports true at once, without waiting for the notice to arrive.
    done(true);
}

void GameApiOperator::EventListener(std::int32_t, Text subject, Text content) {
    if (subject == "invite") return onInvite(content);
    if (subject != "duplicatelogin") return;
    std::string other;
    // Content that can't be read is logged and dropped, so a malformed notice doesn't take the
    // record away from this device.
    try {
        other = core::Json::Parse(content, subject)["CurrentIdentity"].Text();
    } catch (const std::runtime_error& e) {
        return engine::LogError(e.what());
    }
    if (other == CurrentIdentity) return;  // this device sent the notice itself
    engine::LogError("Duplicate Login : another device");
    sync.GoElsewhere();
}

// ---- Records

void GameApiOperator::GetOwnerUserData(CallbackResult<RecordSync::Loaded> callback) {
    sync.Load([callback = std::move(callback)](const RecordSync::Loaded& loaded, ErrorCode error) {
        // Only the record decides on success. The whole Loaded is passed on, since UserData also
        // needs to know where the record has been written.
        Callback("GetOwnerUserData", loaded.record != nullptr, loaded, callback, error);
    });
}

void GameApiOperator::GetOtherUserData(Text playerID, CallbackResult<std::shared_ptr<User::UserProperty>> callback) {
    nakama().OnGetOtherUserProperty(playerID, [callback = std::move(callback)](std::optional<User::UserProperty> record) {
        const bool isFound = record.has_value();
        Callback("GetOtherPlayerData", isFound, isFound ? std::make_shared<User::UserProperty>(std::move(*record)) : nullptr, callback);
    });
}

void GameApiOperator::SyncPlayerData(bool isForce, std::shared_ptr<User::UserProperty> record, CallbackResult<> callback) {
    // A forced save doesn't wait until an upload is due.
    sync.Write(std::move(record), isForce || sync.IsUploadDue(), {}, [callback = std::move(callback)](const RecordSync::Written& written) {
        // One of the two places is enough: file written and cloud failed is still Success.
        // TransactionFailed is reported only if both failed.
        Callback("SyncPlayerData", written.file || written.cloud, GameApi::Nothing(), callback, ErrorCode::TransactionFailed);
    });
}

// ---- Profiles, friends, boards, mails

void GameApiOperator::UpdateProfile(const User::Model::Profile& profile, CallbackResult<> callback) {
    sync.Publish(profile, Tell("UpdateProfile", std::move(callback)));
}
void GameApiOperator::GetUserProfile(Text keywords, CallbackResult<NakamaService::Profiles> callback) {
    nakama().SearchAccountByDisplayName(keywords, Found("SearchAccountByDisplayName", std::move(callback)));
}

// The server decides whether a name is free.
void GameApiOperator::ChangeDisplayName(Text displayName, CallbackResult<std::string> callback) {
    nakama().ChangeDisplayName(displayName, [displayName, callback = std::move(callback)](bool isSuccess, ErrorCode error) {
        Callback("ChangeDisplayName", isSuccess, displayName, callback, error);
    });
}
void GameApiOperator::ChangeImagaeUrl(Text url, CallbackResult<std::string> callback) {
    nakama().UpdateAccount({}, {}, url, Tell("ChangeImagaeUrl", std::move(callback), url));
}

void GameApiOperator::GetMails(CallbackResult<NakamaUtility::Mails> callback) {
    nakama().OnReadObject(NakamaUtility::KeyData::mailbox, {}, [callback = std::move(callback)](const std::optional<std::string>& json) {
        // If nothing could be read, the status is Error and the list is empty. UserMail::GetMail
        // then keeps the mails it has instead of taking the empty list for an empty mailbox.
        Callback("GetMailsBox", json.has_value(), json ? NakamaUtility::ParseToMailBox(*json) : NakamaUtility::Mails(), callback);
    });
}
void GameApiOperator::ClaimMail(const std::vector<std::string>& instantIDs, Text requestId, CallbackResult<> callback) {
    // The error is passed on as it came, because AskFor keeps a claim open on ServerUnavailable
    // and closes it on other errors.
    nakama().CliamMailBox(instantIDs, requestId, [callback = std::move(callback)](bool isSuccess, ErrorCode error) {
        Callback("RemoveMailsBox", isSuccess, GameApi::Nothing(), callback, error);
    });
}

void GameApiOperator::GetLeaderBoard(Text key, std::int32_t limit, CallbackResult<std::vector<NakamaService::Ranked>> callback) {
    nakama().GetLeaderBoards(key, limit, Found("GetLeaderBoard [" + key + "]", std::move(callback)));
}
void GameApiOperator::GetLeaderBoard(Text key, Text playerID, CallbackResult<std::int32_t> callback) {
    nakama().GetLeaderBoard(key, playerID, [key, callback = std::move(callback)](std::int32_t count) {
        // The status is Success in every case, so only the number can tell a caller that something
        // went wrong.
        Callback("GetLeaderBoard [" + key + "]", true, count, callback);
    });
}

void GameApiOperator::GetFriendsList(CallbackResult<NakamaService::Profiles> callback) {
    nakama().OnGetFriend(Found("GetFriendsList", std::move(callback)));
}
void GameApiOperator::AddFriends(Text playerID, CallbackResult<> callback) {
    nakama().OnAddFriend(playerID, Tell("AddFriends", std::move(callback)));
}

// Votes succeed at once, without waiting for the server.
void GameApiOperator::Vote(Text playerID, CallbackResult<> callback) {
    nakama().WriteLeaderboardByOtherUser("vote", playerID, 1);
    Callback("Vote", true, GameApi::Nothing(), callback);
}
void GameApiOperator::Report(Text playerID, CallbackResult<> callback) {
    // Answers at once, as Vote does: Success means that the report was handed to the service, not
    // that it was stored.
    nakama().WriteLeaderboardByOtherUser("report", playerID, 1);
    Callback("Report", true, GameApi::Nothing(), callback);
}
// The invitation reaches onInvite on the other side unchanged. EventListener goes by the subject
// and ignores the code.
void GameApiOperator::Invite(Text playerID, Text invitation) { nakama().SendNotification(playerID, 102, "invite", invitation); }
void GameApiOperator::UpdateLeaderboard(std::int64_t rank, std::int64_t winCount, std::int64_t killCount) {
    // Sends three scores in one request and takes no callback, so a failure isn't reported to the
    // caller.
    nakama().OnWriteLeaderboard({{"rank", rank}, {"winCount", winCount}, {"killCount", killCount}});
}
