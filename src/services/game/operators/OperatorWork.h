// What the operators' commands share: how they read what was typed, whom they mean, and how their work gets done.
#pragma once
#include "services/Operators.h"
#include "services/game/GameServer.h"

namespace services::game {

using Words = std::vector<std::string>;

[[noreturn]] void Wrong(const std::string& what);  // the command's answer
std::int64_t ReadNumber(const std::string& text);

// By id, else by user name, else by e-mail address or display name. Says so when these mean several players.
std::string FindPlayer(Desk&, const std::string& text);

// Does the work at a desk of its own, then answers with what it said.
void Do(GameServer&, const Operators::Answer&, std::function<void(Desk&, std::string& said)> work);

}  // namespace services::game
