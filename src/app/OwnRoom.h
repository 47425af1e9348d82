// Goes straight into a room of this name instead of the title: for ./play --room PANDA, and to try a drawn map with friends.
// The first player creates the room. Leaving it leads to the title.
#pragma once
#include <string>

namespace OwnRoom {

inline std::string wanted;  // the name, until the room is entered

// Gives each running game on this machine a guest account of its own.
void BecomeGuest();
void Enter();

}  // namespace OwnRoom
