// Deliberate faults, ordered by an operator or a test to see how games react. On the network thread.
#pragma once
#include <string>
#include <vector>

#include "core/Fields.h"

namespace services::game {

ENUM(FaultKind, none, delay, refuse, loseAnswer)

struct Fault {
    FaultKind kind{};
    std::string call, userId;  // empty: any
    std::int32_t milliseconds = 0;
    std::int32_t times = 1;
};

class Faults {
public:
    void Order(Fault fault) { ordered.push_back(std::move(fault)); }
    void Clear() { ordered.clear(); }

    // Returns the fault that is due for this call, and counts it as used.
    Fault Take(FaultKind, const std::string& call, const std::string& userId);

private:
    std::vector<Fault> ordered;
};

}  // namespace services::game
