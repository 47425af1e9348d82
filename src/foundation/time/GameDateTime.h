// The device's own date and time.
#pragma once
#include "foundation/time/DateTime.h"

struct GameDateTime {
    static Service::DateTime DateTime();   // local
    static Service::DateTime UtcNow();
    static std::int64_t DateTimeStamp();   // seconds since 1970 on the local wall clock
    static Service::DateTime ToUtc(const Service::DateTime&);  // a local or unspecified date as UTC
};
