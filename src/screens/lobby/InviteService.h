// Invitations into the room where a player is: what is sent to a friend, and what comes from one.
#pragma once
#include <string>

namespace InviteService {

std::string GetInvitePackage(const std::string& key);  // JSON; empty outside of a room
void CallbackInvite(const std::string& json);          // onto the menu; nothing happens elsewhere

}  // namespace InviteService
