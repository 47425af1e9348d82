// The bytes of every asset that the game came with or has downloaded, by full name ("models/fox.mesh").
// Loaders read assets through these functions, wherever they are stored.
#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/files/Package.h"

namespace engine {

// A folder written by the content builder, or an opened package. An asset comes from the first source that has it.
void AddAssetFolder(const std::filesystem::path&);
void AddAssetPackage(Package);
void RemoveAssetSources();

std::optional<std::string> ReadAsset(std::string_view fullName);  // none when missing; a damaged one is logged
bool HasAsset(std::string_view fullName);
// Full names that contain the text, letter case aside: folders sorted, packages in their own order.
std::vector<std::string> FindAssets(std::string_view part);

}  // namespace engine
