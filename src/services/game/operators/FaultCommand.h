// "fault": troubles made to order, to see what games make of them.
//
//     fault delay 500 call=write user=Fox times=3      game calls: also refuse, loseAnswer
//     fault delay 300 service=relay room=tea           what the relay says comes late
//     fault break Fox                                  all his lines; with service=relay or service=game only those
//     fault none                                       all is well again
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
