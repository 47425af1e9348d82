// Includes point down: a folder may include those below it in `floors`, and none above.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <string>

#include "ProjectPaths.h"

namespace {

// Folders on one line may include each other; a folder may include every line below its own.
const std::vector<std::vector<std::string>> floors = {
    {"app"},
    {"devconsole", "tutorial", "mapeditor"},
    {"screens"},
    {"arena"},
    {"match"},
    {"ui"},
    {"player", "online"},
    {"gamedata"},
    {"foundation"},
    {"engine"},
    {"services"},
    {"wire"},
    {"core"},
};

std::map<std::string, int> FloorOfEachFolder() {
    std::map<std::string, int> floor;
    for (int i = 0; i < int(floors.size()); ++i)
        for (const std::string& folder : floors[i]) floor[folder] = i;
    return floor;
}

// Only the program that starts the servers may include them; clients share the wire format with them.
bool MayInclude(const std::map<std::string, int>& floor, const std::string& from, const std::string& to) {
    if (from == to) return true;
    if (to == "services") return from == "app";
    return floor.at(from) <= floor.at(to);
}

// Rules and records are the same on a machine without a screen: they don't draw, play sounds or take touches.
const std::set<std::string> quiet = {"match", "player"};
const std::vector<std::string> senses = {"engine/draw/",  "engine/input/",   "engine/motion/",
                                         "engine/sound/", "engine/widgets/", "foundation/sound/"};
const std::set<std::pair<std::string, std::string>> exceptions = {
    {"player/views/Profile.h", "engine/draw/Texture.h"},  // keeps a player's picture from the web
};
bool IsLoud(const std::string& file) {
    return std::ranges::any_of(senses, [&](const std::string& folder) { return file.starts_with(folder); });
}

// `#include "engine/Node.h"` gives engine/Node.h, anything else nothing.
std::string IncludedFile(const std::string& line) {
    const std::size_t from = line.find('"');
    if (line.rfind("#include", line.find_first_not_of(' ')) == std::string::npos || from == std::string::npos) return {};
    return line.substr(from + 1, line.find('"', from + 1) - from - 1);
}

TEST(House, IncludesPointDown) {
    namespace fs = std::filesystem;
    const auto floor = FloorOfEachFolder();
    const fs::path root = fs::path(PROJECT_FOLDER) / "src";
    for (const auto& entry : fs::recursive_directory_iterator(root)) {
        const std::string extension = entry.path().extension();
        if (extension != ".h" && extension != ".cpp") continue;
        const std::string folder = entry.path().lexically_relative(root).begin()->string();
        ASSERT_TRUE(floor.contains(folder)) << "src/" << folder << " has no place in the house: see docs/house.md";
        std::ifstream in(entry.path());
        std::string line;
        for (int number = 1; std::getline(in, line); ++number) {
            const std::string file = IncludedFile(line), to = file.substr(0, file.find('/'));
            if (!floor.contains(to)) continue;
            EXPECT_TRUE(MayInclude(floor, folder, to))
                << entry.path().string() << ':' << number << ": " << folder << " must not include " << file;
            const bool isAllowed = !quiet.contains(folder) || !IsLoud(file) ||
                                   exceptions.contains({entry.path().lexically_relative(root).generic_string(), file});
            EXPECT_TRUE(isAllowed) << entry.path().string() << ':' << number << ": " << folder << " must not draw, sound or take a touch";
        }
    }
}

}  // namespace
