// Limits how often somebody may do something, counted on the steady clock.
#pragma once
#include <deque>
#include <string>
#include <unordered_map>

#include "services/Clock.h"

namespace services::game {

class RateLimits {
public:
    // False when it has happened that many times within the period; else it counts once more.
    bool Take(const std::string& what, std::size_t times, std::chrono::seconds period, Steady now);

    // That many failures in five minutes block further tries for a minute.
    void Fail(const std::string& what, std::size_t times, Steady now);
    bool IsShut(const std::string& what, Steady now) const;

private:
    struct Count {
        std::deque<Steady> times;
        Steady shutUntil, forgottenAt;
    };
    Count& Find(const std::string& what, std::chrono::seconds period, Steady now);

    std::unordered_map<std::string, Count> counts;
    std::size_t cleanAt = 1000;
};

}  // namespace services::game
