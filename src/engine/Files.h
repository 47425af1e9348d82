// Where the game keeps what it writes on this device. Single files: core/Files.h.
#pragma once
#include <filesystem>
#include <string_view>
#include <vector>

#include "core/Files.h"

namespace engine {

// ~/.local/share/TheZarnik unless set otherwise; tests set a folder of their own. Where that cannot be written it is a
// new folder for this run.
std::filesystem::path GetDataFolder();
void SetDataFolder(std::filesystem::path);

// What programs that were killed left half done here and in the temporary folder. For the start.
void RemoveLeftovers();

// The files that lie directly in a folder and end so, newest first.
std::vector<std::filesystem::path> ListFiles(const std::filesystem::path& folder, std::string_view ending = {});

// Renames a damaged file so that it is kept for whoever can mend it: "values.json.damaged-1". None when that fails.
std::optional<std::filesystem::path> SetAside(const std::filesystem::path& file);

}  // namespace engine
