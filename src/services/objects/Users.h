// Users of the object server: by what names they come in, and whose data is theirs. All of this runs at a Desk.
//
// One player may have several users, one for each way in which he signs in.
#pragma once
#include "services/game/Desk.h"
#include "services/game/accounts/SignIns.h"
#include "wire/Objects.h"

namespace services::objects {

using game::Desk, game::Reason, game::Require;

// Before anybody comes in: throws for a kind of name that nobody can check, where the settings don't allow it.
void CheckKind(const Settings&, const std::string& username);

game::SignedIn Login(Desk&, const wire::objects::Login&);
game::SignedIn SignUp(Desk&, const wire::objects::SignUp&);
wire::objects::Linked Link(Desk&, const wire::objects::Link&);

wire::objects::ObjectList ReadUser(Desk&, const core::Json&);  // the caller himself
std::string PlayerOf(Desk&, const std::string& account);       // empty while he has no data
std::vector<std::string> UsersOf(Desk&, const std::string& player);
void SetPlayer(Desk&, const std::string& account, const std::string& player);

}  // namespace services::objects
