// Who sits where: the order of turns, and with it the teams.
#pragma once

namespace PlayingRoom {

void DealSeats();  // at random, to all players and bots of the room; the host does it before a match

}  // namespace PlayingRoom
