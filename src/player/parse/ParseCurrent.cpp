/*
 * Gives named access to the data of the current user, which is held as linked objects: the user
 * leads to the player data, and that to the profile. Each call looks its object up again, so a
 * replaced link takes effect with the next call. Setters change the objects in memory through Set
 * or Point; nothing here sends them anywhere.
 */
#include "player/parse/ParseCurrent.h"

#include "player/parse/ParseUtility.h"

namespace ParseCurrent {

using namespace ParseUtility;

namespace {

// Without an object the ID is empty, so callers can ask before anyone has signed in.
std::string IdOf(const ParseObject::Ref& object) { return object ? object->server.id : std::string(); }
void Set(const ParseObject::Ref& object, std::string_view key, core::Json value) {
    // Without an object the value is dropped silently; a caller that must know has to check for
    // the object first.
    if (object) object->Set(key, std::move(value));
}
void Point(const ParseObject::Ref& from, std::string_view key, ParseObject::Ref to) {
    // Replaces the link only. The object linked before is not changed, and a null one is stored as
    // it is.
    if (from) from->objects[std::string(key)] = std::move(to);
}

}  // namespace

std::string User::UserID() { return IdOf(CurrentUser); }
std::string User::Username() { return getString(CurrentUser, "username"); }
// This is the ID of the player data object, not that of the user, which UserID gives. The two must
// not be mixed up.
std::string User::PlayerID() { return PlayerData::PlayerID(); }
ParseObject::Ref User::PlayerData() { return getParseObject(CurrentUser, "playerDataId"); }
ParseObject::Ref User::Profile() { return getParseObject(PlayerData(), "profileId"); }
void User::SetPlayerData(ParseObject::Ref data) { Point(CurrentUser, "playerDataId", std::move(data)); }
// The link hangs on the player data, so SetPlayerData has to come first; otherwise the profile is
// dropped.
void User::SetProfile(ParseObject::Ref profile) { Point(PlayerData(), "profileId", std::move(profile)); }

std::int64_t PlayerData::UpdateAt() { return getUpdateAt(Root()); }
std::string PlayerData::PlayerID() { return IdOf(Root()); }
std::string PlayerData::UploadToken() { return getString(Root(), "uploadToken"); }
std::string PlayerData::GameData() { return getString(Root(), "gameData"); }
core::Json PlayerData::MailsBox() {
    const core::Json mails = getObject(Root(), "mailsBox");
    // A missing mailbox counts as empty, but a list or a text in its place throws, so that it
    // can't pass for an empty mailbox and be overwritten.
    if (!mails.IsNull() && !mails.IsObject()) throw std::runtime_error("the mailbox does not hold an object");
    return mails.IsObject() ? mails : core::Json::Object();
}
core::Json PlayerData::Friends() {
    const core::Json friends = getObject(Root(), "friends");
    // More lenient than the mailbox: anything but a list counts as no friends.
    return friends.IsList() ? friends : core::Json::List();
}
void PlayerData::SetUploadToken(const std::string& token) { Set(Root(), "uploadToken", token); }
// The game data is stored as one text, without being parsed, while mails and friends are stored as
// JSON values.
void PlayerData::SetGameData(const std::string& json) { Set(Root(), "gameData", json); }
void PlayerData::SetMailsBox(core::Json mails) { Set(Root(), "mailsBox", std::move(mails)); }
void PlayerData::SetFriends(core::Json friends) { Set(Root(), "friends", std::move(friends)); }

std::int64_t Profile::UpdateAt() { return getUpdateAt(Root()); }
std::string Profile::CurrentIdentity() { return getString(Root(), "currentIdentity"); }
std::string Profile::DisplayName() { return getString(Root(), "displayName"); }
std::string Profile::ImageUrl() { return getString(Root(), "imageUrl"); }
std::string Profile::FacebookID() { return getString(Root(), "facebookId"); }
std::string Profile::SteamID() { return getString(Root(), "steamId"); }
std::string Profile::QuickID() { return getString(Root(), "quickId"); }
std::string Profile::Invite() { return getString(Root(), "invite"); }
std::int64_t Profile::Rank() { return getLong(Root(), "rank"); }
std::int64_t Profile::KillCount() { return getLong(Root(), "killCount"); }
std::int64_t Profile::WinCount() { return getLong(Root(), "winCount"); }
std::int64_t Profile::Vote() { return getLong(Root(), "vote"); }
std::int64_t Profile::Report() { return getLong(Root(), "report"); }
// Stored as given: the digest has to be made by the caller, here and for the three account IDs
// below.
void Profile::SetCurrentIdentity(const std::string& digest) { Set(Root(), "currentIdentity", digest); }
void Profile::SetDisplayName(const std::string& name) { Set(Root(), "displayName", name); }
void Profile::SetImageUrl(const std::string& url) { Set(Root(), "imageUrl", url); }
void Profile::SetFacebookID(const std::string& digest) { Set(Root(), "facebookId", digest); }
void Profile::SetSteamID(const std::string& digest) { Set(Root(), "steamId", digest); }
void Profile::SetQuickID(const std::string& digest) { Set(Root(), "quickId", digest); }
// Takes 32 bits although Rank reads 64, so a larger number has to be limited before the call.
// Kills and wins work alike.
void Profile::SetRank(std::int32_t value) { Set(Root(), "rank", value); }
void Profile::SetKillCount(std::int32_t value) { Set(Root(), "killCount", value); }
void Profile::SetWinCount(std::int32_t value) { Set(Root(), "winCount", value); }

}  // namespace ParseCurrent
