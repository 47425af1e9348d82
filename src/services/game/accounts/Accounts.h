// Accounts, and what players see of each other. All of this runs at a Desk.
#pragma once
#include "services/game/Desk.h"

namespace services::game {

// Public records; ids that nobody has are left out.
std::vector<wire::game::User> FindUsers(Desk&, const std::vector<std::string>& ids);
bool HasAccount(Desk&, const std::string& id);
std::string ShownUserName(const std::string& userName);  // empty for an e-mail address
std::string DisplayNameOf(Desk&, const std::string& id);

wire::game::Account ReadAccount(Desk&);
void UpdateAccount(Desk&, const wire::game::UpdateAccount&);
wire::game::UserList ListUsers(Desk&, const wire::game::Users&);
wire::game::FriendList ListFriends(Desk&, const wire::game::Friends&);
void AddFriend(Desk&, const wire::game::AddFriend&);

// Throws unless the name is free: it may be no other account's user name or e-mail address, and no address but this account's own.
void CheckUserName(Desk&, const std::string& name, const std::string& account, const std::string& email);

}  // namespace services::game
