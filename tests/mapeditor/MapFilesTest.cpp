// Maps that players draw: their names become files, and what is saved reads the same.
#include "mapeditor/MapFiles.h"

#include <gtest/gtest.h>

#include "core/Files.h"
#include "engine/Bench.h"

namespace {

TEST(MapFiles, NamesStayInTheFolder) {
    for (const char* good : {"my island", "เกาะของฉัน", "섬_2", "小岛-3"}) EXPECT_TRUE(MapFiles::IsName(good)) << good;
    for (const char* bad : {"", "   ", "../secret", "a/b", "a\\b", "con:", "a.txt", "x\n", "<b>"}) EXPECT_FALSE(MapFiles::IsName(bad)) << bad;
    EXPECT_FALSE(MapFiles::IsName(std::string(41, 'a')));
}

TEST(MapFiles, ReadWhatWasSaved) {
    engine::Bench bench;
    Map::MapData map;
    map.information = {"first try", 4, 2};
    map.born = {.AreaValue = 2, .isSeatShuffle = true, .bornType = Map::BornType::FixPosition, .Positions = {{0, 3}, {1, 6}}};
    map.BlockEditorDatas = {{.ID = 0, .Rotate = 30, .isRandom = true, .HighLevel = 2}, {.ID = 1}};
    ASSERT_FALSE(MapFiles::Save(map));
    EXPECT_EQ(MapFiles::LoadList(), std::vector<std::string>{"first try"});
    const auto read = MapFiles::Load("first try");
    ASSERT_TRUE(read);
    EXPECT_EQ(read->PassToData().PassToJson(), map.PassToData().PassToJson());

    core::WriteFile(MapFiles::Folder() / "broken.txt", "{\"information\": [");
    EXPECT_FALSE(MapFiles::Load("broken"));
    EXPECT_FALSE(MapFiles::Load("../values"));
    map.information.Name = "../out";
    EXPECT_TRUE(MapFiles::Save(map)) << "it says what went wrong";
}

}  // namespace
