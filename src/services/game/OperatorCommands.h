// What operators can do with the game server: mail, bans, boards, the date, and troubles made to order.
#pragma once
#include "services/Operators.h"

namespace services {
class Clock;
}

namespace services::game {

class GameServer;

void AddOperatorCommands(Operators&, GameServer&, Clock&);

}  // namespace services::game
