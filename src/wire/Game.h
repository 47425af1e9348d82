// The messages between game and game server over HTTP: POST /game/<name> with one of these as JSON. docs/wire.md lists which name
// takes which. Every failure comes back as a Failure.
#pragma once
#include "core/Json.h"

namespace wire::game {

// Why a call failed. The last one is the client's own: no server answered.
ENUM(Reason, badInput, signedOut, wrongLogin, banned, notFound, taken, refused, tooBig, tooFast, full, failed, unreachable)

struct Failure {
    Reason reason = Reason::failed;
    std::string text;
    FIELDS(reason, text);
};

// How a player is identified.
ENUM(AccountLink, guest, username, facebook, google, steam, custom)

struct SignIn {
    AccountLink kind{};
    std::string id, password;
    bool create = false;   // registers an e-mail address with password and user name
    std::string userName;
    std::string code;      // the code that was mailed there, as proof that it is the player's own
    FIELDS(kind, id, password, create, userName, code);
};
struct Session {
    std::string token, refresh, userId;
    std::int64_t expires = 0;  // unix seconds, exactly sessionSeconds after the server's now
    FIELDS(token, refresh, userId, expires);
};
inline constexpr std::int64_t sessionSeconds = 7200;
struct Refresh {
    std::string refresh;
    FIELDS(refresh);
};

// What everybody may see of an account. Linked ids are digests; a user name that is an e-mail address reads as empty.
struct User {
    std::string id, userName, displayName, avatarUrl;
    core::JsonText metadata;
    bool online = false;
    std::string facebookId, googleId, steamId;
    FIELDS(id, userName, displayName, avatarUrl, metadata, online, facebookId, googleId, steamId);
};
struct Account {
    User user;
    std::string email, customId;
    FIELDS(user, email, customId);
};
struct UpdateAccount {
    std::optional<std::string> userName, displayName, avatarUrl;  // none leaves it as it is
    FIELDS(userName, displayName, avatarUrl);
};
struct Link {
    AccountLink kind{};
    std::string id, password;
    std::string code;  // that was mailed to a new e-mail address
    FIELDS(kind, id, password, code);
};
// A code is mailed to an e-mail address to prove that it is the player's own: the address of an account with a forgotten password, or
// one that the player wants to use.
ENUM(MailPurpose, forgotten, own)
struct MailCode {
    std::string email;
    MailPurpose purpose{};
    std::string language;  // "EN"
    FIELDS(email, purpose, language);
};
struct CheckCode {
    std::string email, code;
    MailPurpose purpose{};
    FIELDS(email, code, purpose);
};
struct ResetPassword {
    std::string email, code, password;
    FIELDS(email, code, password);
};
struct Users {
    std::vector<std::string> ids;
    FIELDS(ids);
};
struct UserList {
    std::vector<User> users;
    FIELDS(users);
};

// Stored objects. Who may read: 2 all, 1 the owner, 0 the server. Who may write: 1 the owner, 0 the server.
struct StoredObject {
    std::string collection, key;
    core::JsonText value;
    std::int32_t read = 1, write = 1;
    std::string owner;  // empty when writing
    // Replaces only a value whose "upload" is one of these. Without them, it replaces any value.
    std::vector<std::string> follows;
    FIELDS(collection, key, value, read, write, owner, follows);
};
struct ReadObject {
    std::string collection, key, owner;
    FIELDS(collection, key, owner);
};
struct ListObjects {
    std::string collection, owner;
    std::int32_t limit = 10;
    FIELDS(collection, owner, limit);
};
struct ObjectList {
    std::vector<StoredObject> objects;
    FIELDS(objects);
};

// Boards.
struct BoardWrite {
    std::string board;
    std::int64_t score = 0, subscore = 0;
    FIELDS(board, score, subscore);
};
struct BoardAround {
    std::string board, owner;
    FIELDS(board, owner);
};
struct BoardList {
    std::string board;
    std::int32_t limit = 100;
    FIELDS(board, limit);
};
struct BoardRecord {
    std::string owner;
    std::int64_t score = 0, subscore = 0, submissions = 0;
    std::int64_t rank = 0;    // from 1 up, in a list
    core::JsonText metadata;  // the owner's public profile, in a list
    FIELDS(owner, score, subscore, submissions, rank, metadata);
};
struct BoardRecords {
    std::vector<BoardRecord> records;
    FIELDS(records);
};

// Friends. State 0: both added each other; 1: only the caller did.
struct Friends {
    std::int32_t limit = 50;
    FIELDS(limit);
};
struct Friend {
    User user;
    std::int32_t state = 0;
    FIELDS(user, state);
};
struct FriendList {
    std::vector<Friend> friends;
    FIELDS(friends);
};
struct AddFriend {
    std::string id;
    FIELDS(id);
};

// One mail, as the object "mailbox" keeps it under its key.
struct Mail {
    std::string InstantID, Header, Message, From, ImgUrl, LanguageKey;
    std::int64_t Expire = 0;  // unix seconds; 0 never
    core::JsonText Reward;    // {Type, ID, Value} or null
    FIELDS(InstantID, Header, Message, From, ImgUrl, LanguageKey, Expire, Reward);
};

}  // namespace wire::game
