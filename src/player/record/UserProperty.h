// Everything saved about one player. All of it is in a file on the player's device, and GameData on the game server too.
//
// These are plain values that hold no rules. Screens read them through the views (player/views/), and only the helpers
// (player/tools/) change them. The names of all members are the format of saved records, odd spellings included.
#pragma once
#include "player/record/GameData.h"
#include "player/record/MailBox.h"
#include "player/record/Profile.h"

namespace User {

ENUM(UserStatus, active, inactive, ban)

struct UserProperty {
    bool Enable = false;  // it has been on the game server
    User::UserStatus UserStatus{};
    std::string UserID;  // on the game server; names the file too
    std::string Token;   // of the last upload: which device it came from
    Model::Profile Profile;
    Model::GameData GameData;
    Model::List<Model::MailBox> MailsBox;  // from the server
    std::vector<std::string> Uploads;      // the latest uploads that this record contains, answered or not
    FIELDS(Enable, UserStatus, UserID, Token, Profile, GameData, MailsBox, Uploads);

    // A new player's record.
    static UserProperty Fresh(std::string_view userID);
    std::string Serialize() const { return core::ToJson(*this); }
    static UserProperty Deserialize(std::string_view json, std::string_view file = "record");  // throws std::runtime_error
};

}  // namespace User
