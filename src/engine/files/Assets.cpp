/*
 * Finds assets by name in a list of folders and packages, asked in the order in which they were
 * added. ReadAsset() and HasAsset() first refuse names that lead outside, then take the first
 * source that can answer. FindAssets() instead goes through every source and merges the names.
 * Adding a source also calls ForgetMissingResources(), once the new source is in the list.
 */
#include "engine/files/Assets.h"

#include <algorithm>
#include <unordered_set>
#include <variant>

#include "core/Files.h"
#include "core/Letters.h"
#include "engine/Asset.h"
#include "engine/Log.h"

namespace engine {
namespace {

using Source = std::variant<std::filesystem::path, Package>;
std::vector<Source>& Sources() {
    // Never deleted, so the list can still be used while other static objects are destroyed at
    // exit.
    static auto* sources = new std::vector<Source>;
    return *sources;
}

// A name leads down from the folder and never out of it.
bool IsInside(std::string_view name) {
    const std::filesystem::path path(name);
    // Whole path parts are compared: "a..b/c" passes, while "a/../b" is refused although it would
    // end up inside.
    return !name.empty() && !path.is_absolute() && std::ranges::none_of(path, [](const auto& part) { return part == ".."; });
}

std::vector<std::string> NamesIn(const std::filesystem::path& folder) {
    std::vector<std::string> names;
    std::error_code error;
    // With error codes instead of exceptions, a folder that cannot be opened gives an empty list,
    // and a failed step ends the walk with the names found so far.
    for (std::filesystem::recursive_directory_iterator at(folder, error), end; !error && at != end; at.increment(error))
        if (at->is_regular_file(error)) names.push_back(at->path().lexically_relative(folder).generic_string());
    // The file system promises no order.
    std::ranges::sort(names);
    return names;
}

}  // namespace

void AddAssetFolder(const std::filesystem::path& folder) {
    Sources().emplace_back(folder);
    ForgetMissingResources();
}
void AddAssetPackage(Package package) {
    Sources().emplace_back(std::move(package));
    ForgetMissingResources();
}
void RemoveAssetSources() { Sources().clear(); }

std::optional<std::string> ReadAsset(std::string_view name) {
    if (!IsInside(name)) return {};
    for (const Source& source : Sources()) {
        if (const auto* folder = std::get_if<std::filesystem::path>(&source)) {
            if (auto bytes = core::ReadFile(*folder / name)) return bytes;
            continue;
        }
        const Package& package = std::get<Package>(source);
        const Package::Entry* entry = package.Find(name);
        if (!entry) continue;
        // A damaged asset does not end the search: after the log entry, a later source may still
        // supply the same name.
        try {
            return package.Load(*entry);
        } catch (const std::exception& e) {
            LogError(std::string(name) + ": " + e.what());
        }
    }
    return {};
}

// Looks only for presence. A damaged package entry counts as existing here, though ReadAsset() may
// return nothing for it.
bool HasAsset(std::string_view name) {
    return IsInside(name) && std::ranges::any_of(Sources(), [&](const Source& source) {
        const auto* folder = std::get_if<std::filesystem::path>(&source);
        std::error_code error;
        return folder ? std::filesystem::is_regular_file(*folder / name, error) : std::get<Package>(source).Find(name) != nullptr;
    });
}

std::vector<std::string> FindAssets(std::string_view part) {
    const std::string wanted = core::ToLower(part);
    std::vector<std::string> found;
    std::unordered_set<std::string> known;
    const auto add = [&](const std::string& name) {
        // A name found in several sources is listed once, at its first place. Only the match
        // ignores letter case: "Fox.png" and "fox.png" are both kept.
        if (core::ToLower(name).find(wanted) != name.npos && known.insert(name).second) found.push_back(name);
    };
    for (const Source& source : Sources()) {
        if (const auto* folder = std::get_if<std::filesystem::path>(&source)) std::ranges::for_each(NamesIn(*folder), add);
        else for (const Package::Entry& entry : std::get<Package>(source).Entries()) add(entry.name);
    }
    return found;
}

}  // namespace engine
