/*
 * Signs players in and keeps their sessions as digests of an access and a refresh token. For a
 * password, SaltFor() makes the checks that come before hashing, the hash then arrives as
 * desk.passwordHash with desk.salt, and SignIn() checks again, since other calls may have run in
 * between. SignIn() finds or makes the account, refuses a banned one and opens a session;
 * RefreshSession() swaps both tokens of that session. Linking follows the same path through
 * CheckLink() and LinkIdentity().
 */
#include "services/game/accounts/SignIns.h"

#include "services/game/accounts/Accounts.h"
#include "services/game/accounts/Names.h"

namespace services::game {

using wire::game::AccountLink;

namespace {

// In milliseconds: 30 days are 2,592,000,000, too many for 32 bits, so second has to stay a 64-bit
// type.
constexpr std::int64_t second = 1000, refreshLife = 30 * 86400 * second;
constexpr std::int64_t clockMayDiffer = 3600 * second;  // a session that ends later than possible was made while the clock was wrong

struct Login {
    std::string account, salt, password;
    bool isBanned = false;
};

// An id in the form of an address is looked up among addresses only, any other among user names
// only. Accounts made by FindOrMake() have a user name but no password, so the second query passes
// them over.
std::optional<Login> FindLogin(Desk& desk, const std::string& emailOrUserName) {
    const auto row =
        IsEmail(emailOrUserName)
            ? desk.db.One<std::string, std::string, std::string, std::int64_t>(
                  "SELECT id, salt, password, banned FROM accounts WHERE emailKey = ?", NameKey(emailOrUserName))
            : desk.db.One<std::string, std::string, std::string, std::int64_t>(
                  "SELECT id, salt, password, banned FROM accounts WHERE userNameKey = ? AND password <> ''", NameKey(emailOrUserName));
    if (!row) return {};
    return Login{std::get<0>(*row), std::get<1>(*row), std::get<2>(*row), std::get<3>(*row) != 0};
}

// Sets the bounds for an id: 16 to 128 characters for a guest, 1 to 128 for other kinds, and no
// lower bound for a user name, which then has to be found or pass as an address.
void CheckId(Desk& desk, AccountLink kind, const std::string& id) {
    Require(!core::NameOf(kind).empty(), Reason::badInput, "there is no such kind of sign-in");
    Require(id.size() <= 128, Reason::refused, "an id has at most 128 characters");
    Require(kind == AccountLink::username || id.size() >= (kind == AccountLink::guest ? 16 : 1), Reason::refused, "this id is too short");
    const bool isChecked = kind == AccountLink::guest || kind == AccountLink::username;
    Require(isChecked || desk.office.settings.uncheckedSignIn, Reason::refused, "this kind of sign-in is off on this server");
}

SignedIn StartSession(Desk& desk, const std::string& account, const std::string& sessionId, std::int64_t accessUntil,
                      const std::string& token, const std::string& refresh) {
    // In seconds and by desk.Now(), for the player; accessUntil is in milliseconds and by
    // desk.Real(). Mixing the two would end sessions at the wrong time.
    const std::int64_t expires = desk.Now() / second + wire::game::sessionSeconds;
    const auto [userName] = *desk.db.One<std::string>("SELECT userName FROM accounts WHERE id = ?", account);
    return {{token, refresh, account, expires},
            {desk.office.secrets.DigestOf(token), account, sessionId, ShownUserName(userName), accessUntil}};
}

SignedIn NewSession(Desk& desk, const std::string& account) {
    const std::string id = Secrets::NewId(), token = Secrets::NewToken(), refresh = Secrets::NewToken();
    const std::int64_t accessUntil = desk.Real() + wire::game::sessionSeconds * second;
    // Only digests are stored, so the plain tokens exist nowhere but in the answer.
    desk.db.Run("INSERT INTO sessions (id, account, access, accessUntil, refresh, refreshUntil) VALUES (?, ?, ?, ?, ?, ?)", id, account,
                desk.office.secrets.DigestOf(token), accessUntil, desk.office.secrets.DigestOf(refresh), desk.Real() + refreshLife);
    return StartSession(desk, account, id, accessUntil, token, refresh);
}

// An address that the account already has needs no code, as when only the password changes.
void CheckEmail(Desk& desk, const wire::game::Link& wanted) {
    Require(IsEmail(wanted.id), Reason::badInput, "this is not an e-mail address");
    const std::string key = NameKey(wanted.id);
    // The new address must be neither the address nor the user name of another account. The
    // caller's own row is left out, or keeping the same address would be refused.
    Require(!desk.db.One<std::string>("SELECT id FROM accounts WHERE (emailKey = ?1 OR userNameKey = ?1) AND id <> ?2", key, desk.userId),
            Reason::taken, "another account has this e-mail address");
    const bool isOwn = desk.db.One<std::string>("SELECT id FROM accounts WHERE emailKey = ? AND id = ?", key, desk.userId).has_value();
    if (!isOwn) desk.office.codes.CheckOwner(desk, wanted.id, wanted.code);
}

// A user name that is the old address becomes the new one.
void SetEmailAndPassword(Desk& desk, const std::string& account, const std::string& email) {
    const std::string key = NameKey(email);
    // Has to run before the next update: it compares userNameKey with the old emailKey, which that
    // update overwrites.
    desk.db.Run("UPDATE accounts SET userName = ?, userNameKey = ? WHERE id = ? AND userNameKey = emailKey", email, key, account);
    // Clearing registration stops a repeated registration request from signing in with a password
    // that has been replaced.
    desk.db.Run("UPDATE accounts SET email = ?, emailKey = ?, salt = ?, password = ?, registration = '' WHERE id = ?", email, key,
                desk.salt, desk.passwordHash, account);
    desk.office.codes.Use(desk, wire::game::MailPurpose::own, email);
}

// Ties a registration to its request id and password together. Without a request id it is empty,
// which FindRegistered() never takes as a match.
std::string RegistrationOf(Desk& desk, const wire::game::SignIn& wanted) {
    return desk.requestId.empty() ? std::string() : desk.office.secrets.DigestOf(desk.requestId + wanted.password);
}

// The answer to a registration can get lost: repeating the request signs in. Empty when the account is still to be made.
std::string FindRegistered(Desk& desk, const wire::game::SignIn& wanted) {
    Require(IsEmail(wanted.id), Reason::badInput, "this is not an e-mail address");
    CheckNewPassword(wanted.password);
    const std::string request = RegistrationOf(desk, wanted);
    if (const auto old =
            desk.db.One<std::string, std::string>("SELECT id, registration FROM accounts WHERE emailKey = ?", NameKey(wanted.id))) {
        // The test for empty matters: registration is '' once the password has changed, and a
        // request without an id would equal it.
        Require(!request.empty() && std::get<1>(*old) == request, Reason::taken, "another account has this e-mail address");
        return std::get<0>(*old);
    }
    CheckUserName(desk, wanted.userName, {}, wanted.id);
    desk.office.codes.CheckOwner(desk, wanted.id, wanted.code);
    return {};
}

std::string Register(Desk& desk, const wire::game::SignIn& wanted) {
    // Looks again, although SaltFor() did: during hashing the address may have been taken, or the
    // first copy of this request may have made the account.
    if (std::string made = FindRegistered(desk, wanted); !made.empty()) return made;
    const std::string account = NewAccount(desk, wanted.userName);
    SetEmailAndPassword(desk, account, wanted.id);
    // After SetEmailAndPassword(), which empties this column.
    desk.db.Run("UPDATE accounts SET registration = ? WHERE id = ?", RegistrationOf(desk, wanted), account);
    return account;
}

// Wrong passwords block the address they come from, and not the player whose name was tried.
struct Doors {
    // One count is for this name from this address, the other for the address whatever the name,
    // which catches a caller who tries many names.
    Doors(const Desk& desk, const std::string& id)
        : ofName("login " + NameKey(id) + " from " + desk.address), ofAll("login from " + desk.address) {}
    const std::string ofName, ofAll;
};
constexpr std::size_t guesses = 10, guessesOfAll = 50;  // many may play behind one address

void RequireOpenDoor(Desk& desk, const std::string& id) {
    const Steady now = desk.office.clock.SteadyNow();
    const Doors doors(desk, id);
    Require(!desk.office.rates.IsShut(doors.ofName, now) && !desk.office.rates.IsShut(doors.ofAll, now), Reason::tooFast,
            "too many wrong passwords: wait a minute");
}

std::string CheckPassword(Desk& desk, const wire::game::SignIn& wanted) {
    RequireOpenDoor(desk, wanted.id);  // others may have guessed while this password was hashed
    const auto login = FindLogin(desk, wanted.id);
    // The salt is compared as well: if the password changed after SaltFor() ran, the hash was made
    // with the old salt and must not count.
    const bool isRight = login && !login->password.empty() && login->password == desk.passwordHash && login->salt == desk.salt;
    // An unknown name takes the same path as a wrong password, so that the answer does not tell
    // which names exist.
    if (!isRight) {
        const Doors doors(desk, wanted.id);
        desk.office.rates.Fail(doors.ofName, guesses, desk.office.clock.SteadyNow());
        desk.office.rates.Fail(doors.ofAll, guessesOfAll, desk.office.clock.SteadyNow());
        throw Refusal(Reason::wrongLogin, "name or password is wrong");
    }
    return login->account;
}

std::string FindOrMake(Desk& desk, AccountLink kind, const std::string& id) {
    const std::string digest = desk.office.secrets.DigestOf(id);
    if (const auto known =
            desk.db.One<std::string>("SELECT account FROM identities WHERE kind = ? AND digest = ?", std::int64_t(kind), digest))
        return std::get<0>(*known);
    const std::string account = NewAccount(desk, "player-" + Secrets::NewToken().substr(0, 12),
                                           desk.office.secrets.IdFor(std::string(core::NameOf(kind)) + ' ' + id));
    desk.db.Run("INSERT INTO identities VALUES (?, ?, ?)", std::int64_t(kind), digest, account);
    return account;
}

}  // namespace

std::string NewAccount(Desk& desk, const std::string& userName, const std::string& wantedId) {
    Require(desk.Take("new accounts " + desk.address, std::size_t(desk.office.settings.newAccountsPerHour), std::chrono::hours(1)),
            Reason::tooFast, "too many new accounts from here");
    // The wanted id is used only while no account has it; otherwise a random one keeps the insert
    // from hitting an existing id.
    const std::string id = wantedId.empty() || HasAccount(desk, wantedId) ? Secrets::NewId() : wantedId;
    desk.db.Run("INSERT INTO accounts (id, userName, userNameKey, created) VALUES (?, ?, ?, ?)", id, userName, NameKey(userName),
                desk.Now());
    return id;
}

// size() counts bytes, so a letter that takes two bytes in UTF-8 counts as two.
void CheckNewPassword(const std::string& password) {
    Require(password.size() >= 8 && password.size() <= 128, Reason::refused, "a password has 8 to 128 characters");
}

bool NeedsPassword(const wire::game::SignIn& wanted) { return wanted.kind == AccountLink::username; }

std::string SaltFor(Desk& desk, const wire::game::SignIn& wanted) {
    CheckId(desk, wanted.kind, wanted.id);
    // No stored password is longer, see CheckNewPassword(), so this one is wrong already and gets
    // the usual answer without hashing.
    Require(wanted.password.size() <= 128, Reason::wrongLogin, "name or password is wrong");
    RequireOpenDoor(desk, wanted.id);
    // Called for its refusals alone, such as a taken address; the account it may find is not
    // needed yet.
    if (wanted.create) FindRegistered(desk, wanted);
    const auto login = wanted.create ? std::nullopt : FindLogin(desk, wanted.id);
    return login && !login->salt.empty() ? login->salt : Secrets::NewToken();
}

SignedIn SignIn(Desk& desk, const wire::game::SignIn& wanted) {
    CheckId(desk, wanted.kind, wanted.id);
    const std::string account = wanted.kind != AccountLink::username ? FindOrMake(desk, wanted.kind, wanted.id)
                                : wanted.create                      ? Register(desk, wanted)
                                                                     : CheckPassword(desk, wanted);
    // Asked after the password check, so a wrong password never reveals a ban.
    const auto [isBanned] = *desk.db.One<std::int64_t>("SELECT banned FROM accounts WHERE id = ?", account);
    Require(!isBanned, Reason::banned, "this account is banned");
    return NewSession(desk, account);
}

SignedIn RefreshSession(Desk& desk, const wire::game::Refresh& wanted) {
    const std::string old = desk.office.secrets.DigestOf(wanted.refresh);
    const std::int64_t real = desk.Real();
    // Takes the current refresh token, or the one before it for up to a minute, since the answer
    // with the new tokens can get lost. The last condition turns away a session whose end lies
    // more than 30 days and an hour ahead.
    const auto session = desk.db.One<std::string, std::string>(
        "SELECT id, account FROM sessions WHERE ((refresh = ?1 AND refreshUntil > ?2) OR (used = ?1 AND usedUntil > ?2)) AND refreshUntil "
        "< ?3",
        old, real, real + refreshLife + clockMayDiffer);
    Require(session.has_value(), Reason::signedOut, "this session has ended");
    const auto& [id, account] = *session;
    const std::string token = Secrets::NewToken(), refresh = Secrets::NewToken();
    const std::int64_t accessUntil = real + wire::game::sessionSeconds * second;
    // The right-hand sides see the old row. A token first used at second 0 is good until 60; when
    // it comes again at 50, used already equals it and usedUntil stays 60, so repeating does not
    // prolong it.
    desk.db.Run(
        "UPDATE sessions SET access = ?, accessUntil = ?, refresh = ?, refreshUntil = ?, usedUntil = iif(used = ?, usedUntil, ?), used = ? "
        "WHERE id = ?",
        desk.office.secrets.DigestOf(token), accessUntil, desk.office.secrets.DigestOf(refresh), real + refreshLife, old,
        real + 60 * second, old, id);
    return StartSession(desk, account, id, accessUntil, token, refresh);
}

// Meant to run twice, before the hash and again in LinkIdentity(), because another account may
// take the address in between.
void CheckLink(Desk& desk, const wire::game::Link& wanted) {
    CheckId(desk, wanted.kind, wanted.id);
    if (wanted.kind != AccountLink::username) return;
    CheckNewPassword(wanted.password);
    CheckEmail(desk, wanted);
}

void LinkIdentity(Desk& desk, const wire::game::Link& wanted, const std::function<void(std::string)>& endSession) {
    CheckLink(desk, wanted);
    if (wanted.kind == AccountLink::username) {
        SetEmailAndPassword(desk, desk.userId, wanted.id);
        return EndOtherSessions(desk, desk.userId, desk.sessionId, endSession);
    }
    const std::string digest = desk.office.secrets.DigestOf(wanted.id);
    const auto owner =
        desk.db.One<std::string>("SELECT account FROM identities WHERE kind = ? AND digest = ?", std::int64_t(wanted.kind), digest);
    Require(!owner || std::get<0>(*owner) == desk.userId, Reason::taken, "another account has this identity");
    const auto [count] = *desk.db.One<std::int64_t>("SELECT count(*) FROM identities WHERE account = ?", desk.userId);
    // An identity that the caller already has passes even at the limit; a new one is accepted
    // while count is at most 49.
    Require(owner || count < 50, Reason::full, "this account has too many identities");
    desk.db.Run("INSERT OR IGNORE INTO identities VALUES (?, ?, ?)", std::int64_t(wanted.kind), digest, desk.userId);
}

void EndSession(Desk& desk, const std::string& sessionId) { desk.db.Run("DELETE FROM sessions WHERE id = ?", sessionId); }

void EndOtherSessions(Desk& desk, const std::string& account, const std::string& exceptSession,
                      const std::function<void(std::string)>& endSession) {
    for (const auto& [id] : desk.db.All<std::string>("SELECT id FROM sessions WHERE account = ? AND id <> ?", account, exceptSession)) {
        // Deleting the row prevents a refresh; endSession passes the id on, so that the caller can
        // drop what it knows of the session.
        EndSession(desk, id);
        endSession(id);
    }
}

std::vector<KnownSession> SessionsThatLive(Database& db, std::int64_t real) {
    std::vector<KnownSession> sessions;
    // Rebuilds what StartSession() gave out, from the stored digests. The upper bound drops
    // sessions made under a wrong clock, and the join those without an account.
    for (const auto& [access, account, id, userName, until] : db.All<std::string, std::string, std::string, std::string, std::int64_t>(
             "SELECT access, account, s.id, userName, accessUntil FROM sessions s JOIN accounts a ON a.id = account WHERE accessUntil > ?1 "
             "AND accessUntil < ?2",
             real, real + wire::game::sessionSeconds * second + clockMayDiffer))
        sessions.push_back({access, account, id, ShownUserName(userName), until});
    return sessions;
}

// Goes by refreshUntil and not accessUntil, because a session with a spent access token can still
// be refreshed. The upper bound is the one RefreshSession() uses, so the rows deleted here are
// ones it would refuse.
void ForgetOldSessions(Desk& desk) {
    desk.db.Run("DELETE FROM sessions WHERE refreshUntil < ?1 OR refreshUntil > ?2", desk.Real(),
                desk.Real() + refreshLife + clockMayDiffer);
}

}  // namespace services::game
