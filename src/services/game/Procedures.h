// The named procedures behind POST /game/call/<name>. A refusal is a failed call, since any reply counts as success.
// Where a payload names the caller's own user id, the token counts instead.
//
// A new one is a record in wire/Procedures.h, a function that takes it, and a line in AllProcedures().
#pragma once
#include <map>

#include "services/game/Desk.h"
#include "wire/Realtime.h"

namespace services::game {

using Notify = std::function<void(const std::string& userId, const wire::game::Notification&)>;

struct Procedure {
    bool isReading = false;  // changes nothing
    std::function<std::string(Desk&, std::string_view payload, const Notify&)> answer;  // JSON, or throws a Refusal
};
std::map<std::string, Procedure> AllProcedures();  // by name

}  // namespace services::game
