// The folder for the game's own files on this device. To read and write single files: core/Files.h.
#pragma once
#include <filesystem>
#include <string_view>
#include <vector>

#include "core/Files.h"

namespace engine {

// ~/.local/share/TheZarnik unless set otherwise; tests set a folder of their own. If it isn't writable, a new folder for
// this run.
std::filesystem::path GetDataFolder();
void SetDataFolder(std::filesystem::path);

// Removes unfinished files of killed programs, here and in the temporary folder. Call it at start-up.
void RemoveLeftovers();

// The files directly in a folder whose names have this ending, newest first.
std::vector<std::filesystem::path> ListFiles(const std::filesystem::path& folder, std::string_view ending = {});

// Renames a damaged file to "values.json.damaged-1", so that it can still be repaired. None when that fails.
std::optional<std::filesystem::path> SetAside(const std::filesystem::path& file);

}  // namespace engine
