/*
 * Asks a server for the age that belongs to a name and card number, and decides whether that
 * player may play now. Adults may always play, while younger players depend on MayMinorsPlay. The
 * name and number are stored in the player's record separately, by SaveRealnameAuthen; checking
 * them does not save them.
 */
#include "screens/frontend/platform/ChineseAccountService.h"

#include <chrono>

#include "core/NumberText.h"
#include "engine/Log.h"
#include "engine/Web.h"
#include "foundation/settings/ZarnikSetting.h"
#include "foundation/time/Time.h"
#include "player/api/BucketUserData.h"
#include "player/tools/UtilsRecord.h"

namespace {

constexpr const char *realName = "RealName", *cardID = "CardID";
constexpr int youngest = 12;

// Percent-encodes everything but ASCII letters and digits, byte by byte. A space, 0x20, becomes
// "%20", and a Chinese character in UTF-8 becomes three such groups.
std::string Encoded(std::string_view text) {
    constexpr char digits[] = "0123456789ABCDEF";
    std::string out;
    for (const char c : text) {
        const bool isPlain = (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
        if (isPlain) {
            out += c;
        } else {
            out += '%';
            // char may be signed; the mask drops the sign bits that the shift brings in.
            out += digits[(c >> 4) & 15];
            out += digits[c & 15];
        }
    }
    return out;
}

}  // namespace

bool ChineseAccountService::MayMinorsPlay(std::int64_t unixTime) {
    using namespace std::chrono;
    // Shifted before the day is taken, because the date in China can be ahead: Friday 17:00 UTC is
    // already Saturday there. Friday 12:30 UTC gives 20:30 and passes, 13:00 UTC gives 21:00 and
    // does not.
    const sys_seconds inChina{seconds(unixTime) + hours(8)};
    const weekday day(floor<days>(inChina));
    const bool isEvening = floor<hours>(inChina - floor<days>(inChina)) == hours(20);
    return isEvening && (day == Friday || day == Saturday || day == Sunday);
}

void ChineseAccountService::OnCheckname(const std::string& name, const std::string& card, std::function<void(int, bool)> done) {
    const std::string& server = ZarnikSetting::Instance().BuildData().StrapiDomian;
    // Unencrypted requests are accepted just for a server on this machine.
    if (!server.starts_with("https://") && !server.starts_with("http://127.0.0.1:")) {
        engine::LogError("names and card numbers are not sent over an unencrypted connection");
        return done(0, false);
    }
    const std::string address = server + "/realname/check?name=" + Encoded(name) + "&cardid=" + Encoded(card);
    engine::SendWeb({.address = address}, [done = std::move(done)](const engine::WebAnswer& answer) {
        // A failed request and an answer that is not a number both count as age 0. So 11 is
        // reported as 0, 15 depends on the hour, and 18 may play.
        const int age = answer.IsOk() ? core::ReadWhole<std::int32_t>(answer.bytes).value_or(0) : 0;
        if (age < youngest) return done(0, false);
        done(age, age >= grownUp || MayMinorsPlay(Service::Time::TimeServer::master.UnixTime()));
    });
}

bool ChineseAccountService::IsSignRealnameAuthen() {
    return Owner::User && !Owner::Tools()->Record->GetContacts(realName).empty() && !Owner::Tools()->Record->GetContacts(cardID).empty();
}

void ChineseAccountService::SaveRealnameAuthen(const std::string& name, const std::string& card, std::function<void(bool)> done) {
    // Without a signed-in owner there is no record to write to.
    if (!Owner::User) return done(false);
    Owner::Tools()->Record->AddContacts(realName, name);
    Owner::Tools()->Record->AddContacts(cardID, card);
    Bucket::UserData::Save(true, std::move(done));
}
