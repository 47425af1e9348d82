// Users of the object server: the names by which they sign in, and whose data they share. All of this runs at a Desk.
//
// One player may have several users, one for each way of signing in.
#pragma once
#include "services/game/Desk.h"
#include "services/game/accounts/SignIns.h"
#include "wire/Objects.h"

namespace services::objects {

using game::Desk, game::Reason, game::Require;

// The kind of sign-in of this name. Throws for one that nobody can check, unless the settings allow it.
wire::objects::AccountLink CheckKind(const Settings&, const std::string& username);

game::SignedIn Login(Desk&, const wire::objects::Login&);
game::SignedIn SignUp(Desk&, const wire::objects::SignUp&);
wire::objects::Linked Link(Desk&, const wire::objects::Link&);

wire::objects::ObjectList ReadUser(Desk&, const core::Json&);  // the caller's own user
std::string FindUser(Desk&, const std::string& username);      // the id; empty when nobody has this name
std::string PlayerOf(Desk&, const std::string& account);       // empty while the user has no data
std::vector<std::string> UsersOf(Desk&, const std::string& player);
// The player goes on with this session; all others can only read from then on.
void TakeOver(Desk&, const std::string& player);
bool HasLeft(Desk&);
void SetPlayer(Desk&, const std::string& account, const std::string& player);

}  // namespace services::objects
