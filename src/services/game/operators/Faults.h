// Troubles that an operator or a test orders, to see what games make of them. On the network thread.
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

    // The trouble that this call is due, which then counts as had.
    Fault Take(FaultKind, const std::string& call, const std::string& userId);

private:
    std::vector<Fault> ordered;
};

}  // namespace services::game
