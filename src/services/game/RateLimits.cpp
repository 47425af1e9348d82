/*
 * Keeps a queue of recent moments for each key and answers from its length. Take and Fail both go
 * through Find, which first drops the moments that have left the period.
 */
#include "services/game/RateLimits.h"

namespace services::game {

RateLimits::Count& RateLimits::Find(const std::string& what, std::chrono::seconds period, Steady now) {
    if (counts.size() >= cleanAt) {
        std::erase_if(counts, [&](const auto& c) { return c.second.forgottenAt < now; });
        // With 600 keys left, the next cleaning comes at 2,200, so its cost is spread over many
        // calls.
        cleanAt = 2 * counts.size() + 1000;
    }
    Count& count = counts[what];
    while (!count.times.empty() && count.times.front() <= now - period) count.times.pop_front();
    // Fail's five minutes outlast its one-minute block, so cleaning can't lift a block early.
    count.forgottenAt = std::max(count.forgottenAt, now + period);
    return count;
}

bool RateLimits::Take(const std::string& what, std::size_t times, std::chrono::seconds period, Steady now) {
    Count& count = Find(what, period, now);
    if (count.times.size() >= times) return false;
    count.times.push_back(now);
    return true;
}

void RateLimits::Fail(const std::string& what, std::size_t times, Steady now) {
    Count& count = Find(what, std::chrono::minutes(5), now);
    count.times.push_back(now);
    if (count.times.size() < times) return;
    count.times.clear();
    count.shutUntil = now + std::chrono::minutes(1);
}

bool RateLimits::IsShut(const std::string& what, Steady now) const {
    const auto found = counts.find(what);
    return found != counts.end() && now < found->second.shutUntil;
}

}  // namespace services::game
