// What the clients of a waiting room say to each other. Everybody hears each word, whoever says it too, and all hear them in
// the same order. Some count from the host alone: EventGate sees to that.
#pragma once
#include <string>

class WaitingRoom;

namespace RoomCall {

void Listen(WaitingRoom&);

void Already();           // the host deals the seats
void StartArena();        // everybody has his seat
void RefreshInterface();  // somebody came or left: what was beginning is called off. The host alone says it
void Kick(const std::string& playingID);
void UpdateSeat(const std::string& playingID);  // he has chosen another hero
void CancelMatching();
void UpdateRoom();  // it is open for all

}  // namespace RoomCall
