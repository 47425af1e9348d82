/*
 * Reads and changes accounts and friends with SQL at the caller's desk. What a player may not do
 * ends in Require, and as a call is one transaction, a refusal also undoes what the call had
 * written before. Names are stored twice, as typed and as a key from NameKey, and compared by the
 * key. FindUser builds what others may see of a player, and ReadAccount adds what only the owner
 * gets.
 */
#include "services/game/accounts/Accounts.h"

#include "services/game/accounts/Names.h"

namespace services::game {

namespace {

// Gives the stored digest, or an empty text if the account has no such link.
std::string LinkedId(Desk& desk, const std::string& account, wire::game::AccountLink kind) {
    const auto row =
        desk.db.One<std::string>("SELECT digest FROM identities WHERE account = ? AND kind = ? LIMIT 1", account, std::int64_t(kind));
    return row ? std::get<0>(*row) : std::string();
}

std::optional<wire::game::User> FindUser(Desk& desk, const std::string& id) {
    const auto row = desk.db.One<std::string, std::string, std::string, std::string>(
        "SELECT userName, displayName, avatarUrl, metadata FROM accounts WHERE id = ?", id);
    if (!row) return {};
    const auto& [userName, displayName, avatarUrl, metadata] = *row;
    using enum wire::game::AccountLink;
    // The values go in by position, so a new member of User needs its value at the same place
    // here.
    return wire::game::User{id,
                            ShownUserName(userName),
                            displayName,
                            avatarUrl,
                            {metadata},
                            desk.office.online.Has(id),
                            LinkedId(desk, id, facebook),
                            LinkedId(desk, id, google),
                            LinkedId(desk, id, steam)};
}

void SetDisplayName(Desk& desk, const std::string& name) {
    Require(IsSoundText(name, 32), Reason::refused, "a display name has at most 32 characters, and no line breaks");
    // If NameKey leaves nothing of a name, it isn't compared, and several players can have such
    // names.
    const std::string key = NameKey(name);
    // Leaving out the player's own row lets them keep their name or change just its spelling.
    const bool isTaken =
        !key.empty() && desk.db.One<std::string>("SELECT id FROM accounts WHERE displayNameKey = ? AND id <> ?", key, desk.userId);
    Require(!isTaken, Reason::taken, "another player has this display name");
    desk.db.Run("UPDATE accounts SET displayName = ?, displayNameKey = ? WHERE id = ?", name, key, desk.userId);
}

void SetUserName(Desk& desk, const std::string& name) {
    CheckUserName(desk, name, desk.userId, std::get<0>(*desk.db.One<std::string>("SELECT email FROM accounts WHERE id = ?", desk.userId)));
    desk.db.Run("UPDATE accounts SET userName = ?, userNameKey = ? WHERE id = ?", name, NameKey(name), desk.userId);
}

}  // namespace

// A user name can be an e-mail address, which other players must not see, so it's shown as empty.
std::string ShownUserName(const std::string& userName) { return IsEmail(userName) ? std::string() : userName; }

bool HasAccount(Desk& desk, const std::string& id) {
    return desk.db.One<std::string>("SELECT id FROM accounts WHERE id = ?", id).has_value();
}

std::string DisplayNameOf(Desk& desk, const std::string& id) {
    const auto row = desk.db.One<std::string>("SELECT displayName FROM accounts WHERE id = ?", id);
    return row ? std::get<0>(*row) : std::string();
}

// Keeps the order of the ids and repeats a player whose id comes twice. Unknown ids are left out,
// so the list can be shorter than `ids` and mustn't be matched to it by position.
std::vector<wire::game::User> FindUsers(Desk& desk, const std::vector<std::string>& ids) {
    std::vector<wire::game::User> users;
    for (const std::string& id : ids)
        if (auto user = FindUser(desk, id)) users.push_back(std::move(*user));
    return users;
}

void CheckUserName(Desk& desk, const std::string& name, const std::string& account, const std::string& email) {
    Require(name.size() >= 4 && IsSoundText(name, 64), Reason::refused, "a user name has 4 to 64 characters, and no line breaks");
    const std::string key = NameKey(name);
    Require(!key.empty(), Reason::refused, "a user name needs letters");
    // ?1 is bound once and used for both columns, so a name can't equal another player's e-mail
    // address either. The row of `account` itself doesn't count.
    Require(!desk.db.One<std::string>("SELECT id FROM accounts WHERE (userNameKey = ?1 OR emailKey = ?1) AND id <> ?2", key, account),
            Reason::taken, "another player has this user name");
    // A name in the form of an address must be the account's own. Otherwise a player could take
    // the address of somebody who has no account yet.
    Require(!IsEmail(name) || key == NameKey(email), Reason::refused, "this e-mail address is not the account's");
}

wire::game::Account ReadAccount(Desk& desk) {
    auto user = FindUser(desk, desk.userId);
    // The two reads below rely on this, as they use their rows without asking whether there is
    // one.
    Require(user.has_value(), Reason::notFound, "there is no such account");
    const auto email = desk.db.One<std::string>("SELECT email FROM accounts WHERE id = ?", desk.userId);
    const auto userName = desk.db.One<std::string>("SELECT userName FROM accounts WHERE id = ?", desk.userId);
    // FindUser has emptied a name that is an e-mail address, so the stored one is put back.
    user->userName = std::get<0>(*userName);  // the caller may see it
    return {std::move(*user), std::get<0>(*email), LinkedId(desk, desk.userId, wire::game::AccountLink::custom)};
}

// Fields that are absent stay as they are. The user name goes first, so a display name sent along
// is checked after it is written.
void UpdateAccount(Desk& desk, const wire::game::UpdateAccount& change) {
    if (change.userName) SetUserName(desk, *change.userName);
    if (change.displayName) SetDisplayName(desk, *change.displayName);
    if (!change.avatarUrl) return;
    Require(change.avatarUrl->size() <= 512 && IsSoundText(*change.avatarUrl, 512), Reason::refused,
            "an avatar's text has at most 512 bytes");
    desk.db.Run("UPDATE accounts SET avatarUrl = ? WHERE id = ?", *change.avatarUrl, desk.userId);
}

wire::game::UserList ListUsers(Desk& desk, const wire::game::Users& wanted) {
    // Each player found takes four queries, one for the account and three for the links, so 100
    // ids make 400.
    Require(wanted.ids.size() <= 100, Reason::tooBig, "at most 100 players at a time");
    return {FindUsers(desk, wanted.ids)};
}

wire::game::FriendList ListFriends(Desk& desk, const wire::game::Friends& wanted) {
    // A friendship is one row for each direction, and the inner query looks for the opposite one.
    // If A has added B but B hasn't added A, A's list shows B with 1; once both have, it shows 0.
    // The limit is clamped because SQLite takes a negative LIMIT as no limit at all. The friend's
    // id settles the order of those added at the same time.
    const auto rows = desk.db.All<std::string, std::int64_t>(
        "SELECT f.friend, EXISTS (SELECT 1 FROM friends b WHERE b.owner = f.friend AND b.friend = f.owner) FROM friends f WHERE f.owner = "
        "? ORDER BY f.added DESC, f.friend LIMIT ?",
        desk.userId, std::int64_t(std::clamp(wanted.limit, 0, 50)));
    wire::game::FriendList list;
    for (const auto& [id, isMutual] : rows)
        if (auto user = FindUser(desk, id)) list.friends.push_back({std::move(*user), isMutual ? 0 : 1});
    return list;
}

void AddFriend(Desk& desk, const wire::game::AddFriend& wanted) {
    Require(wanted.id != desk.userId, Reason::refused, "players can't add themselves as friends");
    Require(HasAccount(desk, wanted.id), Reason::notFound, "there is no such player");
    const auto [count] = *desk.db.One<std::int64_t>("SELECT count(*) FROM friends WHERE owner = ?", desk.userId);
    Require(count < 1000, Reason::full, "a player has at most 1,000 friends");
    // Writes only the caller's direction; the other player's list stays as it is. OR IGNORE passes
    // over a row that the table's key refuses as a duplicate, so adding a friend again is no
    // error.
    desk.db.Run("INSERT OR IGNORE INTO friends VALUES (?, ?, ?)", desk.userId, wanted.id, desk.Now());
}

}  // namespace services::game
