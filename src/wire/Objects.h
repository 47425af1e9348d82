// The messages between a game and the object server: POST /parse/<name> with one of these as JSON. docs/wire.md lists which name
// takes which. Signing in answers with a Session, and every failure comes back as a Failure (wire/Game.h).
#pragma once
#include "wire/Game.h"

namespace wire::objects {

// How a player is identified: by a typed user name, or by one made of the kind and the digest of an id.
ENUM(AccountLink, guest, username, facebook, steam, quicksdk, wegame)
inline constexpr std::string_view mailDomain = "players.thezarnik.game";
inline std::string DerivedName(AccountLink kind, const std::string& digest) {
    return std::string(core::NameOf(kind)) + '.' + digest + '@' + std::string(mailDomain);
}
// The profile's field with that digest, by which others find the player; guests have none.
constexpr std::string_view ProfileKeyOf(AccountLink kind) {
    switch (kind) {
        case AccountLink::facebook: return "facebookId";
        case AccountLink::steam: return "steamId";
        case AccountLink::quicksdk: return "quickId";
        case AccountLink::wegame: return "wegameId";
        default: return {};
    }
}

struct Login {
    std::string username, password;
    FIELDS(username, password);
};
// A new user. Repeating the same request signs in: the first answer may have been lost.
struct SignUp {
    std::string username, password, email;
    FIELDS(username, password, email);
};
// A new user who shares the caller's data.
struct Link {
    std::string username, password;
    FIELDS(username, password);
};
struct Linked {
    std::string id;
    FIELDS(id);
};

// An object of the class "User", "PlayerData" or "Profile", as far as the reader may see it. A field that points to another
// object holds its id.
struct Object {
    std::string class_, id;
    std::int64_t updated = 0;  // unix milliseconds
    bool isWritable = false;   // by the reader, at least in part
    core::Json fields = core::Json::Object();
    FIELDS(class_, id, updated, isWritable, fields);
};
// The requested objects, followed by those that they point to.
struct ObjectList {
    std::vector<Object> objects;
    FIELDS(objects);
};

struct Create {  // the caller's own "PlayerData" or "Profile"; the existing one, if there is one
    std::string class_;
    FIELDS(class_);
};
struct Save {  // all of it or nothing
    std::string class_, id;
    core::Json set = core::Json::Object();  // only these fields change
    core::Dict<std::int64_t> add;           // to numbers
    FIELDS(class_, id, set, add);
};
struct Saved {
    std::int64_t updated = 0;
    FIELDS(updated);
};

ENUM(Match, equal, begins, highest)
struct Query {
    std::string class_, key;  // without a key by id
    Match match{};
    std::vector<std::string> values;   // one of these; for the highest none
    std::vector<std::string> include;  // fields whose objects come along
    std::int32_t limit = 100;
    FIELDS(class_, key, match, values, include, limit);
};

}  // namespace wire::objects
