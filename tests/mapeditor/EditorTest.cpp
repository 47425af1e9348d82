// A player draws an island, saves it and plays it at once: by keys alone, and by touch.
#include "engine/widgets/inside/Focus.h"
#include "hud/HudBench.h"
#include "mapeditor/MapEditorInterface.h"
#include "mapeditor/MapFiles.h"
#include "mapeditor/StartMapEditor.h"
#include "screens/lobby/StartLobby.h"
#include "ui/popups/PopupPage.h"

namespace {

// Plays through the map editor from the lobby to a saved map and a test match, and compares what
// was drawn with what the files give back. The constructor opens the lobby, the editor and its
// interface in that order, and the maps are then built over time, so tests wait for the board
// before they use it. Go() works the interface by tab and enter alone, while the touch test taps
// nodes by name. Editor() and Board() dereference shared instances, which exist only once the
// editor is open.
class EditorBench : public HudBench {
public:
    EditorBench() {
        StartLobby();
        StartMapEditor();
        MapEditorInterface::Open();
        bench.Run(0.3);
    }
    static MapEditorInterface& Editor() { return *MapEditorInterface::Instant; }
    static MapEditorManager& Board() { return *MapEditorManager::mapEditorManager; }
    bool WaitForBoard() { return bench.RunUntil([] { return Editor().t_editor->IsActive(); }); }

    // Presses tab until it has the focus, then enter.
    void Go(const std::function<bool(const engine::Node&)>& isIt) {
        // The limit turns a control that tab never reaches into an exception instead of an endless
        // loop. Nothing may have the focus after a press, so it is checked before it is read.
        for (int i = 0; i < 80; ++i) {
            bench.PressKey(engine::Key::tab);
            if (engine::GetFocus() && isIt(*engine::GetFocus())) {
                bench.PressKey(engine::Key::enter);
                return bench.Run(0.2);
            }
        }
        throw std::runtime_error("the keys don't lead there");
    }
    void Go(std::string_view name) {
        Go([&](const engine::Node& n) { return n.name == name; });
    }
    void GoInto(const engine::Grid& grid) {
        // Any child of the grid will do, so enter falls on the first one that tab comes to.
        Go([&](const engine::Node& n) { return n.GetParent() == grid.GetNode(); });
    }
};

TEST(MapEditor, IsWorkedByKeysAlone) {
    EditorBench game;
    game.bench.Type("lagoon");
    game.Go("create");
    ASSERT_TRUE(game.WaitForBoard());
    for (const engine::Key key : {engine::Key::d, engine::Key::x, engine::Key::d, engine::Key::x}) game.bench.PressKey(key);
    // A copy of the choice that two rounds of d and x have made. It has to outlast the selection
    // itself, which painting empties, because the painted blocks are read from it below.
    const auto chosen = EditorBench::Board().GetBlockSelects();
    ASSERT_EQ(chosen.size(), 2U);
    const std::int32_t block = chosen.front()->Data().ID;
    // Raises the chosen blocks one step, so the saved map must hold a HighLevel of 1. This has to
    // come before painting, which ends the choice.
    game.Go("up");
    game.GoInto(*EditorBench::Editor().grid_palette);
    EXPECT_TRUE(EditorBench::Board().GetBlockSelects().empty()) << "painting ends the choice";
    const BlockData* painted = chosen.front()->Data().blockData;
    EXPECT_EQ(chosen.back()->Data().blockData, painted);
    game.Go("save");

    const auto map = MapFiles::Load("lagoon");
    ASSERT_TRUE(map);
    EXPECT_EQ(map->FindBlockEdit(block)->blockData, painted);
    EXPECT_EQ(map->FindBlockEdit(block)->HighLevel, 1);

    game.Go("load");
    game.GoInto(*EditorBench::Editor().grid_File);
    ASSERT_TRUE(game.WaitForBoard());
    game.Go("test");
    game.FirstTurn();
    ASSERT_TRUE(ArenaManager::isReady);
    EXPECT_EQ(BlockAreaSystem::All().size(), std::size_t(map->BlockCount()));
    EXPECT_EQ(BlockObj::GetBlock(block)->BlockData(), painted);
    EXPECT_TRUE(GameSetting::setting().isDebugOffline);
    ArenaManager::Instant->OnExit({});
    EXPECT_FALSE(GameSetting::setting().isDebugOffline) << "what the test has switched ends with it";
}

TEST(MapEditor, IsWorkedByTouch) {
    EditorBench game;
    const auto tap = [&](std::string_view name) {
        game.Touch(name);
        game.bench.Run(0.3);
    };
    game.bench.Type("atoll");
    tap("start/create");
    ASSERT_TRUE(game.WaitForBoard());
    game.bench.Run(2);  // it rises into place
    tap("block 3");
    tap("block 4");
    // The second tap on block 3 takes it out of the choice again, so block 4 alone is left for the
    // flag and the starting place.
    tap("block 3");
    ASSERT_EQ(EditorBench::Board().GetBlockSelects().size(), 1U);
    tap("bar/flag");
    EXPECT_EQ(EditorBench::Board().Blocks()[4]->Data().environmentData, EnvironmentData::FlagWinner());
    tap("side/rules");
    tap("born/bornFix");
    // Gives colour 0 the block that is still chosen, which is why the saved map must answer 4 for
    // it.
    EditorBench::Editor().OnBornColor(0);
    tap("side/back");
    ASSERT_TRUE(PopupPage::Instant) << "what is not saved is asked for";
    // Closing the question keeps the drawing, so it can still be saved below.
    PopupPage::Instant->OnCloseBtn();
    game.bench.Run(0.5);
    tap("side/save");
    const auto map = MapFiles::Load("atoll");
    ASSERT_TRUE(map);
    EXPECT_EQ(map->FindBornPosition(0), 4);
    tap("start/create");
    EXPECT_TRUE(PopupPage::Instant) << "its name still stands there: a new one would replace it";
    EXPECT_FALSE(EditorBench::Editor().t_editor->IsActive());
}

// Whatever the player draws.
TEST(MapEditor, ReadsWhatItHasWrittenWithoutADifference) {
    EditorBench game;
    // A fixed seed draws the same maps on every run, so a round that fails can be repeated.
    engine::SeedRandom(5);
    // RandomWhole() leaves out its upper bound, which keeps the index inside the list. The list
    // must hold at least one entry.
    const auto any = [](const auto& all) { return all[std::size_t(engine::RandomWhole(0, std::int32_t(all.size())))]; };
    for (int round = 0; round < 6; ++round) {
        SCOPED_TRACE("round " + std::to_string(round));
        bool isBuilt = false;
        const std::int32_t x = engine::RandomWhole(1, 8);
        // x runs from 1 to 7 and the value after it from 1 to x, so the second is never the larger
        // one.
        EditorBench::Board().LoadMap({.information = {"any", x, engine::RandomWhole(1, x + 1)}}, [&] { isBuilt = true; });
        ASSERT_TRUE(game.bench.RunUntil([&] { return isBuilt; }));
        for (MapEditorBlockObj* block : EditorBench::Board().Blocks()) {
            // The draw is 0 or 1, so about half of the blocks keep what they had. Further down,
            // turns run from 0 to 13 and heights from -1 to 3, and about one block in three is
            // made random.
            if (engine::RandomWhole(0, 2)) block->SetBlock(*any(BlockData::BlockDatas.All()));
            if (engine::RandomWhole(0, 2)) block->SetEnv(any(EnvironmentData::EnvironmentDataType(SummonType::natural)));
            for (int turns = engine::RandomWhole(0, 14); turns; --turns) block->SetRotate();
            if (engine::RandomWhole(0, 3) == 0) block->SetRandom();
            block->SetHight(engine::RandomWhole(-1, 4));
        }
        // Rounds 0 to 3 already pair both born types with the shuffle on and off. The assignment
        // replaces the whole setting, so SetBorn() comes after it.
        EditorBench::Board().born() = {.AreaValue = round,
                                       .isSeatShuffle = round % 2 == 1,
                                       .bornType = round % 3 ? Map::BornType::FixPosition : Map::BornType::RandomPosition};
        EditorBench::Board().SetBorn(round, 0);
        // Save() returns something that counts as true when it fails, hence the ASSERT_FALSE.
        ASSERT_FALSE(MapFiles::Save(EditorBench::Board().mapcompleted()));
        const std::string written = MapFiles::LoadContent("any");
        // The flag must be cleared before the second load, or the wait below would end at once on
        // the result of the first.
        isBuilt = false;
        EditorBench::Board().LoadMap(*MapFiles::Load("any"), [&] { isBuilt = true; });
        ASSERT_TRUE(game.bench.RunUntil([&] { return isBuilt; }));
        ASSERT_FALSE(MapFiles::Save(EditorBench::Board().mapcompleted()));
        // Compares the whole text of both files, so a changed order or number format fails as well
        // as a lost value.
        EXPECT_EQ(MapFiles::LoadContent("any"), written);
    }
}

}  // namespace
