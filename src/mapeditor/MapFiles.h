// The maps that the player has drawn himself: one file each in the folder "map" beside his other data, in the form that the
// arena reads.
//
//     MapFiles::Save(map);                       // replaces the one of that name
//     std::optional<Map::MapData> map = MapFiles::Load("my island");
#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "gamedata/match/MapData.h"

namespace MapFiles {

// Letters of any language, digits, blanks, "-" and "_", at most 40 and not only blanks: a name becomes a file's.
bool IsName(std::string_view);

std::filesystem::path Folder();
std::vector<std::string> LoadList();  // names
std::string LoadContent(std::string_view name);  // empty when there is none
std::optional<Map::MapData> Load(std::string_view name);
// None when it is written, else what went wrong.
std::optional<std::string> Save(const Map::MapData&);

}  // namespace MapFiles
