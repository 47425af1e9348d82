// Invitations into a player's room: creates those for friends, and handles those that arrive.
#pragma once
#include <string>

namespace InviteService {

std::string GetInvitePackage(const std::string& key);  // JSON; empty outside of a room
void CallbackInvite(const std::string& json);          // shows it in the menu; ignored elsewhere

}  // namespace InviteService
