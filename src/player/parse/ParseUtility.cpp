/*
 * Derives account names, passwords and digests, and translates between the server's objects and
 * the game's own records. Incoming data goes from a ParseObject to a JSON map and from there into
 * the user models; an outgoing game is split by PackGame() into an open and a personal text. The
 * functions for friends and mails read a whole collection from the current player data, change the
 * copy and set it back, so a save has to follow before the server knows of it.
 */
#include "player/parse/ParseUtility.h"

#include <algorithm>

#include "engine/Device.h"
#include "engine/Log.h"
#include "foundation/text/String.h"
#include "foundation/time/Time.h"
#include "player/parse/ParseCurrent.h"
#include "player/record/InstanceID.h"

namespace ParseUtility {

using core::Json;

// ---- Names and secrets

std::string masterCurrentIdentity() { return engine::GetDevice().id(); }

// Equal ids give equal digests, so devices and identities can be compared and searched without
// storing the ids themselves.
std::string DigestOf(std::string_view id) { return Service::String::ComputeSha256Hash(id); }

std::string UserNameOf(AccountLink kind, const std::string& name) {
    const std::string end = '@' + std::string(wire::objects::mailDomain);
    // A name that already ends in the mail domain is returned as it is, so it isn't derived a
    // second time.
    return kind == AccountLink::username || name.ends_with(end) ? name : wire::objects::DerivedName(kind, DigestOf(name));
}

std::string PasswordOf(AccountLink kind, const std::string& id) {
    // The kind is part of the text, so the same id gets different passwords under two kinds. The
    // wording must stay as it is: with any other, existing accounts could no longer be entered. A
    // typed user name has no derived password.
    return kind == AccountLink::username ? std::string() : DigestOf("the password of " + std::string(core::NameOf(kind)) + ' ' + id);
}

wire::objects::SignUp CreateNewUser(AccountLink kind, const std::string& userName, const std::string& password, const std::string& email) {
    // An empty password means that the name is a raw identity, and both are derived from it. The
    // password below uses userName and not the derived name, since Login() starts from the raw
    // identity as well.
    const std::string name = password.empty() ? UserNameOf(kind, userName) : userName;
    return {name, password.empty() ? PasswordOf(kind, userName) : password, email.empty() ? UserNameOf(kind, name) : email};
}

// Gives the same fields that LinkedAccount() writes. An empty result means that players can't be
// searched by this type.
std::string_view AccountFindType(FindType type) {
    switch (type) {
        case FindType::playerId: return "playerDataId";
        case FindType::facebook: return AccountLinkToKey(AccountLink::facebook);
        case FindType::steam: return AccountLinkToKey(AccountLink::steam);
        case FindType::quicksdk: return AccountLinkToKey(AccountLink::quicksdk);
        case FindType::wegame: return AccountLinkToKey(AccountLink::wegame);
        default: return {};
    }
}

// ---- Fields

Json getObject(const ParseObject::Ref& object, std::string_view key) { return object ? (*object)[key] : Json(); }
// The text is copied, because getObject() returns a temporary value. A null object reads as empty
// text, and as 0 in getLong().
std::string getString(const ParseObject::Ref& object, std::string_view key) { return std::string(getObject(object, key).Text()); }
std::int64_t getLong(const ParseObject::Ref& object, std::string_view key) { return getObject(object, key).Whole(); }
ParseObject::Ref getParseObject(const ParseObject::Ref& object, std::string_view key) {
    if (!object) return {};
    const auto found = object->objects.find(key);
    return found == object->objects.end() ? nullptr : found->second;
}
// Without an object or a stored time, the present moment by the time server is used. That clock
// counts seconds, hence the factor: 1700000000 becomes 1700000000000 milliseconds.
std::int64_t getUpdateAt(const ParseObject::Ref& object) {
    return object && object->server.updated ? object->server.updated : 1000 * Service::Time::TimeServer::master.UnixTime();
}

// ---- Friends and mails

using ParseCurrent::PlayerData;

void addFriends(const std::string& playerId) {
    Json friends = PlayerData::Friends();
    // A friend already in the list isn't added again: adding "b" to ["a", "b"] leaves it
    // unchanged.
    if (!std::ranges::count(friends.items, Json(playerId))) friends.Add(playerId);
    PlayerData::SetFriends(std::move(friends));
}

std::vector<std::string> getFriends() {
    std::vector<std::string> ids;
    const Json friends = PlayerData::Friends();
    for (const Json& id : friends.items) ids.emplace_back(id.Text());
    return ids;
}

void addMail(const std::string& mailId, const Json& content) {
    Json mails = PlayerData::MailsBox();
    // The first content stays when a mail with the same id comes again.
    if (!mails.Find(mailId)) mails.Set(mailId, content);
    PlayerData::SetMailsBox(std::move(mails));
}

void removeMail(const std::vector<std::string>& mailIds) {
    const Json mails = PlayerData::MailsBox();
    // The remaining mails are copied into a new box in their old order, and unknown ids are
    // ignored: removing b and x from {a, b, c} leaves {a, c}.
    Json left = Json::Object();
    for (std::size_t i = 0; i < mails.Size(); ++i)
        if (!std::ranges::count(mailIds, mails.keys[i])) left.Set(mails.keys[i], mails.items[i]);
    PlayerData::SetMailsBox(std::move(left));
}

// ---- As the player's record

Json ParseToProfile(const ParseObject::Ref& profile) {
    // For an existing profile every key is set, with empty text or 0 where the server has no
    // value. A null profile gives an object without keys.
    Json map = Json::Object();
    if (!profile) return map;
    const std::string player = getString(profile, "playerDataId");
    // The id appears under two names: PlayerID is the one that fills the model's field in
    // objectToUserProfile().
    map.Set("PlayerID", player).Set("playerDataId", player).Set("profileId", profile->server.id).Set("updatedAt", profile->server.updated);
    map.Set("lastUpdate", getLong(profile, "lastUpdate"));
    for (const char* key : {"currentIdentity", "invite", "displayName", "imageUrl"}) map.Set(key, getString(profile, key));
    map.Set("exp", getLong(profile, "exp"));
    for (const char* key : {"facebookId", "steamId", "quickId", "wegameId"}) map.Set(key, getString(profile, key));
    for (const char* key : {"vote", "report", "rank", "killCount", "winCount"}) map.Set(key, getLong(profile, key));
    return map;
}

Json ParseToGameData(const ParseObject::Ref& data) {
    Json map = Json::Object();
    if (!data) return map;
    map.Set("playerDataId", data->server.id);
    for (const char* key : {"uploadToken", "gameData", "personalData"}) map.Set(key, getString(data, key));
    for (const char* key : {"mailsBox", "friends"}) map.Set(key, getObject(data, key));
    // The field holds just an id on the server, but the map gets the whole profile in its place,
    // or an empty object if it wasn't sent along.
    return map.Set("profileId", ParseToProfile(getParseObject(data, "profileId")));
}

User::Model::Profile objectToUserProfile(const Json& map) {
    User::Model::Profile profile;
    // Goes through JSON text to reuse the model's own reader. Case is ignored, as the server's
    // "displayName" has to reach a field that is spelled differently.
    if (map.IsObject()) core::FromJson(core::ToJson(map), profile, {.anyCase = true, .file = "profile"});
    return profile;
}
std::vector<User::Model::Profile> objectToUserProfile(const std::vector<Json>& maps) {
    std::vector<User::Model::Profile> profiles;
    for (const Json& map : maps) profiles.push_back(objectToUserProfile(map));
    return profiles;
}

User::Model::List<User::Model::MailBox> objectToUserMailsBox(const std::vector<Json>& mails) {
    User::Model::List<User::Model::MailBox> list;
    // Each mail has its own try, so one that can't be read is logged and left out while the others
    // are kept.
    for (const Json& content : mails) try {
            User::Model::MailBox mail;
            core::FromJson(core::ToJson(content), mail, {.anyCase = true, .file = "mail"});
            list.Add(std::move(mail));
        } catch (const std::runtime_error& e) {
            engine::LogWarning(std::string(e.what()) + "; left out");
        }
    return list;
}

// Takes over only what the map holds, so a map with a few keys updates just those parts of the
// record. Mails are added to the ones already in it.
void objectToUserModel(User::UserProperty& record, const Json& map, bool isReplaceGameData) {
    if (const Json* id = map.Find("playerDataId")) record.UserID = id->Text();
    if (const Json* token = map.Find("uploadToken")) record.Token = token->Text();
    if (const Json* mails = map.Find("mailsBox"))
        for (auto& mail : objectToUserMailsBox(mails->items)) record.MailsBox.push_back(std::move(mail));
    if (const std::string game(map["gameData"].Text()); isReplaceGameData && map.Find("gameData")) {
        // An empty text starts a fresh game. The personal part is read afterwards, because it
        // fills the Record inside the game that is replaced here.
        record.GameData = game.empty() ? User::Model::GameData() : User::Model::GameData::Deserialize(game);
        // Only the player's own devices get this part.
        if (const std::string personal(map["personalData"].Text()); !personal.empty())
            core::FromJson(personal, record.GameData.Record, {.file = "personal data"});
    }
    if (map["profileId"].IsObject()) record.Profile = objectToUserProfile(map["profileId"]);
    // A profile that came without an id takes the player's own.
    if (record.Profile.PlayerID.empty()) record.Profile.PlayerID = record.UserID;
}

PackedGame PackGame(const User::Model::GameData& data) {
    User::Model::GameData open = data;
    Json personal = Json::Object();
    // The exchange moves these parts out of the copy, so they are gone from it when the open text
    // is written below; the caller's data stays whole. The keys must match the members of Record,
    // into which objectToUserModel() reads them back.
    personal.Set("Contacts", Json::Parse(core::ToJson(std::exchange(open.Record.Contacts, {}))));
    personal.Set("MailClaims", Json::Parse(core::ToJson(std::exchange(open.Record.MailClaims, {}))));
    return {core::ToJson(open), core::ToJson(personal)};
}

std::string GenarateUploadToken() {
    // Device and user are the same from one upload to the next, so it is the last part that makes
    // each token new.
    return DigestOf(masterCurrentIdentity() + 'x' + ParseCurrent::User::UserID() + 'x' + User::UniqueID());
}

}  // namespace ParseUtility
