#include "foundation/time/DateTime.h"

#include <cstdio>
#include <string>

#include "core/NumberText.h"

namespace Service {
namespace {

using namespace std::chrono;

std::optional<DateTime> Checked(int year, int month, int day, int hour, int minute, int second, DateTime::Kind kind) {
    const year_month_day date{std::chrono::year(year), std::chrono::month(unsigned(month)), std::chrono::day(unsigned(day))};
    if (year < 1 || year > 9999 || !date.ok() || hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59) return {};
    return DateTime::Of(year, unsigned(month), unsigned(day), hour, minute, second, kind);
}

}  // namespace

DateTime DateTime::Of(int year, unsigned month, unsigned day, int hour, int minute, int second, Kind kind) {
    const sys_days date = std::chrono::year(year) / std::chrono::month(month) / std::chrono::day(day);
    return {date + hours(hour) + minutes(minute) + seconds(second), kind};
}

std::optional<DateTime> DateTime::Read(std::string_view text) {
    std::string t(core::Trimmed(text));
    const bool isUtc = t.ends_with('Z');
    if (isUtc) t.pop_back();
    if (t.empty() || t.find_first_not_of("0123456789-/:T. ") != t.npos || t.size() > 40) return {};
    int a = 0, b = 0, c = 0, hour = 0, minute = 0, second = 0, end = 0;
    const bool isDashed = t.find('-') != t.npos;
    if (std::sscanf(t.c_str(), isDashed ? "%4d-%2d-%4d%n" : "%4d/%2d/%4d%n", &a, &b, &c, &end) != 3) return {};
    std::string_view clock = core::Trimmed(std::string_view(t).substr(std::size_t(end)));
    if (clock.starts_with('T')) clock.remove_prefix(1);
    if (!clock.empty()) {
        int used = 0;
        const std::string time(clock);
        const int parts = std::sscanf(time.c_str(), "%2d:%2d%n:%2d%n", &hour, &minute, &used, &second, &used);
        if (parts < 2 || (std::size_t(used) != time.size() && time[std::size_t(used)] != '.')) return {};
    }
    const Kind kind = isUtc ? Kind::utc : Kind::unspecified;
    return a > 31 ? Checked(a, b, c, hour, minute, second, kind) : Checked(c, a, b, hour, minute, second, kind);
}

DateTime DateTime::AddYears(int years) const {
    year_month_day date = Date() + std::chrono::years(years);
    if (!date.ok()) date = date.year() / date.month() / last;
    return {sys_days(date) + TimeOfDay().to_duration(), kind};
}

}  // namespace Service
