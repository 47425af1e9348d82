/*
 * Ties user names to accounts, and accounts to the player whose data they share. A name is either
 * typed by a person or derived from another identity, and KindOf tells which from the name alone.
 * New accounts are stored with the salt and hash that were put on the desk before, after which
 * signing in is left to the game's accounts. An account has no player until Create or Link gives
 * it one, and the functions here show that as an empty id.
 */
#include "services/objects/Users.h"

#include <algorithm>

#include "services/game/accounts/Accounts.h"
#include "services/game/accounts/Names.h"

namespace services::objects {

using wire::objects::AccountLink;

namespace {

// The kind that a derived user name begins with.
AccountLink KindOf(const std::string& username) {
    // A derived name has the form kind, point, 64 hex digits, "@" and the mail domain. Names with
    // another ending count as typed.
    const std::string end = '@' + std::string(wire::objects::mailDomain);
    if (!game::NameKey(username).ends_with(end)) return AccountLink::username;
    const std::size_t point = username.find('.');
    const auto kind = core::ValueOf<AccountLink>(username.substr(0, point));
    // Without a point this gives an empty digest instead of running past the end, and the name is
    // refused below.
    const std::string digest = username.substr(std::min(point, username.size() - 1) + 1);
    // The first character that isn't a small hex digit must stand at 64, where the "@" belongs;
    // capital digits are refused.
    const bool isDigest = digest.size() == 64 + end.size() && digest.find_first_not_of("0123456789abcdef") == 64;
    // A name with this ending that doesn't fit throws, so it can't pass as a typed one.
    Require(kind && *kind != AccountLink::username && isDigest, Reason::badInput, "no player has such a name");
    return *kind;
}

wire::game::SignIn AsSignIn(const std::string& username, const std::string& password) {
    return {.kind = wire::game::AccountLink::username, .id = username, .password = password};
}

// Callers look for the name first. The password itself is only checked against the rules for new
// ones; what is stored is the hash from the desk.
std::string MakeUser(Desk& desk, const std::string& username, const std::string& password, const std::string& email) {
    if (KindOf(username) == AccountLink::username) game::CheckUserName(desk, username, {}, username);
    game::CheckNewPassword(password);
    Require(email.size() <= 128 && game::IsSoundText(email, 128), Reason::badInput, "this is not an e-mail address");
    const std::string account = game::NewAccount(desk, username);
    // The user signs in by user name alone, even where that is an address.
    desk.db.Run("UPDATE accounts SET email = ?, emailKey = ?, salt = ?, password = ? WHERE id = ?", email,
                game::IsEmail(username) ? game::NameKey(username) : std::string(), desk.salt, desk.passwordHash, account);
    return account;
}

}  // namespace

// Searches by the key of the name, so spellings with the same key find the same account.
std::string FindUser(Desk& desk, const std::string& username) {
    const auto row = desk.db.One<std::string>("SELECT id FROM accounts WHERE userNameKey = ?", game::NameKey(username));
    return row ? std::get<0>(*row) : std::string();
}

AccountLink CheckKind(const Settings& settings, const std::string& username) {
    const AccountLink kind = KindOf(username);
    Require(kind == AccountLink::guest || kind == AccountLink::username || settings.uncheckedSignIn, Reason::refused,
            "this kind of sign-in is off on this server");
    return kind;
}

game::SignedIn Login(Desk& desk, const wire::objects::Login& wanted) {
    return game::SignIn(desk, AsSignIn(wanted.username, wanted.password));
}

game::SignedIn SignUp(Desk& desk, const wire::objects::SignUp& wanted) {
    // A name that exists already is no error: the call goes on exactly like Login, so a repeated
    // sign-up works.
    if (FindUser(desk, wanted.username).empty()) MakeUser(desk, wanted.username, wanted.password, wanted.email);
    return game::SignIn(desk, AsSignIn(wanted.username, wanted.password));
}

wire::objects::Linked Link(Desk& desk, const wire::objects::Link& wanted) {
    const std::string player = PlayerOf(desk, desk.userId);
    Require(!player.empty(), Reason::notFound, "the player has no data yet");
    if (const std::string known = FindUser(desk, wanted.username); !known.empty()) {
        // A user who has signed up but has no data counts as another player here, since an empty
        // id differs from the caller's.
        Require(PlayerOf(desk, known) == player, Reason::taken, "another player has this name");
        return {known};  // a repeated request
    }
    // With 49 names one more is accepted, with 50 none.
    Require(UsersOf(desk, player).size() < 50, Reason::full, "this player has too many names");
    const std::string account = MakeUser(desk, wanted.username, wanted.password, wanted.username);
    SetPlayer(desk, account, player);
    return {account};
}

wire::objects::ObjectList ReadUser(Desk& desk, const core::Json&) {
    const auto row = desk.db.One<std::string, std::string, std::int64_t>("SELECT userName, email, created FROM accounts WHERE id = ?",
                                                                         desk.userId);
    Require(row.has_value(), Reason::notFound, "there is no such user");
    const auto& [username, email, created] = *row;
    wire::objects::Object user{.class_ = "User", .id = desk.userId, .updated = created, .isWritable = true};
    user.fields.Set("username", username).Set("email", email);
    // The field is missing, not empty, until the user has data.
    if (const std::string player = PlayerOf(desk, desk.userId); !player.empty()) user.fields.Set("playerDataId", player);
    return {{user}};
}

std::string PlayerOf(Desk& desk, const std::string& account) {
    const auto row = desk.db.One<std::string>("SELECT player FROM users WHERE account = ?", account);
    return row ? std::get<0>(*row) : std::string();
}

std::vector<std::string> UsersOf(Desk& desk, const std::string& player) {
    std::vector<std::string> users;
    for (const auto& [account] : desk.db.All<std::string>("SELECT account FROM users WHERE player = ?", player)) users.push_back(account);
    return users;
}

void TakeOver(Desk& desk, const std::string& player) {
    // Covers the sessions of all users of the player, not just of the caller's. Some may be marked
    // already, hence the IGNORE. Sessions that begin later are not marked, so signing in again
    // lets a device save.
    desk.db.Run("INSERT OR IGNORE INTO leftSessions SELECT id FROM sessions JOIN users USING (account) WHERE player = ? AND id <> ?",
                player, desk.sessionId);
}

bool HasLeft(Desk& desk) { return desk.db.One<std::string>("SELECT id FROM leftSessions WHERE id = ?", desk.sessionId).has_value(); }

void SetPlayer(Desk& desk, const std::string& account, const std::string& player) {
    // An account can have one player only, so a second row for it fails. Create and Link call this
    // just for accounts that have none.
    desk.db.Run("INSERT INTO users VALUES (?, ?)", account, player);
}

}  // namespace services::objects
