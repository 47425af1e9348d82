// Players' stored objects, among them their saves and their mail. All of this runs at a Desk.
#pragma once
#include "services/game/Desk.h"

namespace services::game {

void WriteObjects(Desk&, const std::vector<wire::StoredObject>&);  // all or none
wire::ObjectList ReadObject(Desk&, const wire::ReadObject&);
wire::ObjectList ListObjects(Desk&, const wire::ListObjects&);

// The mailbox is the server's object: mails by their keys. It stays, empty, after the last one.
void SendMail(Desk&, const std::string& userId, const std::vector<wire::Mail>&);
void ClaimMails(Desk&, const std::vector<std::string>& keys);  // all or none

}  // namespace services::game
