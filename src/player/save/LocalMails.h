// Mails that belong to this device: the game itself wrote them, no server knows of them.
#pragma once
#include <vector>

#include "player/record/MailBox.h"

namespace LocalUtility {

struct UserMailLocal {
    using MailBox = User::Model::MailBox;

    static MailBox AddNewMail(MailBox);  // with an id of its own
    static bool IsLocal(const MailBox&);
    static void Des(const std::string& instantID);
    static std::vector<MailBox> Get();  // without unreadable ones, which are removed
};

}  // namespace LocalUtility
