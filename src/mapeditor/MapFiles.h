// The maps drawn by the player: one file each in the folder "map" beside the player's other data, in the format that the
// arena reads.
//
//     MapFiles::Save(map);                       // replaces a map of the same name
//     std::optional<Map::MapData> map = MapFiles::Load("my island");
#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "gamedata/match/MapData.h"

namespace MapFiles {

// Letters of any language, digits, spaces, "-" and "_", at most 40 and not only spaces, since it becomes a file name.
bool IsName(std::string_view);

std::filesystem::path Folder();
std::vector<std::string> LoadList();  // names
std::string LoadContent(std::string_view name);  // empty when there is none
std::optional<Map::MapData> Load(std::string_view name);
// Returns none on success, else the error.
std::optional<std::string> Save(const Map::MapData&);

}  // namespace MapFiles
