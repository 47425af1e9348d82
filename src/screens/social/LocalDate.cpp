/*
 * Turns Unix seconds into text in the local time zone, while the language texts decide the order
 * of the parts and whether the clock has 12 hours.
 */
#include "screens/social/LocalDate.h"

#include "engine/Time.h"
#include "foundation/time/Time.h"
#include "gamedata/language/LanguageTools.h"

namespace {

Service::DateTime Local(std::int64_t unixTime) {
    // The offset is asked for the given moment, not for now, because it can change with summer
    // time. The question is in milliseconds, the sum in seconds.
    return Service::Time::UnixTimeStampToDateTime(unixTime + engine::LocalOffset(unixTime * 1000));
}
std::string TwoDigits(std::int64_t number) { return (number < 10 ? "0" : "") + std::to_string(number); }

}  // namespace

std::string LocalDate::Day(std::int64_t unixTime) {
    const Service::DateTime date = Local(unixTime);
    return LanguageTools::LoadName("profile_date", LanguageTools::Values{{"day", TwoDigits(date.Day())},
                                                                         {"month", TwoDigits(date.Month())},
                                                                         {"year", std::to_string(date.Year())}});
}
std::string LocalDate::Time(std::int64_t unixTime) {
    const Service::DateTime date = Local(unixTime);
    const auto hour = std::int64_t(date.TimeOfDay().hours().count()), minute = std::int64_t(date.TimeOfDay().minutes().count());
    const bool isHalfDay = LanguageTools::LoadName("clock_hours") == "12";
    // On a 12 hour clock 0 becomes 12, 12 stays 12 and 18 becomes 6; otherwise 6 is shown as 06.
    const std::string shown = isHalfDay ? std::to_string(hour % 12 ? hour % 12 : 12) : TwoDigits(hour);
    return LanguageTools::LoadName(hour < 12 ? "time_am" : "time_pm",
                                   LanguageTools::Values{{"date", Day(unixTime)}, {"hour", shown}, {"minute", TwoDigits(minute)}});
}
