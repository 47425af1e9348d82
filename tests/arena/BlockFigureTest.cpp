// Blocks as players see them, in a match on the built content.
#include <gmock/gmock.h>

#include "arena/StartArena.h"
#include "arena/block/BlockFigure.h"
#include "arena/figure/PlayerFigure.h"
#include "match/MatchBench.h"

namespace {

// Opens a match for two and waits until the first turn is running and the blocks have come to
// rest, since the tests compare heights and colours with those at their start.
class ShownBoard : public testing::Test {
protected:
    ShownBoard() {
        StartArena();
        AssetsBundleHandle::OpenBuilt(PROJECT_FOLDER "/build/content");
        match.Open("mode_ffa", 2);
        match.FirstTurn();
        match.bench.Run(2);
    }
    // Gives the first unbroken block of the type, by default one on which nobody stands, or null
    // if there is none. Tests that dereference the result at once rely on the map having such a
    // block.
    BlockObj* Find(BlockType type, bool isFree = true) {
        for (BlockObj* b : BlockAreaSystem::All())
            if (b->BlockStatusData.isType(type) && !b->isOpenedBlock() && (!isFree || b->Characters().empty())) return b;
        return nullptr;
    }
    static float HeightOf(const BlockObj& block) { return block.look->StandPoint()->GetPosition().y; }
    // The colour is read from the ground alone, so heroes and markers on the same block don't
    // affect it.
    static engine::Color ColorOf(const BlockObj& block) {
        return block.look->StandPoint()->FindBelow("ground")->Get<engine::MeshRenderer>()->color;
    }

    MatchBench match;
};

TEST_F(ShownBoard, TheIslandHasRisenAndABrokenBlockSinksGreyAndStaysThere) {
    BlockObj& block = *Find(BlockType::Lawn);
    const float before = HeightOf(block);
    EXPECT_NEAR(before, 0, 1);
    block.OpenBlock(0, true);
    match.bench.Run(0.5);
    EXPECT_NEAR(HeightOf(block), before, 0.2) << "it resists at first";
    match.bench.Run(3);
    // After 3.5 seconds in all the block lies one unit lower than before.
    EXPECT_NEAR(HeightOf(block), before - 1, 0.05);
    const engine::Color grey = ColorOf(block);
    EXPECT_LT(grey.g, 1);
    // An update and a mark that is set and removed again would each be a chance to bring back the
    // old colour; a broken block has to stay grey.
    block.OnUpdate();
    block.look->MarkArea(blockstatus::atk);
    block.look->MarkArea(blockstatus::none);
    EXPECT_EQ(ColorOf(block), grey);
}

TEST_F(ShownBoard, AreaColoursGoBackAndLeaveHeroesAlone) {
    BlockObj& block = *PlayingData::player->block();
    const auto* figure = PlayerFigure::FigureOf(PlayingData::player->character());
    const engine::Color before = ColorOf(block);
    const auto* body = figure->GetNode()->GetBelow<engine::MeshRenderer>();
    const engine::Color hero = body->color;
    block.look->MarkArea(blockstatus::atk);
    // The second mark is set on top of the first. The colour to return to must be the one from
    // before both, not that of the first mark.
    block.look->MarkArea(blockstatus::buff);
    EXPECT_NE(ColorOf(block), before);
    EXPECT_EQ(body->color, hero);
    block.look->MarkArea(blockstatus::none);
    EXPECT_EQ(ColorOf(block), before);
}

TEST_F(ShownBoard, AHintInTheGrassOfTheOwnTurnTakesTwoCallsToGo) {
    BlockObj* grass = Find(BlockType::Grass);
    ASSERT_TRUE(grass);
    const bool isOwn = PlayingData::player->isMyTurn();
    // The answers of Hint depend on whose turn it is, so the test asks and doesn't assume it.
    EXPECT_FALSE(grass->look->Hint(true));
    EXPECT_TRUE(grass->look->Hint(true)) << "one was there";
    if (isOwn) {
        // In the own turn the first call only reports false and leaves the hint, and the next one
        // removes it and returns true. In another's turn the first call already removes it.
        EXPECT_FALSE(grass->look->Hint(false));
    }
    EXPECT_TRUE(grass->look->Hint(false));
    EXPECT_FALSE(grass->look->Hint(false));
}

TEST_F(ShownBoard, MarkersGoByThemselvesOrWhenTheyAreTakenBack) {
    BlockObj& block = *Find(BlockType::Lawn);
    const auto has = [&](std::string_view marker) { return block.look->StandPoint()->FindBelow(marker) != nullptr; };
    block.look->Warn(-1);
    // The alert gets 1 second and has gone by itself at 1.2, when the pin is still there.
    block.look->RedAlert({}, 1);
    block.look->Pin(true);
    EXPECT_TRUE(has("unchange-warning") && has("unchange-alert") && has("unchange-pin"));
    match.bench.Run(1.2);
    // A broken block takes no warning, so the checks that follow would mean nothing if the match
    // had opened it meanwhile.
    ASSERT_FALSE(block.isOpenedBlock());
    EXPECT_TRUE(has("unchange-pin"));
    EXPECT_FALSE(has("unchange-alert"));
    block.look->Warn(-1);  // the marks of a new step have removed it
    EXPECT_TRUE(has("unchange-warning"));
    block.look->Warn(0);
    block.look->Pin(false);
    EXPECT_FALSE(has("unchange-warning") || has("unchange-pin"));
    block.OpenBlock(0, false);
    block.look->Warn(-1);
    EXPECT_FALSE(has("unchange-warning")) << "a broken block needs none";
}

TEST_F(ShownBoard, TwoTapsBesideTheIslandShowItsEdgeForAMoment) {
    const auto warned = [] {
        return BlockAreaSystem::Filter(BlockAreaSystem::All(), [](const BlockObj& b) { return b.look->IsWarning(); });
    };
    const engine::Vec2 sky{10, 700};
    // A block can be listed more than once along the border; the duplicates are removed because
    // the comparison below counts them.
    const Blocks edge = BlockAreaSystem::Filter_NotRepeatBlock(BlockAreaSystem::GetBlockBorderisAvailableOnly());
    TurnBaseManager::Get()->SetSystemPauseTiming(true, GamePauseType::Tutorial);
    BlockAreaSystem::Board()->UnaroundAll();
    match.bench.Tap(sky);
    // Half a second is too long between the taps of a pair. The third tap follows the second at
    // once, and those two count.
    match.bench.Run(0.5);
    match.bench.Tap(sky);
    EXPECT_TRUE(warned().empty()) << "these were single ones";
    match.bench.Tap(sky);
    EXPECT_THAT(warned(), testing::UnorderedElementsAreArray(edge));
    match.bench.Run(2.1);
    EXPECT_TRUE(warned().empty());
}

TEST_F(ShownBoard, AnIslandHasItsOwnSurroundingsAndAPlayersMapThoseOfTheMode) {
    PlayModeData* mode = PlayModeData::GetPlayModeData("mode_ffa");
    // This is a copy of the row; the mode takes over a change only through ReadColumns.
    GameData snowy = mode->RowData;
    snowy.SetValue("Background", "snowfield");
    mode->ReadColumns(snowy);
    // The first map brings its own surroundings, which win over those of the mode. The second has
    // none, so the mode's "snowfield" is used.
    for (const auto& [map, surroundings] : {std::pair{"dry_1", "dryfield"}, {"of my own", "snowfield"}}) {
        // The fixture has already opened a match, and the map is read when the next one opens.
        match.Leave();
        PlayingRoom::RoomMap::SetupMap(map, 0, 0);
        match.Open("mode_ffa", 2);
        EXPECT_TRUE(engine::FindNode(surroundings)) << map;
    }
    snowy.SetValue("Background", "");
    mode->ReadColumns(snowy);
}

TEST_F(ShownBoard, AHiddenTrapShowsItselfForAMomentBeforeItGoes) {
    BlockObj& block = *Find(BlockType::Lawn);
    EnvironmentData& mine = *EnvironmentData::GetEnvironmentData("env_act_2");
    block.EnvironmentInBlock.OnPlayingAdd(mine, PlayingData::player.get(), nullptr);
    EnvironmentObj* trap = block.EnvironmentInBlock.GetParentEnvironmentObj(mine);
    ASSERT_TRUE(trap);
    const engine::Node& at = *block.look->StandPoint();
    // Looks below the block and not at the trap, so it can still be asked when the trap is gone.
    const auto isSeen = [&] {
        const engine::Node* body = at.FindBelow("hide");
        return body && body->IsActive();
    };
    trap->ShowBody(false);
    EXPECT_FALSE(isSeen());
    // Shows the hidden body first and removes it a little later, within the 2 seconds run below.
    trap->look->Des(false, true);
    EXPECT_TRUE(isSeen());
    match.bench.Run(2);
    EXPECT_FALSE(at.FindBelow("hide"));
}

}  // namespace
