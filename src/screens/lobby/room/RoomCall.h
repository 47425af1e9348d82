// The messages between the clients of a waiting room. Every client receives each message, the sender too, and all in the same order.
// Some are valid only from the host: EventGate checks that.
#pragma once
#include <string>

class WaitingRoom;

namespace RoomCall {

void Listen(WaitingRoom&);

void Already();           // the host deals the seats
void StartArena();        // everybody has a seat
void RefreshInterface();  // somebody came or left: a start under way is called off. Only the host sends it
void Kick(const std::string& playingID);
void UpdateSeat(const std::string& playingID);  // this player has chosen another hero
void CancelMatching();
void UpdateRoom();  // the room is open to everybody now

}  // namespace RoomCall
