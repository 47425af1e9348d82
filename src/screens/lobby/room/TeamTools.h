// Questions about the teams that the players of a waiting room have chosen. The teams themselves are dealt by match/player/TeamDeal.h.
#pragma once
#include <cstdint>

class WaitingRoom;

namespace TeamTools {

std::int32_t TeamCount(std::int32_t team);      // -1: players who haven't chosen. 2: "no team"
bool isTeamAvalibel(std::int32_t team);         // it has a free place
bool isThisRoomTeamReadyToPlay();               // the choices will lead to two sides
bool isThisRoomPartyContinueReadyToPlay(const WaitingRoom&);  // all who were matched are here

}  // namespace TeamTools
