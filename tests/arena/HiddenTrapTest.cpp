// An enemy's hidden trap isn't drawn at all: the picture of the island is the same with it and without it.
#include <gmock/gmock.h>

#include "arena/StartArena.h"
#include "engine/draw/Window.h"
#include "match/MatchBench.h"
#include "match/board/EnvironmentManager.h"

namespace {

// Lays traps on one empty block of a running match and compares whole screenshots pixel by pixel.
// The match has to be still and the board bare before the first picture, which is the work of
// SetUp.
class HiddenTraps : public testing::Test {
protected:
    void SetUp() override {
        StartArena();
        AssetsBundleHandle::OpenBuilt(PROJECT_FOLDER "/build/content");
        match.Open("mode_ffa", 4);
        match.FirstTurn();
        // Whatever already lies on the blocks is removed, so that a trap laid by the test is the
        // only thing that can change the picture.
        for (BlockObj* block : BlockAreaSystem::All()) {
            EnvironmentManager::Tools::DesAll(*block);
            block->OnUpdate();
        }
        match.bench.Run(8);
        at = BlockAreaSystem::Filter(BlockAreaSystem::GetBlockAvalible(), [](const BlockObj& b) {
                 return b.Characters().empty() && !b.BlockStatusData.isGrass();
             }).back();
        // Skipping here leaves out the test body, but TearDown still runs.
        if (!engine::OpenPicture(640, 360)) {
            GTEST_SKIP() << "nothing can be drawn here";
        }
        engine::SetQuality(2);  // with all shadows
    }
    void TearDown() override { engine::CloseWindow(); }

    // Time stands still, so nothing else moves.
    static std::vector<engine::Pixel> Picture() {
        engine::RunFrame(0);
        return engine::CaptureScreen()->GetPixels();
    }
    void Lay(const char* id, std::int32_t seat) {
        at->EnvironmentInBlock.OnPlayingAdd(*EnvironmentData::GetEnvironmentData(id), PlayingData::OfSeat(seat), nullptr);
    }
    EnvironmentObj& Laid() const { return *at->EnvironmentInBlock.EnvironmentObjs().front(); }

    MatchBench match;
    BlockObj* at = nullptr;
};

TEST_F(HiddenTraps, AreNotDrawnUntilTheyAreFound) {
    for (const char* id : {"env_act_2", "env_act_3", "env_act_4", "env_act_5", "env_act_16", "env_act_10", "env_act_15"}) {
        SCOPED_TRACE(id);
        const auto bare = Picture();
        // Two pictures of the unchanged scene must be equal, or the comparisons below would prove
        // nothing.
        ASSERT_EQ(Picture(), bare) << "something else moves";
        Lay(id, 1);
        EXPECT_EQ(Picture(), bare) << "an enemy's";
        Lay("env_act_2", 2);
        EXPECT_EQ(Picture(), bare) << "an enemy's, in the place of another";
        Lay(id, 1);
        // The same trap must show once it is found. This also proves that the block is in view and
        // that a drawn trap changes the picture.
        Laid().Unhide();
        EXPECT_NE(Picture(), bare) << "found";
        // Seat 0 is the player at this screen, who sees their own trap without finding it.
        Lay(id, 0);
        EXPECT_NE(Picture(), bare) << "mine";
        // The block is emptied again, because the next round takes its bare picture from it.
        EnvironmentManager::Tools::DesAll(*at);
        at->OnUpdate();
    }
}

}  // namespace
