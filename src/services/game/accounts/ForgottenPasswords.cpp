/*
 * Lets a player replace a forgotten password with a six-digit code sent to the account's e-mail
 * address. MailCode stores a code under the address's NameKey and has it mailed through
 * desk.after, Check judges a try before any work is spent on the new password, and Reset compares
 * the code again, stores the new hash and drops the code. They share one map of codes, which is
 * touched only under the mutex.
 */
#include "services/game/accounts/ForgottenPasswords.h"

#include "services/game/accounts/Names.h"
#include "services/game/accounts/SignIns.h"

namespace services::game {

namespace {

std::string NewCode() {
    // Fifteen hex digits are 60 bits, so stoull can't overflow, and the remainder favours no code
    // noticeably.
    const std::uint64_t random = std::stoull(Secrets::NewToken().substr(0, 15), nullptr, 16);
    const std::string digits = std::to_string(random % 1'000'000);
    return std::string(6 - digits.size(), '0') + digits;
}

}  // namespace

void ForgottenPasswords::MailCode(Desk& desk, const wire::game::MailCode& wanted, const Mail& mail) {
    const std::string key = NameKey(wanted.email);
    const bool isSoon =
        desk.Take("code for " + key, 3, std::chrono::hours(1)) && desk.Take("codes from " + desk.address, 20, std::chrono::hours(1));
    Require(isSoon, Reason::tooFast, "too many codes in an hour");
    const auto account = desk.db.One<std::string>("SELECT email FROM accounts WHERE emailKey = ? AND emailKey <> ''", key);
    // The limits above are charged first and nothing is thrown here, so an address without an
    // account gets the same answer as one with it.
    if (!account) return;
    const Steady now = desk.office.clock.SteadyNow();
    const std::lock_guard lock(mutex);
    std::erase_if(codes, [&](const auto& c) { return c.second.until < now; });
    const Code& code = codes[key] = {NewCode(), now + std::chrono::minutes(10)};
    desk.after([=, to = std::get<0>(*account), text = code.code] { mail(to, text); });
}

void ForgottenPasswords::Check(const wire::game::ResetPassword& wanted, Steady now) {
    const std::lock_guard lock(mutex);
    const auto code = codes.find(NameKey(wanted.email));
    // The order matters: only a code that exists and is in time has its tries counted. Right tries
    // count too, and the sixth fails even with the right code.
    const bool isAlive = code != codes.end() && code->second.until >= now && ++code->second.tries <= 5;
    Require(isAlive && code->second.code == wanted.code, Reason::wrongLogin, "the code is wrong or too old");
    CheckNewPassword(wanted.password);
}

void ForgottenPasswords::Reset(Desk& desk, const wire::game::ResetPassword& wanted, const std::function<void(std::string)>& endSession) {
    const std::string key = NameKey(wanted.email);
    {
        const std::lock_guard lock(mutex);
        const auto code = codes.find(key);
        // Only the code itself is compared here. Its age and tries are judged by Check, which has
        // to come first.
        Require(code != codes.end() && code->second.code == wanted.code, Reason::wrongLogin,
                "the code is wrong or too old");  // another was mailed meanwhile
    }
    const auto account = desk.db.One<std::string>("SELECT id FROM accounts WHERE emailKey = ?", key);
    Require(account.has_value(), Reason::notFound, "there is no such account");
    desk.db.Run("UPDATE accounts SET salt = ?, password = ?, registration = '' WHERE id = ?", desk.salt, desk.passwordHash,
                std::get<0>(*account));
    EndOtherSessions(desk, std::get<0>(*account), {}, endSession);
    desk.after([this, key] {
        const std::lock_guard lock(mutex);
        codes.erase(key);
    });
}

}  // namespace services::game
