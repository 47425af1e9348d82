/*
 * Picks the oldest ordered fault that fits a game call and uses up one of its times.
 */
#include "services/game/operators/Faults.h"

#include <algorithm>

namespace services::game {

Fault Faults::Take(FaultKind kind, const std::string& call, const std::string& userId) {
    const auto fault = std::find_if(ordered.begin(), ordered.end(), [&](const Fault& f) {
        return f.kind == kind && (f.call.empty() || f.call == call) && (f.userId.empty() || f.userId == userId);
    });
    if (fault == ordered.end()) return {};
    // Copied first, as erase() ends the entry that fault points to.
    const Fault due = *fault;
    if (--fault->times <= 0) ordered.erase(fault);
    return due;
}

}  // namespace services::game
