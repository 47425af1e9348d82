// Players' stored objects, among them their saves and their mail. All of this runs at a Desk.
#pragma once
#include "services/game/Desk.h"

namespace services::game {

void WriteObjects(Desk&, const std::vector<wire::game::StoredObject>&);  // all or none
wire::game::ObjectList ReadObject(Desk&, const wire::game::ReadObject&);
wire::game::ObjectList ListObjects(Desk&, const wire::game::ListObjects&);

// The mailbox is the server's object: mails by their keys. It stays, empty, after the last one.
bool IsReward(const core::Json&);  // that games can read
void SendMail(Desk&, const std::string& userId, const std::vector<wire::game::Mail>&);
void ClaimMails(Desk&, const std::vector<std::string>& keys);  // all or none

}  // namespace services::game
