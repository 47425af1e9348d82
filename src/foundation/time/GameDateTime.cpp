#include "foundation/time/GameDateTime.h"

#include "engine/Time.h"

Service::DateTime GameDateTime::UtcNow() {
    return {Service::DateTime::Reading(std::chrono::milliseconds(engine::WallClock())), Service::DateTime::Kind::utc};
}
Service::DateTime GameDateTime::DateTime() { return {UtcNow().AddSeconds(engine::LocalOffset()).reading, Service::DateTime::Kind::local}; }
std::int64_t GameDateTime::DateTimeStamp() { return DateTime().UnixTime(); }
Service::DateTime GameDateTime::ToUtc(const Service::DateTime& date) {
    if (date.kind == Service::DateTime::Kind::utc) return date;
    return {date.AddSeconds(-engine::LocalOffset(date.reading.time_since_epoch().count())).reading, Service::DateTime::Kind::utc};
}
