// The named procedures behind POST /game/call/<id>. A refusal is a failed call, since any reply counts as success.
// Where a payload names the caller's own user id, the token counts instead.
#pragma once
#include "services/game/Desk.h"
#include "wire/Realtime.h"

namespace services::game {

using Notify = std::function<void(const std::string& userId, const wire::game::Notification&)>;

// The reply's JSON. Throws a Refusal.
std::string CallProcedure(Desk&, const std::string& id, std::string_view payload, const Notify&);

}  // namespace services::game
