// The player's game, friends, mails and profile on the object server, and lookups of other players.
#include <unicode/uchar.h>

#include "core/Utf8.h"
#include "player/parse/ParseService.h"

using namespace ParseUtility;
using ParseCurrent::PlayerData, ParseCurrent::Profile;

namespace {

// Maps each code point to exactly one other, so a letter with no single capital, such as "ß",
// stays as it is. Names are both stored and searched in this form: "Zoë" and "ZOË" count as the
// same name.
std::string Capitals(std::string_view text) {
    std::u32string letters = core::ToCodePoints(text);
    for (char32_t& c : letters) c = char32_t(u_toupper(UChar32(c)));
    return core::ToUtf8(letters);
}

// A failed request and a search without a match both end as an empty list, so the caller can't
// tell them apart.
Found TellProfiles(std::function<void(const ParseService::Maps&)> done) {
    return [done = std::move(done)](const std::optional<Objects>& found) {
        ParseService::Maps maps;
        for (const ParseObject::Ref& profile : found.value_or(Objects())) maps.push_back(ParseToProfile(profile));
        done(maps);
    };
}

// The name must pass through the same Capitals() as in ChangeDisplayName(), or a stored name would
// not be found.
wire::objects::Query ByName(wire::objects::Match match, const std::string& name) {
    return {.class_ = "Profile", .key = "displayName", .match = match, .values = {Capitals(name)}};
}

}  // namespace

// ---- The saved game

void ParseService::SyncOwnerGameData(const User::Model::GameData& data, std::function<void(bool, Text)> done) {
    // The token, the game and its personal part are all set before the one save, so they travel in
    // the same request. The answer holds its own copy of the token, because it comes after this
    // method has returned.
    const std::string token = GenarateUploadToken();
    const PackedGame packed = PackGame(data);
    PlayerData::SetGameData(packed.gameData);
    // This field is set on the object itself, so the check for a signed-in player has to be made
    // here. With nobody signed in, the save below answers false.
    if (PlayerData::Root()) PlayerData::Root()->Set("personalData", packed.personalData);
    PlayerData::SetUploadToken(token);
    SaveCurrentGameData([token, done = std::move(done)](bool isSaved) { done(isSaved, token); });
}

void ParseService::SaveCurrentGameData(Done done) { SaveParseObject(PlayerData::Root(), std::move(done)); }

void ParseService::GetOtherPlayerData(Text playerId, std::function<void(const Map&)> done) {
    // The profile is asked for along with the data, because ParseToGameData() puts it into the
    // map. A failed request and an unknown player both give an empty object.
    FindObjectID("PlayerData", playerId, {"profileId"}, [done = std::move(done)](const std::optional<Objects>& found) {
        done(found && !found->empty() ? ParseToGameData(found->front()) : Map::Object());
    });
}

// ---- Friends and mails

void ParseService::AddFrirnd(Text playerId, Done done) {
    addFriends(playerId);
    SaveCurrentGameData(std::move(done));
}

void ParseService::GetMyFrirnds(std::function<void(const Maps&)> done) {
    const auto ids = getFriends();
    // Without friends the answer is an empty list at once, and no request is sent.
    ids.empty() ? done({}) : FindProfileByUserID(ids, FindType::playerId, std::move(done));
}

void ParseService::AddMail(Text mailId, const core::Json& content, Done done) {
    // A mail whose id is already in the box keeps its old content, but the save is sent all the
    // same.
    addMail(mailId, content);
    SaveCurrentGameData(std::move(done));
}

void ParseService::GetMailsBox(bool isReloading, std::function<void(const Maps&)> done) {
    // The fetched object is ignored on purpose: the mails are read from the current data in either
    // case. After a failed reload the caller therefore gets the mails as last known. Only the
    // contents are passed on, without their ids.
    const auto tell = [done = std::move(done)](const ParseObject::Ref&) { done(PlayerData::MailsBox().items); };
    isReloading ? FatchParseObject(PlayerData::Root(), tell) : tell({});
}

void ParseService::RemoveMailsBox(const std::vector<std::string>& mailIds, Done done) {
    removeMail(mailIds);
    SaveCurrentGameData(std::move(done));
}

// ---- The player's profile

void ParseService::UpdateOwnerProfile(Done done) {
    // The other changes of the player's own profile end here too, so each of them also writes this
    // device's digest, which CheckDevice() and Hear() compare. The save sends whatever else is
    // still unsaved in the profile.
    Profile::SetCurrentIdentity(DigestOf(masterCurrentIdentity()));
    SaveParseObject(Profile::Root(), std::move(done));
}

void ParseService::ChangeDisplayName(Text name, Done done) {
    // Two requests in a row: the search for the name, then the save. If somebody signs in or out
    // before the search answers, nothing is changed and the caller gets false.
    FindQuery(ByName(wire::objects::Match::equal, name), Meanwhile(done, [this, name, done](const std::optional<Objects>& found) {
                  if (!found || !found->empty()) return done(false);  // the request failed, or somebody has the name
                  Profile::SetDisplayName(Capitals(name));
                  UpdateOwnerProfile(done);
              }));
}

void ParseService::ChangeImageUrl(Text address, Done done) {
    Profile::SetImageUrl(address);
    UpdateOwnerProfile(std::move(done));
}

void ParseService::LinkedAccount(AccountLink kind, Text identity, Done done) {
    const std::string_view key = AccountLinkToKey(kind);
    // A kind of account that has no field in the profile fails here without a request.
    if (key.empty() || !Profile::Root()) return done(false);
    Profile::Root()->Set(key, DigestOf(identity));
    UpdateOwnerProfile(std::move(done));
}

void ParseService::UpdateProfile(const core::Dict<std::int32_t>& numbers, Done done) {
    // Unlike the setters of ParseCurrent, the loop uses the object directly and needs one to
    // exist.
    if (!Profile::Root()) return done(false);
    for (const auto& [key, value] : numbers) Profile::Root()->Set(key, value);
    UpdateOwnerProfile(std::move(done));
}

// ---- Other players' profiles

void ParseService::WithProfileOf(Text playerId, Done done, std::function<void(const ParseObject::Ref&)> go) {
    // Exactly one of the two is called: go with the first match, or done with false when the
    // request failed or nobody has this id.
    FindProfile({playerId}, [done = std::move(done), go = std::move(go)](const std::optional<Objects>& found) {
        found && !found->empty() ? go(found->front()) : done(false);
    });
}

void ParseService::UpdateValueProfile(Text playerId, Text key, const core::Json& value, Done done) {
    // The change is made on a freshly fetched copy, not on the current profile, even if the id is
    // the player's own. SaveParseObject() refuses it when the server has marked that object as not
    // writable.
    WithProfileOf(playerId, done, [key, value, done](const ParseObject::Ref& profile) {
        profile->Set(key, value);
        SaveParseObject(profile, done);
    });
}

void ParseService::AddValueProfile(Text playerId, Text key, std::int32_t amount, Done done) {
    // Sends the amount rather than a total worked out from the fetched copy, which may be out of
    // date by then.
    WithProfileOf(playerId, done, [key, amount, done](const ParseObject::Ref& profile) { IncrementProfile(profile, key, amount, done); });
}

void ParseService::InviteToProfile(Text playerId, Text content, Done done) {
    UpdateValueProfile(playerId, "invite", content, std::move(done));
}

void ParseService::FindProfileByUserID(const std::vector<std::string>& ids, FindType type, std::function<void(const Maps&)> done) {
    const std::string key(AccountFindType(type));
    if (key.empty()) return done({});
    std::vector<std::string> values;
    // LinkedAccount() stores identities as digests, so they must be hashed before the search,
    // while player ids are stored plainly. A Steam id "123" is looked up as the digest of "123", a
    // player id "123" as "123".
    for (const std::string& id : ids) values.push_back(type == FindType::playerId ? id : DigestOf(id));
    FindQuery({.class_ = "Profile", .key = key, .values = values}, TellProfiles(std::move(done)));
}

void ParseService::FindProfileByDisplayName(Text beginning, std::function<void(const Maps&)> done) {
    FindQuery(ByName(wire::objects::Match::begins, beginning), TellProfiles(std::move(done)));
}

void ParseService::IEFindProfileByFixedDisplayName(Text name, std::function<void(const Maps&)> done) {
    FindQuery(ByName(wire::objects::Match::equal, name), TellProfiles(std::move(done)));
}

void ParseService::GetLeaderBoard(Text key, std::int32_t limit, std::function<void(const Rows&)> done) {
    FindLeaderBoard(key, limit, std::move(done));
}
