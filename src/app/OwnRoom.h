// Straight into a room of this name instead of the title: ./play --room PANDA, and an island that the player wants to try with friends.
// Whoever comes first opens it. Leaving it leads to the title.
#pragma once
#include <string>

namespace OwnRoom {

inline std::string wanted;  // until it is entered

// Another window of this machine has another guest.
void BecomeGuest();
void Enter();

}  // namespace OwnRoom
