#include "foundation/time/Time.h"

#include <algorithm>
#include <cstdio>
#include <stdexcept>

#include "engine/SteadyClock.h"
#include "foundation/time/GameDateTime.h"

namespace Service::Time {

TimeServer TimeServer::master;

DateTime UnixTimeStampToDateTime(std::int64_t unixTimeStamp) {
    return {DateTime::Reading(std::chrono::seconds(unixTimeStamp)), DateTime::Kind::utc};
}
bool IsDateTime1970(const DateTime& date) { return GameDateTime::ToUtc(date) == DateTime1970(); }

DateTime DateTimeFromString(std::string_view text) {
    constexpr std::string_view pattern = "0000-00-00 00:00:00";
    bool fits = text.size() == pattern.size();
    for (std::size_t i = 0; fits && i < text.size(); ++i)
        fits = pattern[i] == '0' ? text[i] >= '0' && text[i] <= '9' : text[i] == pattern[i];
    const auto date = fits ? DateTime::Read(text) : std::nullopt;
    if (!date) throw std::invalid_argument("not a date and time: " + std::string(text));
    return *date;
}

bool isTimeOut(const DateTime& Now, const DateTime& Timeout) { return Now.UnixTime() >= Timeout.UnixTime(); }

bool isInPeriodTime(const DateTime& Now, const DateTime& Start, const DateTime& End) { return Start <= Now && Now <= End; }
bool isInPeriodTime(std::int64_t Start, std::int64_t End, bool defaultOnNull) {
    if (Start == 0 || End == 0) return defaultOnNull;
    return isInPeriodTime(TimeServer::master.Time(), UnixTimeStampToDateTime(Start), UnixTimeStampToDateTime(End));
}

bool isInPeriodDay(const DateTime& Now, const DateTime& Start, const DateTime& End) {
    const bool endsNextYear = Start.Year() == End.Year() && Start.Month() > End.Month();
    const DateTime end = endsNextYear ? End.AddYears(1) : End;
    // If the period spans the new year, today may be in the one that began this year or in the one that ends this year.
    const auto holds = [&](int years) { return isInPeriodTime(Now, Start.AddYears(years), end.AddYears(years)); };
    return holds(Now.Year() - Start.Year()) || holds(Now.Year() - end.Year());
}
bool isInPeriodDay(std::int64_t Start, std::int64_t End, bool defaultOnNull) {
    if (Start == 0 || End == 0) return defaultOnNull;
    return isInPeriodDay(TimeServer::master.Time(), UnixTimeStampToDateTime(Start), UnixTimeStampToDateTime(End));
}

std::string UnixTimeStampToWatch(std::int64_t seconds, WatchType type) {
    char text[64];
    const auto part = [&](std::int64_t value) {  // "05", "-05"
        std::snprintf(text, sizeof text, value < 0 ? "-%02lld" : "%02lld", static_cast<long long>(value < 0 ? -value : value));
        return std::string(text);
    };
    std::string watch = part(seconds / 3600);
    if (type == WatchType::HM || type == WatchType::HMS || type == WatchType::HMSms) watch += ":" + part(seconds / 60 % 60);
    if (type == WatchType::HMS || type == WatchType::HMSms) watch += ":" + part(seconds % 60);
    return type == WatchType::HMSms ? watch + ":000" : watch;
}
std::string DateTimeSubtract(const DateTime& max, const DateTime& min, WatchType type) {
    return UnixTimeStampToWatch(max.UnixTime() - min.UnixTime(), type);
}
std::chrono::seconds DateTimeSubtractTimeSpan(const DateTime& max, const DateTime& min) {
    return std::chrono::seconds(max.UnixTime() - min.UnixTime());
}

void TimeServer::Init(std::int64_t unixTime) { *dif = unixTime - engine::SteadyWallClock() / 1000; }
std::int64_t TimeServer::UnixTime() const { return engine::SteadyWallClock() / 1000 + *dif; }

Timmer::Timer TimeServer::CountDown(engine::Node* root, const DateTime& Timeout, std::function<void(const std::string&)> runtime,
                                    std::function<void()> timeout) {
    const auto tick = [clock = *this, Timeout, runtime = std::move(runtime), timeout = std::move(timeout)](AddOn::Timmer& timer) {
        timer.roundRunning = 0;
        runtime(DateTimeSubtract(Timeout, std::min(clock.Time(), Timeout), WatchType::HMS));  // the device may have slept past it
        if (!clock.isTimeOut(Timeout) || !timer.IsAlive()) return;
        timer.StopAndDelete();
        if (timeout) timeout();
    };
    return Timmer::WaitInfinity(0, root, tick);
}

}  // namespace Service::Time
