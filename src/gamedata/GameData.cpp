#include "gamedata/GameData.h"

#include "engine/Log.h"

const std::string& GameData::GetValue(std::string_view key) const {
    static const std::string empty;
    if (const std::string* text = dict.Find(key)) return *text;
    engine::LogError("Find null value : " + std::string(key));
    return empty;
}
