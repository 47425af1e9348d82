// What the operators' commands share: reading what was typed, finding players, and doing the work.
#pragma once
#include "services/Operators.h"
#include "services/game/GameServer.h"

namespace services::game {

using Words = std::vector<std::string>;

[[noreturn]] void Wrong(const std::string& what);  // the text is the command's answer
std::int64_t ReadNumber(const std::string& text);

// By id, else by user name, else by e-mail address or display name. Throws if several players match.
std::string FindPlayer(Desk&, const std::string& text);

// Does the work at a desk of its own, then answers with what it said.
void Do(GameServer&, const Operators::Answer&, std::function<void(Desk&, std::string& said)> work);

}  // namespace services::game
