/*
 * Creates, finds and changes players' objects, each stored as one row in "objects" and one row per
 * field in "fields". The player at the desk is compared with the owner of an object, and the
 * field's rule then decides what is shown or may be changed. Reading goes through Read, which
 * leaves out what the reader may not see. Saving checks and writes field by field, then checks the
 * total size, moves the time of the change forward and, for a profile, leaves a message to be sent
 * later.
 */
#include "services/objects/Objects.h"

#include <algorithm>
#include <limits>

#include "core/NumberText.h"
#include "services/game/accounts/Names.h"
#include "services/objects/FieldRules.h"
#include "services/objects/Users.h"

namespace services::objects {

using core::Json;
using wire::objects::Object, wire::objects::ObjectList;
using Holds = FieldRule::Holds;

namespace {

constexpr std::size_t maxFieldBytes = 1 << 20, maxInviteBytes = 4 << 10;
constexpr std::int64_t maxPlayerBytes = 4 << 20;
constexpr const char* nameKey = "displayNameKey";  // known to the server only: names that look alike are the same

// ---- Reading ----

struct Place {
    // What has to be known of an object before its fields are touched: its class selects the
    // rules, its player is the owner, and its last change sets the lowest time for the next one.
    std::string class_, player;
    std::int64_t updated = 0;
};
std::optional<Place> FindPlace(Desk& desk, const std::string& id) {
    const auto row = desk.db.One<std::string, std::string, std::int64_t>("SELECT class, player, updated FROM objects WHERE id = ?", id);
    return row ? std::optional(Place{std::get<0>(*row), std::get<1>(*row), std::get<2>(*row)}) : std::nullopt;
}

// Maps and lists are stored as JSON text and parsed here; a stored number that can't be read
// counts as 0. Texts and pointers are handed out as they are.
Json ValueOf(Holds holds, const std::string& stored) {
    switch (holds) {
        case Holds::whole: return core::ReadWhole<std::int64_t>(stored).value_or(0);
        case Holds::map:
        case Holds::list: return Json::Parse(stored);
        default: return stored;
    }
}

// Gives the object as this reader sees it, or nothing when the id is unknown. An empty reader, a
// user without data yet, owns nothing and so gets the view of others.
std::optional<Object> Read(Desk& desk, const std::string& id, const std::string& reader) {
    const auto place = FindPlace(desk, id);
    if (!place) return {};
    const bool isOwn = place->player == reader;
    Object object{.class_ = place->class_, .id = id, .updated = place->updated, .isWritable = isOwn || place->class_ == "Profile"};
    for (const auto& [key, value] : desk.db.All<std::string, std::string>("SELECT key, value FROM fields WHERE object = ?", id)) {
        // Stored fields without a rule are left out, so the server can keep rows of its own beside
        // the player's. A field that others may write but not read is hidden from them too.
        const FieldRule* rule = FindRule(place->class_, key);
        if (rule && (isOwn || rule->IsReadableByOthers())) object.fields.Set(key, ValueOf(rule->holds, value));
    }
    return object;
}

std::string TextOf(Desk& desk, const std::string& object, const char* key) {
    const auto row = desk.db.One<std::string>("SELECT value FROM fields WHERE object = ? AND key = ?", object, std::string_view(key));
    return row ? std::get<0>(*row) : std::string();
}

// ---- Writing ----

template <class T> void Write(Desk& desk, const std::string& object, const FieldRule& rule, const T& value) {
    // One row per object and key: a second write replaces the value and keeps isFound as first
    // inserted. The value column has no type, so whole numbers stay numbers and 10 ranks above 9;
    // as text, "9" would come first.
    desk.db.Run("INSERT INTO fields VALUES (?, ?, ?, ?) ON CONFLICT DO UPDATE SET value = excluded.value", object, rule.key, value,
                std::int64_t(rule.isFound));
}

// Without a wanted player the new object is its own owner: this is how the id of a "PlayerData"
// becomes the player's id. Fields that aren't new get no row until somebody writes them.
std::string MakeObject(Desk& desk, std::string_view className, const std::string& wantedPlayer) {
    const std::string id = game::Secrets::NewId(), player = wantedPlayer.empty() ? id : wantedPlayer;
    desk.db.Run("INSERT INTO objects VALUES (?, ?, ?, ?)", id, className, player, desk.Now());
    for (const FieldRule& rule : RulesOf(className)) {
        if (!rule.isNew) continue;
        if (rule.holds == Holds::whole) Write(desk, id, rule, std::int64_t(0));
        else Write(desk, id, rule, std::string_view(rule.holds == Holds::map ? "{}" : rule.holds == Holds::list ? "[]" : ""));
    }
    return id;
}

void CheckDisplayName(Desk& desk, const std::string& object, const std::string& name) {
    Require(game::IsSoundText(name, 32), Reason::refused, "a display name has at most 32 characters, and no line breaks");
    const std::string key = game::NameKey(name);
    // The object itself is left out of the search, so a player can keep the name or change only
    // its spelling. An empty key is never taken, which lets many players have no name.
    const bool isTaken = !key.empty() && desk.db.One<std::string>(
                                             "SELECT object FROM fields WHERE isFound = 1 AND key = ? AND value = ? AND object <> ?",
                                             std::string_view(nameKey), key, object);
    Require(!isTaken, Reason::taken, "another player has this display name");
    // The key gets a row of its own with isFound set, as the search above looks only at such rows.
    Write(desk, object, {.key = nameKey, .isFound = true}, key);
}

// A profile names only identities by which its player signs in, so that nobody takes another's.
void CheckLinkedId(Desk& desk, const std::string& player, std::string_view key, const std::string& digest) {
    // Finds the kind of sign-in that this field stands for, derives the user name from the digest,
    // and asks whose user that is. A name that nobody has gives an empty player, which never
    // equals the owner. An empty digest clears the field and passes.
    for (const auto& kind : core::Enumerators<wire::objects::AccountLink>())
        if (const auto link = wire::objects::AccountLink(kind.value); wire::objects::ProfileKeyOf(link) == key)
            Require(digest.empty() || PlayerOf(desk, FindUser(desk, wire::objects::DerivedName(link, digest))) == player, Reason::refused,
                    "the player doesn't sign in by this identity");
}

std::string SignInvitation(Desk& desk, const std::string& invitation, const std::string& sender, const std::string& to) {
    Json content = Json::Parse(invitation, "invite");
    Require(content.IsObject(), Reason::badInput, "an invitation is an object");
    // Counted for each pair of sender and receiver, so writing to one player doesn't use up the
    // invitations to another.
    Require(desk.Take("invite " + sender + to, 10, std::chrono::minutes(1)), Reason::tooFast, "too many invitations to one player");
    const std::string profile = TextOf(desk, sender, "profileId");
    // The name comes from the sender's stored profile, so it is the one that passed
    // CheckDisplayName. The size is checked after this, on the text that will be stored.
    content.Set("name", profile.empty() ? "" : TextOf(desk, profile, "displayName"));
    const std::string text = core::ToJson(content);
    Require(text.size() <= maxInviteBytes, Reason::tooBig, "an invitation has at most 4 KB");
    return text;
}

bool IsOfKind(const Json& value, Holds holds) {
    switch (holds) {
        case Holds::text: return value.IsText();
        case Holds::whole:
            // Numbers must fit 32 bits although they are kept in 64: 2147483647 passes, 2147483648
            // doesn't.
            return value.is == Json::Is::whole && value.whole >= std::numeric_limits<std::int32_t>::min() &&
                   value.whole <= std::numeric_limits<std::int32_t>::max();
        case Holds::map: return value.IsObject();
        case Holds::list: return value.IsList();
        // A save can't set pointers; Create writes its links directly, without this check.
        case Holds::pointer: return false;
    }
    return false;
}

// The player who changes an object.
struct Writer {
    std::string player;
    bool isOwn = false;
};

// Replaces one field. The right to do so and the kind of value are checked before the content, and
// the content checks may have effects of their own: a display name also stores its key, an
// invitation is rewritten, and a new identity takes the player over.
void Set(Desk& desk, const std::string& object, const Place& place, const Writer& writer, const std::string& key, const Json& value) {
    const FieldRule* rule = FindRule(place.class_, key);
    Require(rule, Reason::badInput, "there is no such field");
    // Fields to which others may add one are not open to them here; those go through Add.
    const bool isAllowed = writer.isOwn ? rule->own == FieldRule::Own::write : rule->others == FieldRule::Others::write;
    Require(isAllowed, Reason::refused, "this player may not change this field");
    Require(IsOfKind(value, rule->holds), Reason::badInput, "this field holds something else");
    if (rule->holds == Holds::whole) return Write(desk, object, *rule, value.whole);
    std::string text = value.IsText() ? value.text : core::ToJson(value);
    Require(text.size() <= maxFieldBytes, Reason::tooBig, "a field has at most 1 MB");
    // The linked id is checked against the owner of the object, not the writer. Saving the same
    // currentIdentity again is no takeover, so the other sessions stay as they are.
    if (key == "displayName") CheckDisplayName(desk, object, text);
    else if (key.ends_with("Id")) CheckLinkedId(desk, place.player, key, text);
    else if (key == "invite") text = SignInvitation(desk, text, writer.player, place.player);
    else if (key == "currentIdentity" && text != TextOf(desk, object, "currentIdentity")) TakeOver(desk, place.player);
    // Applies to maps and lists as well, by their JSON text. Invitations are exempt, having their
    // own limit of 4 KB.
    if (place.class_ == "Profile" && key != "invite")
        Require(game::IsSoundText(text, 512), Reason::refused, "this text is too long for a profile");
    Write(desk, object, *rule, text);
}

// Changes a number by an amount, so that votes of several players add up instead of replacing each
// other. Owners may add any amount within range to fields they can write; others may add exactly
// 1.
void Add(Desk& desk, const std::string& object, const Place& place, const Writer& writer, const std::string& key, std::int64_t amount) {
    const FieldRule* rule = FindRule(place.class_, key);
    Require(rule && rule->holds == Holds::whole, Reason::badInput, "there is no such number");
    if (writer.isOwn) Require(rule->own == FieldRule::Own::write, Reason::refused, "players can't vote for or report themselves");
    else {
        Require(rule->others == FieldRule::Others::readAndAddOne, Reason::refused, "this player may not change this field");
        Require(amount == 1, Reason::refused, "every vote counts once");
        // One count for all votes of the writer, whatever the object or field.
        Require(desk.Take("judge " + writer.player, 30, std::chrono::hours(1)), Reason::tooFast, "too many votes in an hour");
    }
    const auto row = desk.db.One<std::int64_t>("SELECT value FROM fields WHERE object = ? AND key = ?", object, rule->key);
    const std::int64_t most = std::numeric_limits<std::int32_t>::max();
    Require(std::abs(amount) <= most, Reason::badInput, "this is too much");
    // A missing row counts as 0, and the sum stops at the limits instead of failing: 2147483000 +
    // 1000 is stored as 2147483647.
    Write(desk, object, *rule, std::clamp((row ? std::get<0>(*row) : 0) + amount, -most, most));
}

void CheckSize(Desk& desk, const std::string& player) {
    // The cast makes length count bytes instead of characters, so "é" counts as 2. A number counts
    // by its digits: 1000 as 4. The sum always gives one row, so the result can be used without a
    // check.
    const auto [bytes] = *desk.db.One<std::int64_t>(
        "SELECT ifnull(sum(length(CAST(value AS BLOB))), 0) FROM fields JOIN objects ON id = object WHERE player = ?", player);
    Require(bytes <= maxPlayerBytes, Reason::tooBig, "a player's objects have at most 4 MB together");
}

// ---- Looking up ----

std::vector<std::string> Ids(const std::vector<std::tuple<std::string>>& rows) {
    std::vector<std::string> ids;
    for (const auto& [id] : rows) ids.push_back(id);
    return ids;
}

// Turns a query into ids, without looking at their class or whether they exist; Find sorts that
// out. With no key the values are the ids themselves, and with "highest" the values are not used.
std::vector<std::string> LookUp(Desk& desk, const wire::objects::Query& wanted) {
    if (wanted.key.empty()) return wanted.values;
    const FieldRule* rule = FindRule(wanted.class_, wanted.key);
    Require(rule && rule->isFound, Reason::refused, "nothing is looked up by this field");
    // Brings -5 to 0 and 500 to 100. In a search by values the limit holds for each value, not for
    // all together.
    const std::int64_t limit = std::clamp(wanted.limit, 0, 100);
    if (wanted.match == wire::objects::Match::highest) {
        Require(rule->holds == Holds::whole, Reason::badInput, "only numbers are ranked");
        return Ids(desk.db.All<std::string>(
            "SELECT object FROM fields WHERE isFound = 1 AND key = ? ORDER BY value DESC, object DESC LIMIT ?", rule->key, limit));
    }
    Require(rule->holds != Holds::whole, Reason::badInput, "nobody is looked up by a number");
    const bool isPrefix = wanted.match == wire::objects::Match::begins;
    std::vector<std::string> found;
    // Empty values are skipped: new objects have empty texts, so one such value would match all of
    // them. A prefix is searched as a range that ends with the highest UTF-8 character: "ann"
    // finds "ann" and "anna", but not "ano".
    for (const std::string& value : wanted.values)
        if (!value.empty())
            for (std::string& id : Ids(desk.db.All<std::string>(
                     "SELECT object FROM fields WHERE isFound = 1 AND key = ? AND value >= ? AND value <= ? ORDER BY value, object LIMIT ?",
                     rule->key, value, isPrefix ? value + "\xf4\x8f\xbf\xbf" : value, limit)))
                found.push_back(std::move(id));
    return found;
}

}  // namespace

// Makes the "PlayerData" first and then the "Profile", at most one of each for a player. A
// repeated request gets the object that is already there.
ObjectList Create(Desk& desk, const wire::objects::Create& wanted) {
    std::string player = PlayerOf(desk, desk.userId);
    if (wanted.class_ == "PlayerData") {
        if (player.empty()) SetPlayer(desk, desk.userId, player = MakeObject(desk, wanted.class_, {}));
        return {{*Read(desk, player, player)}};
    }
    Require(wanted.class_ == "Profile", Reason::badInput, "there is no such class");
    Require(!player.empty(), Reason::notFound, "the player has no data yet");
    std::string profile = TextOf(desk, player, "profileId");
    // True as well when the stored id is empty or its object is gone. The two objects then name
    // each other, and the rules must have both keys, as the results of FindRule are used
    // unchecked.
    if (!FindPlace(desk, profile)) {
        profile = MakeObject(desk, wanted.class_, player);
        Write(desk, profile, *FindRule("Profile", "playerDataId"), player);
        Write(desk, player, *FindRule("PlayerData", "profileId"), profile);
    }
    return {{*Read(desk, profile, player)}};
}

ObjectList Find(Desk& desk, const wire::objects::Query& wanted) {
    Require(wanted.values.size() <= 100 && wanted.include.size() <= 2, Reason::tooBig, "at most 100 at a time");
    const std::string reader = PlayerOf(desk, desk.userId);
    ObjectList list;
    // Unknown ids and objects of another class are dropped silently, so the answer can be shorter
    // than the list of ids.
    for (const std::string& id : LookUp(desk, wanted))
        if (auto object = Read(desk, id, reader); object && object->class_ == wanted.class_ && list.objects.size() < 100)
            list.objects.push_back(std::move(*object));
    // The number found is fixed before anything is appended, so included objects are not expanded
    // in turn. With 100 found and 2 keys the list has at most 300 objects. The ids come from
    // fields that the reader may see.
    for (std::size_t i = 0, found = list.objects.size(); i < found; ++i)
        for (const std::string& key : wanted.include)
            if (auto other = Read(desk, list.objects[i].fields[key].Text(), reader)) list.objects.push_back(std::move(*other));
    return list;
}

wire::objects::Saved Save(Desk& desk, const wire::objects::Save& wanted, const Changed& tell) {
    const auto place = FindPlace(desk, wanted.id);
    Require(place && place->class_ == wanted.class_, Reason::notFound, "there is no such object");
    Writer writer{PlayerOf(desk, desk.userId)};
    Require(!writer.player.empty(), Reason::refused, "the player has no data yet");
    writer.isOwn = writer.player == place->player;
    // A session that was left can't change the player's own objects any more, but can still vote
    // for or write to others.
    Require(!writer.isOwn || !HasLeft(desk), Reason::refused, "the player now uses another device");
    // Setting comes before adding: a field set to 5 with 2 added in the same call ends as 7.
    for (std::size_t i = 0; i < wanted.set.Size(); ++i) Set(desk, wanted.id, *place, writer, wanted.set.keys[i], wanted.set.items[i]);
    for (const auto& [key, amount] : wanted.add) Add(desk, wanted.id, *place, writer, key, amount);
    // The owner's total counts, even when somebody else wrote, and it is taken after the writes so
    // that it includes them.
    CheckSize(desk, place->player);
    // The time grows with each save, even if the clock stands still or goes back: after 1000, a
    // save at 990 gets 1001.
    const std::int64_t now = std::max(desk.Now(), place->updated + 1);
    desk.db.Run("UPDATE objects SET updated = ? WHERE id = ?", now, wanted.id);
    // The profile is read after the new time is stored, and everything the message needs is copied
    // now, since it is sent later without the desk.
    if (place->class_ == "Profile")
        desk.after([tell, users = UsersOf(desk, place->player), own = *Read(desk, wanted.id, place->player)] { tell(users, own); });
    return {now};
}

}  // namespace services::objects
