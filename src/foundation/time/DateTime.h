// A date and time of day, to the millisecond, with the clock that it was read from. Comparisons and subtractions ignore
// the clock.
#pragma once
#include <chrono>
#include <compare>
#include <cstdint>
#include <optional>
#include <string_view>

namespace Service {

struct DateTime {
    enum class Kind : std::uint8_t { unspecified, utc, local };
    using Reading = std::chrono::sys_time<std::chrono::milliseconds>;

    Reading reading{};  // since 1970
    Kind kind = Kind::unspecified;

    static DateTime Of(int year, unsigned month, unsigned day, int hour = 0, int minute = 0, int second = 0, Kind = Kind::unspecified);
    // "2024-02-29 13:05:00", also with "T", or without seconds or time, and "02/29/2024".
    static std::optional<DateTime> Read(std::string_view text);

    int Year() const { return int(Date().year()); }
    int Month() const { return int(unsigned(Date().month())); }
    int Day() const { return int(unsigned(Date().day())); }
    std::chrono::year_month_day Date() const { return std::chrono::floor<std::chrono::days>(reading); }
    std::chrono::hh_mm_ss<std::chrono::milliseconds> TimeOfDay() const {
        return std::chrono::hh_mm_ss(reading - std::chrono::floor<std::chrono::days>(reading));
    }
    std::int64_t UnixTime() const { return std::chrono::duration_cast<std::chrono::seconds>(reading.time_since_epoch()).count(); }

    DateTime AddSeconds(std::int64_t s) const { return {reading + std::chrono::seconds(s), kind}; }
    DateTime AddDays(std::int64_t d) const { return {reading + std::chrono::days(d), kind}; }
    DateTime AddYears(int years) const;  // 29 February becomes 28 February in other years

    bool operator==(const DateTime& o) const { return reading == o.reading; }
    auto operator<=>(const DateTime& o) const { return reading <=> o.reading; }
};

}  // namespace Service
