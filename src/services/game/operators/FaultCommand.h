// "fault": deliberate faults, to test how games react.
//
//     fault delay 500 call=write user=Fox times=3      game calls: also refuse, loseAnswer
//     fault delay 300 service=relay room=tea           delays what the relay sends
//     fault break Fox                                  breaks all of Fox's connections, or those to one service=
//     fault none                                       ends all faults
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

void AddFaultCommand(Operators&, GameServer&, relay::Relay&, const Clock&);

}  // namespace services::game
