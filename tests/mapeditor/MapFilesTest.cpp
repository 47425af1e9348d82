// Maps that players draw: their names become files, and what is saved reads the same.
#include "mapeditor/MapFiles.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "core/Files.h"
#include "engine/Bench.h"

namespace {

// IsName guards the step from a typed name to a file name, so a refused name must never become
// part of a path.
TEST(MapFiles, NamesStayInTheFolder) {
    // Letters of other scripts are accepted as they are, and so are spaces, underscores, hyphens
    // and digits.
    for (const char* good : {"my island", "เกาะของฉัน", "섬_2", "小岛-3"}) EXPECT_TRUE(MapFiles::IsName(good)) << good;
    // Blank names fail as well as empty ones. A dot is refused anywhere, which rules out both ".."
    // and an extension typed by the player.
    for (const char* bad : {"", "   ", "../secret", "a/b", "a\\b", "con:", "a.txt", "x\n", "<b>"})
        EXPECT_FALSE(MapFiles::IsName(bad)) << bad;
    // This pins that 41 letters are too many; it does not say that 40 are accepted.
    EXPECT_FALSE(MapFiles::IsName(std::string(41, 'a')));
}

TEST(MapFiles, ReadWhatWasSaved) {
    engine::Bench bench;
    Map::MapData map;
    map.information = {"first try", 4, 2};
    map.born = {.AreaValue = 2, .isSeatShuffle = true, .bornType = Map::BornType::FixPosition, .Positions = {{0, 3}, {1, 6}}};
    map.BlockEditorDatas = {{.ID = 0, .Rotate = 30, .isRandom = true, .HighLevel = 2}, {.ID = 1}};
    // Save gives a value that tests true on failure, the reverse of Load, so ASSERT_FALSE here
    // means that the map was written.
    ASSERT_FALSE(MapFiles::Save(map));
    EXPECT_EQ(MapFiles::LoadList(), std::vector<std::string>{"first try"});
    const auto read = MapFiles::Load("first try");
    ASSERT_TRUE(read);
    EXPECT_EQ(read->PassToData().PassToJson(), map.PassToData().PassToJson());

    // The copy still has "first try" written inside it, so Load has to take the name from the file
    // name.
    std::filesystem::copy_file(MapFiles::Folder() / "first try.txt", MapFiles::Folder() / "second.txt");
    EXPECT_EQ(MapFiles::Load("second")->information.Name, "second") << "saving it would replace the first";

    core::WriteFile(MapFiles::Folder() / "broken.txt", "{\"information\": [");
    EXPECT_FALSE(MapFiles::Load("broken"));
    // The first size multiplies to 1,800,000,000, which still fits a signed 32-bit number. The
    // second gives 3,600,000,000, which does not, and the third is negative. A check on the
    // product alone would let the first through.
    for (const char* size : {R"("X": 900000000, "Y": 2)", R"("X": 4, "Y": 900000000)", R"("X": -4, "Y": 2)"}) {
        core::WriteFile(MapFiles::Folder() / "huge.txt", std::string(R"({"information": {"Name": "huge", )") + size + "}}");
        EXPECT_FALSE(MapFiles::Load("huge")) << size;
    }
    EXPECT_FALSE(MapFiles::Load("../values"));
    map.information.Name = "../out";
    EXPECT_TRUE(MapFiles::Save(map)) << "it says what went wrong";
}

// The game may end at any moment: then there is the previous map, or the new one, and nothing else.
TEST(MapFiles, StayWholeWhenTheGameIsKilled) {
    engine::Bench bench;
    Map::MapData map;
    map.information = {"lagoon", 25, 25};
    for (std::int32_t i = 0; i < map.BlockCount(); ++i) map.BlockEditorDatas.push_back({.ID = i});
    ASSERT_FALSE(MapFiles::Save(map));
    for (int kill = 0; kill < 20; ++kill) {
        // The child saves without end and never returns to the test runner; SIGKILL is its only
        // way out.
        const pid_t game = ::fork();
        if (game == 0)
            for (std::int32_t level = 1;; ++level) {
                // Each save gives all blocks one level, so a file mixed from two saves shows as a
                // first and a last block that differ.
                for (Map::BlockEditorData& block : map.BlockEditorDatas) block.HighLevel = level;
                MapFiles::Save(map);
            }
        // The wait grows from 0 to 13,300 microseconds over the twenty rounds, so that the kill
        // lands at different points of a save.
        std::this_thread::sleep_for(std::chrono::microseconds(700 * kill));
        ::kill(game, SIGKILL);
        ::waitpid(game, nullptr, 0);
        const auto left = MapFiles::Load("lagoon");
        ASSERT_TRUE(left);
        ASSERT_EQ(left->BlockEditorDatas.size(), map.BlockEditorDatas.size());
        EXPECT_EQ(left->BlockEditorDatas.back().HighLevel, left->BlockEditorDatas.front().HighLevel);
        // Anything a broken save leaves in the folder must not be listed as a map.
        EXPECT_EQ(MapFiles::LoadList(), std::vector<std::string>{"lagoon"});
    }
}

}  // namespace
