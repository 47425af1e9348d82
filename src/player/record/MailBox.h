// One mail: from the server, or of this device.
#pragma once
#include "core/Json.h"

namespace User::Model {

struct MailBox {
    std::string InstantID;  // ends with "@localmail" for mails of this device
    std::string Header, Message, From, ImgUrl;
    std::string LanguageKey;   // where the player's language has a text of this key, it replaces header and message
    std::int64_t Expire = 0;   // unix seconds; 0 never
    core::JsonText Reward;     // {Type, ID, Value} or null
    FIELDS(InstantID, Header, Message, From, ImgUrl, LanguageKey, Expire, Reward);
};

}  // namespace User::Model
