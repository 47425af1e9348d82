#include "engine/Time.h"

#include <chrono>
#include <ctime>

namespace engine {

std::int64_t WallClock() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

std::int32_t LocalOffset() {
    const std::time_t now = WallClock() / 1000;
    std::tm local{};
#ifdef _WIN32
    localtime_s(&local, &now);
    return std::int32_t(_mkgmtime(&local) - now);
#else
    localtime_r(&now, &local);
    return std::int32_t(local.tm_gmtoff);
#endif
}

}  // namespace engine
