// docs/house.md links to every other page.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <string>

#include "ProjectPaths.h"

// A page added to docs without a link from the guide fails here, and the message names it.
TEST(House, TheGuideLinksToEveryPage) {
    const std::filesystem::path docs = std::filesystem::path(PROJECT_FOLDER) / "docs";
    std::ifstream in(docs / "house.md");
    const std::string guide(std::istreambuf_iterator<char>(in), {});
    for (const auto& page : std::filesystem::directory_iterator(docs)) {
        // Only the name within docs is compared, so a link must read ](name.md) without a folder
        // or an anchor.
        const std::string name = page.path().filename();
        if (page.is_regular_file() && name != "house.md") {
            EXPECT_NE(guide.find("](" + name + ")"), guide.npos) << "docs/house.md has no line for " << name;
        }
    }
}
