// Lines of code end at 140 columns; tools/format breaks longer ones. In tests, tables of cells may be wider.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <string>

#include "ProjectPaths.h"

namespace {

std::ptrdiff_t CountLetters(const std::string& line) {  // counts all bytes except those that continue a letter
    return std::ranges::count_if(line, [](char c) { return (c & 0xC0) != 0x80; });
}

TEST(House, LinesOfCodeEndAt140Columns) {
    namespace fs = std::filesystem;
    for (const std::string folder : {"src", "tests", "tools", "benchmarks"})
        for (const auto& entry : fs::recursive_directory_iterator(fs::path(PROJECT_FOLDER) / folder)) {
            if (entry.path().extension() != ".cpp" && entry.path().extension() != ".h") continue;
            std::ifstream in(entry.path());
            std::string line;
            for (int number = 1; std::getline(in, line); ++number) {
                const bool isRow = folder == "tests" && line.find(" | ") != line.npos;
                EXPECT_TRUE(isRow || CountLetters(line) <= 140) << entry.path().string() << ':' << number << " is too long: tools/format";
            }
        }
}

}  // namespace
