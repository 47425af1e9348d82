/*
 * Picks the folder for the game's own files when it is first asked for and keeps it in dataFolder,
 * which SetDataFolder() overrides. Without write access it makes a folder for this run in the
 * temporary folder, with the process id in its name. RemoveLeftovers() reads that id in a later
 * run to find folders whose process has gone. ListFiles() and SetAside() work on whatever path
 * they are given.
 */
#include "engine/Files.h"

#include <stdlib.h>
#include <unistd.h>

#include <algorithm>

#include "engine/Log.h"

namespace engine {
namespace fs = std::filesystem;
namespace {

fs::path dataFolder;
constexpr std::string_view temporaryName = "TheZarnik-";

fs::path GetOwnFolder() {
    // A relative XDG_DATA_HOME is ignored, as if it were unset.
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data == '/') return fs::path(data) / "TheZarnik";
    const char* home = std::getenv("HOME");
    return fs::path(home ? home : "/") / ".local/share/TheZarnik";
}

fs::path ChooseDataFolder() {
    fs::path own = GetOwnFolder();
    std::error_code error;
    fs::create_directories(own, error);
    if (!error && access(own.c_str(), W_OK) == 0) return own;
    // mkdtemp() fills in the six X in place, so process 4711 gets a name like
    // "TheZarnik-4711-Ab12Cd".
    std::string other = (fs::temp_directory_path(error) / (std::string(temporaryName) + std::to_string(::getpid()) + "-XXXXXX")).string();
    if (!mkdtemp(other.data())) return own;  // the first write there reports the error
    LogError(own.string() + " is not writable: whatever this game saves is lost when it ends");
    return other;
}

}  // namespace

fs::path GetDataFolder() {
    if (dataFolder.empty()) dataFolder = ChooseDataFolder();
    return dataFolder;
}
void SetDataFolder(fs::path folder) { dataFolder = std::move(folder); }

void RemoveLeftovers() {
    core::RemoveUnfinishedFiles(GetDataFolder());
    std::error_code error;
    for (fs::directory_iterator at(fs::temp_directory_path(error), error), end; !error && at != end; at.increment(error)) {
        const std::string name = at->path().filename();
        if (!name.starts_with(temporaryName) || at->path() == dataFolder) continue;
        std::error_code ignored;
        // atol() stops at the second dash: "TheZarnik-4711-Ab12Cd" gives 4711. A name without a
        // number there gives 0 and its folder stays.
        const long process = std::atol(name.c_str() + temporaryName.size());
        if (process && !core::IsOtherProcess(process)) fs::remove_all(at->path(), ignored);
    }
}

std::vector<fs::path> ListFiles(const fs::path& folder, std::string_view ending) {
    std::vector<std::pair<fs::file_time_type, fs::path>> found;
    std::error_code error;
    for (fs::directory_iterator at(folder, error), end; !error && at != end; at.increment(error)) {
        std::error_code gone;  // another program may remove it while we look
        // If the file vanishes before its time is read, it gets the earliest possible time and
        // sorts last.
        if (at->is_regular_file(gone) && at->path().string().ends_with(ending)) found.emplace_back(at->last_write_time(gone), at->path());
    }
    // Equal times fall back to the path, so the order is the same on each call.
    std::ranges::sort(found, [](const auto& a, const auto& b) { return a.first != b.first ? a.first > b.first : a.second < b.second; });
    std::vector<fs::path> files;
    for (auto& [time, path] : found) files.push_back(std::move(path));
    return files;
}

std::optional<fs::path> SetAside(const fs::path& file) {
    std::error_code error;
    fs::path kept;
    // Looks for the first free number, because a rename would replace an existing file: with
    // ".damaged-1" taken, the next is ".damaged-2".
    for (int n = 1; kept.empty() || fs::exists(kept, error); ++n) kept = file.string() + ".damaged-" + std::to_string(n);
    fs::rename(file, kept, error);
    if (error) return {};
    return kept;
}

}  // namespace engine
