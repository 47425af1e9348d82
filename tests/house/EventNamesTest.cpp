// Entries of an event that one file writes and another reads get their names from EventKey, so that a typo doesn't compile.
// Names that only one file uses may stay plain text.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>

#include "ProjectPaths.h"

namespace {

using Places = std::map<std::string, std::set<std::string>>;  // files by name

void Note(const std::string& text, const std::regex& names, const std::string& file, Places& places) {
    for (std::sregex_iterator found(text.begin(), text.end(), names), end; found != end; ++found)
        places[(*found)[1].matched ? (*found)[1] : (*found)[2]].insert(file);
}

TEST(House, EventsCarryNamesFromOneList) {
    const std::regex writing(R"((?:AddFormula|AddArg|SetArg|Service::Formula|Service::Formula \w+)\(\s*"(\w+)\")");
    const std::regex reading(R"((?:GetArg|isHaveArg|GetFormulas?|GetTag)\(\s*"(\w+)\"|\["(\w+)\"\])");
    Places written, read;
    namespace fs = std::filesystem;
    for (const std::string folder : {"match", "arena", "tutorial", "screens/hud"})
        for (const auto& entry : fs::recursive_directory_iterator(fs::path(PROJECT_FOLDER) / "src" / folder)) {
            if (entry.path().extension() != ".cpp") continue;
            std::ifstream in(entry.path());
            const std::string text(std::istreambuf_iterator<char>(in), {}), file = entry.path().filename();
            Note(text, writing, file, written);
            Note(text, reading, file, read);
        }
    ASSERT_FALSE(written.empty() || read.empty());
    for (const auto& [name, files] : written)
        for (const std::string& reader : read[name])
            EXPECT_TRUE(files.contains(reader)) << *files.begin() << " writes \"" << name << "\", " << reader << " reads it: use EventKey";
}

}  // namespace
