#include "services/game/accounts/MailedCodes.h"

#include "services/game/accounts/Names.h"
#include "services/game/accounts/SignIns.h"

namespace services::game {

namespace {

constexpr int mostWrongTries = 5;

std::string NewCode() {
    const std::uint64_t random = std::stoull(Secrets::NewToken().substr(0, 15), nullptr, 16);
    const std::string digits = std::to_string(random % 1'000'000);
    return std::string(6 - digits.size(), '0') + digits;
}

// Who forgot his password gets the code at the address as his account has it, or nothing.
std::string AddressFor(Desk& desk, const wire::game::MailCode& wanted) {
    if (wanted.purpose == wire::game::MailPurpose::own) return wanted.email;
    const auto account =
        desk.db.One<std::string>("SELECT email FROM accounts WHERE emailKey = ? AND emailKey <> ''", NameKey(wanted.email));
    return account ? std::get<0>(*account) : std::string();
}

}  // namespace

void MailedCodes::MailCode(Desk& desk, const wire::game::MailCode& wanted, const Mail& mail) {
    Require(wanted.purpose != Purpose::own || IsEmail(wanted.email), Reason::badInput, "this is no e-mail address");
    const std::string key = NameKey(wanted.email);
    const bool isSoon =
        desk.Take("code for " + key, 3, std::chrono::hours(1)) && desk.Take("codes from " + desk.address, 20, std::chrono::hours(1));
    Require(isSoon, Reason::tooFast, "too many codes in an hour");
    const std::string to = AddressFor(desk, wanted);
    if (to.empty()) return;
    const Steady now = desk.office.clock.SteadyNow();
    const std::lock_guard lock(mutex);
    std::erase_if(codes, [&](const auto& c) { return c.second.until < now; });
    const Code& code = codes[{wanted.purpose, key}] = {.code = NewCode(), .until = now + std::chrono::minutes(10), .usedBy = {}};
    desk.after([=, text = code.code] { mail(to, text); });
}

const MailedCodes::Code& MailedCodes::Find(const Place& place, const std::string& code, std::string_view requestId, Steady now) {
    const auto known = codes.find(place);
    const bool isAlive = known != codes.end() && known->second.until >= now && known->second.wrongTries < mostWrongTries &&
                         (known->second.usedBy.empty() || known->second.usedBy == requestId);
    const bool isRight = isAlive && known->second.code == code;
    if (isAlive && !isRight) ++known->second.wrongTries;
    Require(isRight, Reason::wrongLogin, "the code is wrong or too old");
    return known->second;
}

void MailedCodes::Check(const wire::game::CheckCode& wanted, Steady now) {
    const std::lock_guard lock(mutex);
    Find({wanted.purpose, NameKey(wanted.email)}, wanted.code, {}, now);
}

void MailedCodes::CheckOwner(const Desk& desk, const std::string& email, const std::string& code) {
    const std::string key = NameKey(email);
    if (desk.office.settings.mailServer.empty() || key.ends_with(".invalid")) return;
    const std::lock_guard lock(mutex);
    Find({Purpose::own, key}, code, desk.requestId, desk.office.clock.SteadyNow());
}

void MailedCodes::Use(Desk& desk, Purpose purpose, const std::string& email) {
    desk.after([this, place = Place{purpose, NameKey(email)}, request = desk.requestId] {
        const std::lock_guard lock(mutex);
        const auto used = codes.find(place);
        if (used == codes.end()) return;
        if (request.empty()) codes.erase(used);
        else used->second.usedBy = request;
    });
}

void MailedCodes::CheckReset(const wire::game::ResetPassword& wanted, std::string_view requestId, Steady now) {
    const std::lock_guard lock(mutex);
    Find({Purpose::forgotten, NameKey(wanted.email)}, wanted.code, requestId, now);
    CheckNewPassword(wanted.password);
}

void MailedCodes::Reset(Desk& desk, const wire::game::ResetPassword& wanted, const std::function<void(std::string)>& endSession) {
    const Place place{Purpose::forgotten, NameKey(wanted.email)};
    {
        const std::lock_guard lock(mutex);  // another may have been mailed meanwhile
        Find(place, wanted.code, desk.requestId, desk.office.clock.SteadyNow());
    }
    const auto account = desk.db.One<std::string>("SELECT id FROM accounts WHERE emailKey = ?", place.second);
    Require(account.has_value(), Reason::notFound, "there is no such account");
    desk.db.Run("UPDATE accounts SET salt = ?, password = ?, registration = '' WHERE id = ?", desk.salt, desk.passwordHash,
                std::get<0>(*account));
    EndOtherSessions(desk, std::get<0>(*account), {}, endSession);
    Use(desk, place.first, wanted.email);
}

}  // namespace services::game
