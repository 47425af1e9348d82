/*
 * Mails six-digit codes and judges the tries that come back, for forgotten passwords and for
 * addresses a player wants to use. MailCode makes or renews the code for a purpose and address,
 * the checking methods all end in Judge, and Use marks a code as spent once the call's changes are
 * safe. Codes live in one map under the mutex; expired ones stay until the next MailCode sweeps
 * them out, so Judge looks at the time itself.
 */
#include "services/game/accounts/MailedCodes.h"

#include "services/game/accounts/Names.h"
#include "services/game/accounts/SignIns.h"

namespace services::game {

namespace {

// From one address, and from all together, since six digits are soon guessed from many addresses.
constexpr int mostWrongTries = 5, allWrongTries = 30;
// The first limit is for one purpose and address asked for by one caller, the second for the same
// from all callers, the third for everything one caller asks for.
constexpr std::size_t codesAnHour = 3, allCodesAnHour = 10, codesFromAddress = 20;

std::string NewCode() {
    const std::uint64_t random = std::stoull(Secrets::NewToken().substr(0, 15), nullptr, 16);
    const std::string digits = std::to_string(random % 1'000'000);
    // Zeros in front keep six digits: 4217 becomes "004217".
    return std::string(6 - digits.size(), '0') + digits;
}

// For a forgotten password, the code goes to the address as the account has it, or nowhere.
std::string AddressFor(Desk& desk, const wire::game::MailCode& wanted) {
    // The player's own address needs no account yet, so it is taken as given.
    if (wanted.purpose == wire::game::MailPurpose::own) return wanted.email;
    const auto account =
        desk.db.One<std::string>("SELECT email FROM accounts WHERE emailKey = ? AND emailKey <> ''", NameKey(wanted.email));
    return account ? std::get<0>(*account) : std::string();
}

}  // namespace

void MailedCodes::MailCode(Desk& desk, const wire::game::MailCode& wanted, const Mail& mail) {
    Require(wanted.purpose != Purpose::own || IsEmail(wanted.email), Reason::badInput, "this is not an e-mail address");
    const std::string key = NameKey(wanted.email), what = std::string(core::NameOf(wanted.purpose)) + " code for " + key;
    const auto take = [&](const std::string& which, std::size_t times) { return desk.Take(which, times, std::chrono::hours(1)); };
    // The limit shared by all callers comes last: a caller who is over a limit of their own is
    // stopped before using any of it up.
    Require(take(what + " from " + desk.address, codesAnHour) && take("codes from " + desk.address, codesFromAddress) &&
                take(what, allCodesAnHour),
            Reason::tooFast, "too many codes in an hour");
    const std::string to = AddressFor(desk, wanted);
    if (to.empty()) return;
    const Steady now = desk.office.clock.SteadyNow();
    const std::lock_guard lock(mutex);
    std::erase_if(codes, [&](const auto& c) { return c.second.until < now; });
    // Another request must not invalidate a code that is already on its way.
    Code& code = codes[{wanted.purpose, key}];
    // A code that still works is mailed again unchanged. A new one is made only for a new entry,
    // after too many wrong tries in all, or once the old one was used; the assignment also clears
    // every counter and usedBy.
    if (code.code.empty() || code.allWrongTries >= allWrongTries || !code.usedBy.empty()) code = {.code = NewCode()};
    code.until = now + std::chrono::minutes(10);
    // Asking again gives this caller five fresh tries, but allWrongTries stays, so one code never
    // survives more than 30 wrong tries however often it is mailed.
    code.wrongTries.erase(desk.address);
    desk.after([=, text = code.code] { mail(to, text); });
}

void MailedCodes::Judge(const Place& place, const Try& made) {
    const std::lock_guard lock(mutex);
    const auto known = codes.find(place);
    bool isRight = false;
    if (known != codes.end()) {
        Code& code = known->second;
        // This adds a count of zero for a caller not seen before. The counts go away together with
        // the code.
        int& wrongTries = code.wrongTries[made.address];
        const bool isAlive = code.until >= made.now && wrongTries < mostWrongTries && code.allWrongTries < allWrongTries &&
                             (code.usedBy.empty() || code.usedBy == made.requestId);
        isRight = isAlive && code.code == made.code;
        // Only wrong tries against a live code cost anything. A right one is free, so the same
        // code can pass CheckCode first and the real call afterwards. After five wrong tries the
        // caller is refused even with the right code.
        if (isAlive && !isRight) {
            ++wrongTries;
            ++code.allWrongTries;
        }
    }
    Require(isRight, Reason::wrongLogin, "the code is wrong or too old");
}
void MailedCodes::Judge(const Place& place, const std::string& code, const Desk& desk) {
    // Try only refers to the code and the address, so it must not be kept beyond this call.
    Judge(place, {code, desk.address, desk.requestId, desk.office.clock.SteadyNow()});
}

void MailedCodes::Check(const Desk& desk, const wire::game::CheckCode& wanted) {
    Judge({wanted.purpose, NameKey(wanted.email)}, wanted.code, desk);
}

void MailedCodes::CheckOwner(const Desk& desk, const std::string& email, const std::string& code) {
    const std::string key = NameKey(email);
    // The ending ".invalid" is reserved and never resolves, so no code could arrive there. NameKey
    // has already made the letters small.
    if (desk.office.settings.mailServer.empty() || key.ends_with(".invalid")) return;
    Judge({Purpose::own, key}, code, desk);
}

void MailedCodes::Use(Desk& desk, Purpose purpose, const std::string& email) {
    // This runs later, so the place and the request id are copied; this object must still exist
    // then.
    desk.after([this, place = Place{purpose, NameKey(email)}, request = desk.requestId] {
        const std::lock_guard lock(mutex);
        const auto used = codes.find(place);
        if (used == codes.end()) return;
        // An empty usedBy means unused. Without a request id the code therefore has to be erased,
        // or it would work again; with one it stays, so that Judge lets the same request repeat.
        if (request.empty()) codes.erase(used);
        else used->second.usedBy = request;
    });
}

void MailedCodes::CheckReset(const wire::game::ResetPassword& wanted, const std::string& address, std::string_view requestId, Steady now) {
    // The code is judged before the password, so a caller without the code learns nothing about
    // the password rules.
    Judge({Purpose::forgotten, NameKey(wanted.email)}, {wanted.code, address, requestId, now});
    CheckNewPassword(wanted.password);
}

void MailedCodes::Reset(Desk& desk, const wire::game::ResetPassword& wanted, const std::function<void(std::string)>& endSession) {
    const Place place{Purpose::forgotten, NameKey(wanted.email)};
    Judge(place, wanted.code, desk);  // another may have been mailed meanwhile
    const auto account = desk.db.One<std::string>("SELECT id FROM accounts WHERE emailKey = ?", place.second);
    Require(account.has_value(), Reason::notFound, "there is no such account");
    // The desk must already hold the salt and hash of the new password; they are not computed
    // here.
    desk.db.Run("UPDATE accounts SET salt = ?, password = ?, registration = '' WHERE id = ?", desk.salt, desk.passwordHash,
                std::get<0>(*account));
    EndOtherSessions(desk, std::get<0>(*account), {}, endSession);
    // This comes last, so a call that fails above leaves the code usable.
    Use(desk, place.first, wanted.email);
}

}  // namespace services::game
