// Deals the seats, which set the order of turns. Without team play, each seat is a team.
#pragma once

namespace PlayingRoom {

void DealSeats();  // at random, to all players and bots of the room; the host does it before a match

}  // namespace PlayingRoom
