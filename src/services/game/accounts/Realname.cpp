/*
 * Reads the birth date out of an 18-character card number and answers a query with the age in
 * whole years, or 0 if the number is unusable.
 */
#include "services/game/accounts/Realname.h"

#include <algorithm>

#include "core/NumberText.h"
#include "services/Request.h"

namespace services::game {

namespace {

// At 16:00 UTC the next day begins there, and birthdays count from then.
constexpr auto clockOfChina = std::chrono::hours(8);  // ahead of UTC

}  // namespace

int AgeByCard(std::string_view number, Utc now) {
    using namespace std::chrono;
    const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
    // Every later read relies on these checks: only digits reach ReadWhole, whose result is used
    // without a test.
    if (number.size() != 18 || !std::ranges::all_of(number.substr(0, 17), isDigit)) return 0;
    if (!isDigit(number[17]) && number[17] != 'X' && number[17] != 'x') return 0;
    const auto read = [&](std::size_t from, std::size_t count) { return *core::ReadWhole<std::int32_t>(number.substr(from, count)); };
    const year_month_day birth{year(read(6, 4)), month(unsigned(read(10, 2))), day(unsigned(read(12, 2)))};
    const year_month_day today(floor<days>(now + clockOfChina));
    // This refuses dates that don't exist, such as 29 February 1990, and those still to come.
    if (!birth.ok() || birth > today) return 0;
    // Somebody born on 29 February 2008 is still 17 on 28 February 2026 and turns 18 on 1 March.
    const bool hadBirthday = month_day(today.month(), today.day()) >= month_day(birth.month(), birth.day());
    const int age = int(today.year()) - int(birth.year()) - !hadBirthday;
    return age > 150 ? 0 : age;
}

std::string AnswerRealname(std::string_view query, Utc now) {
    return std::to_string(FromQuery(query, "name").empty() ? 0 : AgeByCard(FromQuery(query, "cardid"), now));
}

}  // namespace services::game
