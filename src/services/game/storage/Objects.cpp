/*
 * Stores JSON objects by owner, collection and key, and keeps each player's mailbox as one such
 * object. Players write through WriteObjects, which checks each object and then the sum of all,
 * and read through Select, which filters by permission. Mail takes another way: ReadMailbox parses
 * the whole mailbox, the caller changes that copy, and WriteMailbox puts it back whole. Refusals
 * are exceptions, and undoing what was already written is left to the transaction around the call.
 */
#include "services/game/storage/Objects.h"

#include <algorithm>
#include <cmath>

namespace services::game {

namespace {

constexpr std::size_t maxObjectBytes = 1 << 20;
constexpr std::int64_t maxAccountBytes = 4 << 20;

bool IsSoundName(const std::string& name) {
    return !name.empty() && name.size() <= 64 &&
           std::all_of(name.begin(), name.end(), [](char c) { return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '_'; });
}

// Players can't write this object even before it exists, when there is no writable column yet to
// stop them.
bool IsServers(const wire::game::StoredObject& o) { return o.collection == "saves" && o.key == "mailbox"; }

void WriteObject(Desk& desk, const wire::game::StoredObject& o) {
    Require(IsSoundName(o.collection) && IsSoundName(o.key), Reason::badInput, "names of objects have small letters, digits and _ only");
    Require(o.value.IsObject(), Reason::badInput, "a value is a JSON object");
    // For reading, 0 hides the object even from its owner, 1 shows it to the owner and 2 to
    // everyone, as Select compares them. Once an object is stored with write 0, later writes
    // through here are refused.
    Require(o.read >= 0 && o.read <= 2 && o.write >= 0 && o.write <= 1, Reason::badInput, "no such permission");
    Require(o.value.text.size() <= maxObjectBytes, Reason::tooBig, "an object has at most 1 MB");
    Require(o.owner.empty() || o.owner == desk.userId, Reason::refused, "this object is another's");
    const auto old = desk.db.One<std::int64_t>("SELECT writable FROM objects WHERE owner = ? AND collection = ? AND key = ?", desk.userId,
                                               o.collection, o.key);
    Require(!IsServers(o) && (!old || std::get<0>(*old) == 1), Reason::refused, "only the server writes this object");
    // The writer names the uploads it knows of, and the stored one must be among them. With "a1"
    // stored, a list of "a0" and "a1" may replace it, but "b7" alone is refused, so a save from
    // elsewhere is not overwritten unseen. A first write has nothing to follow, and an empty list
    // skips the check.
    if (old && !o.follows.empty()) {
        const auto [lies] = *desk.db.One<std::string>("SELECT value FROM objects WHERE owner = ? AND collection = ? AND key = ?",
                                                      desk.userId, o.collection, o.key);
        Require(std::ranges::count(o.follows, core::Json::Parse(lies)["upload"].Text()) > 0, Reason::taken, "another upload lies there");
    }
    desk.db.Run(
        "INSERT INTO objects VALUES (?, ?, ?, ?, ?, ?) ON CONFLICT DO UPDATE SET value = excluded.value, readable = excluded.readable, "
        "writable = excluded.writable",
        desk.userId, o.collection, o.key, o.value.text, std::int64_t(o.read), std::int64_t(o.write));
}

// Leaves out what the caller may not read.
wire::game::ObjectList Select(Desk& desk, const std::string& collection, const std::string& key, const std::string& wantedOwner,
                              std::int64_t limit) {
    const std::string owner = wantedOwner.empty() ? desk.userId : wantedOwner;
    // The lowest readable value that will do: owners need 1, others 2. Objects below it are left
    // out silently, just like those that don't exist.
    const std::int64_t needed = owner == desk.userId ? 1 : 2;
    wire::game::ObjectList list;
    for (auto& [name, value, read, write] : desk.db.All<std::string, std::string, std::int64_t, std::int64_t>(
             "SELECT key, value, readable, writable FROM objects WHERE owner = ?1 AND collection = ?2 AND (?3 = '' OR key = ?3) AND "
             "readable >= ?4 ORDER BY key LIMIT ?5",
             owner, collection, key, needed, limit))
        list.objects.push_back({collection, name, {std::move(value)}, std::int32_t(read), std::int32_t(write), owner});
    return list;
}

using Mails = core::Dict<core::JsonText>;

Mails ReadMailbox(Desk& desk, const std::string& userId) {
    Mails mails;
    // A player who never had mail has no row, which reads as an empty mailbox.
    if (const auto row =
            desk.db.One<std::string>("SELECT value FROM objects WHERE owner = ? AND collection = 'saves' AND key = 'mailbox'", userId))
        core::FromJson(std::get<0>(*row), mails);
    return mails;
}

void WriteMailbox(Desk& desk, const std::string& userId, const Mails& mails) {
    // Readable 1 and writable 0 let the owner read the mailbox with ReadObject while WriteObject
    // refuses it.
    desk.db.Run("INSERT INTO objects VALUES (?, 'saves', 'mailbox', ?, 1, 0) ON CONFLICT DO UPDATE SET value = excluded.value", userId,
                core::ToJson(mails));
}

}  // namespace

void WriteObjects(Desk& desk, const std::vector<wire::game::StoredObject>& objects) {
    Require(objects.size() <= 10, Reason::tooBig, "at most 10 objects at a time");
    for (const wire::game::StoredObject& o : objects) WriteObject(desk, o);
    // Summed after the writes, so a replaced object counts with its new size only. The cast makes
    // length() count bytes, since for text it counts characters: "é" is one character but two
    // bytes. The mailbox counts too.
    const auto [bytes] =
        *desk.db.One<std::int64_t>("SELECT ifnull(sum(length(CAST(value AS BLOB))), 0) FROM objects WHERE owner = ?", desk.userId);
    Require(bytes <= maxAccountBytes, Reason::tooBig, "a player's objects have at most 4 MB together");
}

wire::game::ObjectList ReadObject(Desk& desk, const wire::game::ReadObject& wanted) {
    // Select takes an empty key for the whole collection, so it must not get that far.
    Require(!wanted.key.empty(), Reason::badInput, "which object?");
    return Select(desk, wanted.collection, wanted.key, wanted.owner, 1);
}

wire::game::ObjectList ListObjects(Desk& desk, const wire::game::ListObjects& wanted) {
    return Select(desk, wanted.collection, {}, wanted.owner, std::clamp(wanted.limit, 0, 10));
}

bool IsReward(const core::Json& reward) {
    const std::string_view types[] = {"Resource", "ItemBag", "Costume", "Character", "Durable", "Expertise"};
    const double value = reward["Value"].Number();
    // Exactly three members, so nothing besides Type, ID and Value fits in. Value must be whole:
    // 2.5 differs from its floor of 2 and fails.
    return reward.Size() == 3 && std::ranges::count(types, reward["Type"].Text()) > 0 && !reward["ID"].Text().empty() && value >= 1 &&
           value <= 2'147'483'647 && value == std::floor(value);
}

void SendMail(Desk& desk, const std::string& userId, const std::vector<wire::game::Mail>& sent) {
    Mails mails = ReadMailbox(desk, userId);
    // Mails are keyed by InstantID: one sent again under the same key replaces the earlier one
    // instead of doubling it.
    for (const wire::game::Mail& mail : sent) mails[mail.InstantID].text = core::ToJson(mail);
    WriteMailbox(desk, userId, mails);
}

void ClaimMails(Desk& desk, const std::vector<std::string>& keys) {
    Mails mails = ReadMailbox(desk, desk.userId);
    // Only the copy in memory changes here. One missing key throws before WriteMailbox, so the
    // stored mailbox keeps all its mails. A key given twice fails the second time.
    for (const std::string& key : keys) Require(mails.Remove(key), Reason::notFound, "this mail is gone: read the mailbox again");
    Require(!keys.empty(), Reason::badInput, "which mails?");
    WriteMailbox(desk, desk.userId, mails);
}

}  // namespace services::game
