// What operators can do while the servers run: mail, bans, boards, the date, and deliberate faults.
#pragma once
#include "services/Operators.h"

namespace services {
class Clock;
namespace relay {
class Relay;
}
}  // namespace services

namespace services::game {

class GameServer;

void AddOperatorCommands(Operators&, GameServer&, relay::Relay&, Clock&, const std::filesystem::path& content);

}  // namespace services::game
