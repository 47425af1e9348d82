// What ParseService is made of: names and secrets of users, requests to the object server, and its objects as the player's record.
//
// Ids of devices and other platforms never leave this machine: the server gets their digests. The password is a different digest, so
// that nobody can sign in with ids seen in a profile.
#pragma once
#include "online/ObjectCalls.h"
#include "player/api/ApiResult.h"
#include "player/api/BucketSocial.h"
#include "player/parse/ParseObject.h"
#include "player/record/UserProperty.h"

namespace ParseUtility {

using AccountLink = wire::objects::AccountLink;
ENUM(FindType, playerId, facebook, steam, custom, quicksdk, wegame)

std::string masterCurrentIdentity();  // of this device
std::string DigestOf(std::string_view id);
std::string UserNameOf(AccountLink, const std::string& name);
std::string PasswordOf(AccountLink, const std::string& id);  // made from the id; empty for user names, whose players choose their own
wire::objects::SignUp CreateNewUser(AccountLink, const std::string& userName, const std::string& password, const std::string& email);
constexpr std::string_view AccountLinkToKey(AccountLink kind) { return wire::objects::ProfileKeyOf(kind); }
std::string_view AccountFindType(FindType);

// ---- Requests. Each answers once, on the main thread.

using Done = std::function<void(bool success)>;
using Objects = std::vector<ParseObject::Ref>;
using Found = std::function<void(std::optional<Objects>)>;  // none: the request failed

void UseCalls(std::shared_ptr<online::ObjectCalls>);
online::ObjectCalls& Calls();
bool IsLogin();

using SignedIn = std::function<void(bool success, GameApi::ErrorCode)>;
void UtlsSignUp(AccountLink, const std::string& userName, const std::string& password, const std::string& email, SignedIn);
// A session that is open already makes no difference. AccountNotFound: nobody has this name and password.
void UtlsLogin(const std::string& userName, const std::string& password, SignedIn);
using Got = std::function<void(const ParseObject::Ref&)>;  // none: the request failed
void UtlsSession(Got);  // the user of the current session

void SaveParseObject(const ParseObject::Ref&, Done);  // sends the changes; a failure discards them
void CreateObject(const std::string& className, Got);  // the player's own; returns the existing one, if there is one
void FatchParseObject(const ParseObject::Ref&, Got);  // reads it anew
void FindQuery(const wire::objects::Query&, Found);
// An empty list: there is none.
void FindObjectID(const std::string& className, const std::string& id, const std::vector<std::string>& include, Found);
void FindProfile(const std::vector<std::string>& playerIds, Found);
void IncrementProfile(const ParseObject::Ref&, const std::string& key, std::int64_t amount, Done);
using Rows = std::vector<Bucket::Friend::LeaderBoardData>;
void FindLeaderBoard(const std::string& key, std::int32_t limit, std::function<void(const Rows&)>);

struct ParseErrorHandler {
    static inline std::optional<wire::game::Reason> currentError;  // of the latest request that failed
    static void HandleParseError(const wire::game::Failure&);
};

// ---- Fields. What is missing, or of another kind, reads as empty.

std::string getString(const ParseObject::Ref&, std::string_view key);
std::int64_t getLong(const ParseObject::Ref&, std::string_view key);
inline std::int32_t getInt(const ParseObject::Ref& object, std::string_view key) { return std::int32_t(getLong(object, key)); }
core::Json getObject(const ParseObject::Ref&, std::string_view key);
ParseObject::Ref getParseObject(const ParseObject::Ref&, std::string_view key);
std::int64_t getUpdateAt(const ParseObject::Ref&);  // unix milliseconds; now, when it has none

// ---- The player's friends and mails, locally; they still have to be saved

void addFriends(const std::string& playerId);
std::vector<std::string> getFriends();
void addMail(const std::string& mailId, const core::Json& content);  // an existing one stays
void removeMail(const std::vector<std::string>& mailIds);

// ---- As the player's record

core::Json ParseToProfile(const ParseObject::Ref&);
core::Json ParseToGameData(const ParseObject::Ref&);
User::Model::Profile objectToUserProfile(const core::Json& profile);
std::vector<User::Model::Profile> objectToUserProfile(const std::vector<core::Json>& profiles);
User::Model::List<User::Model::MailBox> objectToUserMailsBox(const std::vector<core::Json>& mails);
// Adds the mails again at each call.
void objectToUserModel(User::UserProperty&, const core::Json& playerData, bool isReplaceGameData);

// A saved game in two parts: what others may see, and what is private.
struct PackedGame {
    std::string gameData, personalData;
};
PackedGame PackGame(const User::Model::GameData&);
std::string GenarateUploadToken();  // a new one for each upload

}  // namespace ParseUtility
