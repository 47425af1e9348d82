/*
 * Stores each map as JSON text in one folder, and lists, reads and writes the maps by name.
 * Reading and writing both pass the name through IsName() before it becomes part of a path. Load()
 * answers a missing or unreadable map with none, and Save() hands a failed write back as text.
 */
#include "mapeditor/MapFiles.h"

#include <unicode/uchar.h>

#include <algorithm>

#include "core/Files.h"
#include "core/Utf8.h"
#include "engine/Files.h"
#include "engine/Log.h"

namespace MapFiles {
namespace {

constexpr std::string_view fileType = ".txt";
constexpr std::size_t longestName = 40;

// Marks are accepted beside letters because scripts such as Devanagari write vowels as combining
// marks, which u_isalnum() turns down.
bool IsAllowed(char32_t c) {
    const auto code = UChar32(c);
    return c == U' ' || c == U'-' || c == U'_' || u_isalnum(code) || u_charType(code) == U_NON_SPACING_MARK ||
           u_charType(code) == U_COMBINING_SPACING_MARK;
}

}  // namespace

bool IsName(std::string_view name) {
    // The length is counted in code points, not bytes: 40 Cyrillic letters take 80 bytes and still
    // pass.
    const std::u32string letters = core::ToCodePoints(name);
    return !letters.empty() && letters.size() <= longestName && std::ranges::all_of(letters, IsAllowed) &&
           std::ranges::any_of(letters, [](char32_t c) { return c != U' '; });
}

std::filesystem::path Folder() { return engine::GetDataFolder() / "map"; }

std::vector<std::string> LoadList() {
    std::vector<std::string> names;
    std::error_code none;
    // With the error code, a folder that does not exist yet gives an empty list instead of an
    // exception.
    for (const auto& file : std::filesystem::directory_iterator(Folder(), none))
        if (file.path().extension() == fileType && IsName(file.path().stem().string())) names.push_back(file.path().stem().string());
    std::ranges::sort(names);
    return names;
}

std::string LoadContent(std::string_view name) {
    // The ending is optional: "isle" and "isle.txt" read the same file.
    if (name.ends_with(fileType)) name.remove_suffix(fileType.size());
    if (!IsName(name)) return {};
    return core::ReadFile(Folder() / (std::string(name) + std::string(fileType))).value_or("");
}

std::optional<Map::MapData> Load(std::string_view name) {
    const std::string text = LoadContent(name);
    if (text.empty()) return {};
    try {
        Map::MapData map = Map::MapData::Push(text);
        if (map.information.Name.empty()) return {};
        map.information.Name = name;  // a file copied under another name counts as a map of its own
        return map;
    } catch (const std::exception& e) {
        engine::LogError("map " + std::string(name) + ": " + e.what());
    }
    return {};
}

std::optional<std::string> Save(const Map::MapData& map) {
    if (!IsName(map.information.Name)) return "not a valid name for a map: " + map.information.Name;
    try {
        core::WriteFile(Folder() / (map.information.Name + std::string(fileType)), map.PassToData().PassToJson());
        return {};
    } catch (const std::exception& e) {
        engine::LogError(e.what());
        return e.what();
    }
}

}  // namespace MapFiles
