// Dates, periods and the server's clock, for all rules that depend on the date.
//
//     Service::Time::TimeServer::master.Init(unixTimeFromTheServer);      // at login
//     if (Service::Time::isInPeriodTime(season.start, season.end, true)) ...
//     Service::Time::TimeServer::master.CountDown(node, end, [](const std::string& left) { ... }, [] { Refresh(); });
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "foundation/time/DateTime.h"
#include "foundation/time/Timmer.h"

namespace Service::Time {

// Unix times are whole seconds since 1970. The clock that a date was read from is ignored.
inline std::int64_t DateTimeToUnixTimeStamp(const DateTime& date) { return date.UnixTime(); }
DateTime UnixTimeStampToDateTime(std::int64_t unixTimeStamp);
inline DateTime DateTime1970() { return UnixTimeStampToDateTime(0); }
bool IsDateTime1970(const DateTime&);  // unlike the others, converts local dates to UTC first
DateTime DateTimeFromString(std::string_view);  // only "2024-02-29 13:05:00"; throws std::invalid_argument otherwise

// Periods include both ends. The overloads for unix times use the server's clock; a bound of 0 means that there is no period.
bool isTimeOut(const DateTime& Now, const DateTime& Timeout);
bool isInPeriodTime(const DateTime& Now, const DateTime& Start, const DateTime& End);
bool isInPeriodTime(std::int64_t Start, std::int64_t End, bool defaultOnNull);
// The same days of every year, also across the new year.
bool isInPeriodDay(const DateTime& Now, const DateTime& Start, const DateTime& End);
bool isInPeriodDay(std::int64_t Start, std::int64_t End, bool defaultOnNull);

enum class WatchType { H, HM, HMS, HMSms };
std::string UnixTimeStampToWatch(std::int64_t seconds, WatchType);  // "25:01:01"
std::string DateTimeSubtract(const DateTime& max, const DateTime& min, WatchType);
std::chrono::seconds DateTimeSubtractTimeSpan(const DateTime& max, const DateTime& min);

// The device's clock, corrected by a server's time.
class TimeServer {
public:
    static TimeServer master;  // the game server's; equals the device's clock until the login

    void Init(const DateTime& TimeServerNow) { Init(TimeServerNow.UnixTime()); }
    void Init(std::int64_t unixTime);

    DateTime Time() const { return UnixTimeStampToDateTime(UnixTime()); }
    std::int64_t UnixTime() const;
    bool isTimeOut(const DateTime& Timeout) const { return isTimeOut(Timeout.UnixTime()); }
    bool isTimeOut(std::int64_t Timeout) const { return UnixTime() >= Timeout; }

    // Reports the time left in every frame, then calls timeout once. Stops when the node is destroyed.
    Timmer::Timer CountDown(engine::Node* root, const DateTime& Timeout, std::function<void(const std::string& left)> runtime,
                            std::function<void()> timeout = {});

private:
    std::shared_ptr<std::int64_t> dif = std::make_shared<std::int64_t>(0);  // seconds ahead of the device; countdowns share it
};

}  // namespace Service::Time
