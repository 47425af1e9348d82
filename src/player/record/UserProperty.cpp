/*
 * Makes player records, fresh or read from JSON; only the game server's data is parsed with
 * anyCase, while a whole record hands the parser the file name it was given.
 */
#include "player/record/UserProperty.h"

namespace User {

Model::GameData Model::GameData::Deserialize(std::string_view json) {
    GameData data;
    core::FromJson(json, data, {.anyCase = true, .file = "gamedata"});
    return data;
}

UserProperty UserProperty::Fresh(std::string_view userID) {
    UserProperty record;
    record.UserID = record.Profile.PlayerID = userID;
    return record;
}

UserProperty UserProperty::Deserialize(std::string_view json, std::string_view file) {
    UserProperty record;
    core::FromJson(json, record, {.file = file});
    return record;
}

}  // namespace User
