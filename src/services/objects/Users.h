// Users of the object server: by what names they come in, and whose data is theirs. All of this runs at a Desk.
//
// One player may have several users, one for each way in which he signs in.
#pragma once
#include "services/game/Desk.h"
#include "services/game/accounts/SignIns.h"
#include "wire/Objects.h"

namespace services::objects {

using game::Desk, game::Reason, game::Require;

// How somebody of this name comes in. Throws for a kind that nobody can check, where the settings don't allow it.
wire::objects::AccountLink CheckKind(const Settings&, const std::string& username);

game::SignedIn Login(Desk&, const wire::objects::Login&);
game::SignedIn SignUp(Desk&, const wire::objects::SignUp&);
wire::objects::Linked Link(Desk&, const wire::objects::Link&);

wire::objects::ObjectList ReadUser(Desk&, const core::Json&);  // the caller himself
std::string FindUser(Desk&, const std::string& username);      // his id; empty when nobody has this name
std::string PlayerOf(Desk&, const std::string& account);       // empty while he has no data
std::vector<std::string> UsersOf(Desk&, const std::string& player);
// He goes on with this session; from then on the others only read.
void TakeOver(Desk&, const std::string& player);
bool HasLeft(Desk&);
void SetPlayer(Desk&, const std::string& account, const std::string& player);

}  // namespace services::objects
