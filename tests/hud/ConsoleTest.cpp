// What a player does in a match, by tapping.
#include "HudBench.h"
#include "arena/Arena.h"
#include "arena/camera/CameraView.h"
#include "engine/Time.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/inside/Focus.h"
#include "gamedata/match/ActionData.h"
#include "screens/hud/console/ArenaUI3D.h"
#include "screens/hud/alerts/AlertPopup.h"
#include "screens/hud/console/GameScene.h"
#include "match/counted/MatchEvent.h"
#include "screens/shared/details/ActionItemDetail.h"

namespace {

// Plays on the console of a match through a HudBench: tests open a match, wait for a turn or a
// step of it, tap nodes by name and let the bench run before they look at the result. Time passes
// only while the bench runs, so a check right after a call sees what happened at once, and one
// after a run sees what an animation or a wait has led to. ConfirmTakeAction::instance tells
// whether a question is open. The parameter of this class chooses between finger and mouse, so the
// same turn is played with both.
class ConsoleByHand : public testing::TestWithParam<bool> {};

TEST_P(ConsoleByHand, PlaysAWholeTurn) {
    HudBench match;
    const auto tap = [&](std::string_view name) {
        GetParam() ? match.Touch(name) : match.bench.Tap(name);
        match.bench.Run(0.5);
    };
    match.Open("mode_ffa", 4);
    ASSERT_TRUE(match.WaitForMyStep(TurnState::Walk));
    // Noted before the first tap, so that the end of the turn shows later as a higher number.
    const std::int32_t turn = PlayingRoom::TurnRunningNumber.Int();

    BlockObj* goal = HudBench::Marked(blockstatus::walk);
    ASSERT_TRUE(goal);
    tap(HudBench::NodeOf(*goal));
    ASSERT_TRUE(ConfirmTakeAction::instance);
    tap("Confirm3D/yes");
    EXPECT_FALSE(ConfirmTakeAction::instance);
    ASSERT_TRUE(match.WaitForMyStep(TurnState::TakeAction));
    EXPECT_EQ(PlayingData::player->block(), goal);

    tap("dig/button");
    BlockObj* hole = HudBench::Marked(blockstatus::selecttakeaction);
    ASSERT_TRUE(hole);
    tap(HudBench::NodeOf(*hole));
    tap("Confirm3D/no");  // the player may aim elsewhere
    // The same block must still be open to a tap: a no takes back the question, not the action.
    tap(HudBench::NodeOf(*hole));
    tap("Confirm3D/yes");
    // Checked without running the bench any further, so a second action is ruled out before the
    // turn has ended.
    EXPECT_FALSE(match.Console().isCanAction());
    EXPECT_TRUE(match.bench.RunUntil([&] { return PlayingRoom::TurnRunningNumber.Int() > turn; }, 15, 0.05)) << "the turn doesn't end";
    EXPECT_TRUE(hole->isOpenedBlock());
}
// The suite runs twice, and the names replace the plain index, as in PlaysAWholeTurn/Finger.
INSTANTIATE_TEST_SUITE_P(, ConsoleByHand, testing::Bool(), [](const auto& info) { return info.param ? "Finger" : "Mouse"; });

// A player who reconnects during their own turn has no second action.
TEST(Console, GivesNoSecondActionAfterAReconnect) {
    HudBench match;
    match.Open("mode_ffa", 4);
    ASSERT_TRUE(match.WaitForMyStep(TurnState::Walk));
    EXPECT_TRUE(match.Console().isCanAction());
    // This is how the room remembers an action: the number of the turn in which it was taken. When
    // it equals the running turn, the player has acted already.
    PlayingRoom::ActedTurn.Set(PlayingRoom::TurnRunningNumber.Int());
    TurnBaseManager::Get()->OnReturn();
    TurnBaseManager::Get()->TakeRoomsTurn();
    // The turn is still the player's own after the return, so it is the noted action and not a
    // lost turn that forbids another.
    EXPECT_TRUE(PlayingData::player->display()->IsTurn());
    EXPECT_FALSE(match.Console().isCanAction());
}

// The player can show a block to the others, also in their turns, or pin it, which only this player sees.
TEST(Console, TwoTapsOnABlockAskWhatToDoWithIt) {
    HudBench match;
    GameSetting::setting().isIgnoreClickArena = true;  // the last match was left while a page had set it
    match.Open("mode_ffa", 4);
    match.FirstTurn();
    match.bench.Run(2);
    const auto& blocks = BlockAreaSystem::All();
    // An unopened block without a status or a figure on it, so the taps mean the block itself and
    // no step or action.
    BlockObj& block = **std::ranges::find_if(
        blocks, [](const BlockObj* b) { return b->Status() == blockstatus::none && !b->isOpenedBlock() && b->Characters().empty(); });
    // Each call asks anew and checks that the answer closes the question. A failed ASSERT leaves
    // only this lambda; the test goes on with the next answer.
    const auto choose = [&](std::string_view answer) {
        match.bench.Tap(std::string_view(HudBench::NodeOf(block)));
        match.bench.Tap(std::string_view(HudBench::NodeOf(block)));
        ASSERT_TRUE(ConfirmTakeAction::instance);
        match.bench.Run(0.4);
        match.bench.Tap(answer);
        match.bench.Run(0.4);
        EXPECT_FALSE(ConfirmTakeAction::instance);
    };
    choose("Confirm3D/yes");
    EXPECT_TRUE(engine::FindNode("Ping"));
    choose("Confirm3D/pin");
    EXPECT_TRUE(block.look->IsPin());
    // The same answer works both ways: the first sets the pin and the second takes it off.
    choose("Confirm3D/pin");
    EXPECT_FALSE(block.look->IsPin());
    choose("Confirm3D/view");
    EXPECT_TRUE(ActionItemDetail::Instant);
    // The page has to go before the next taps, which are meant for the block.
    ActionItemDetail::Instant->ClosePage();
    match.bench.Run(0.4);
    choose("players");  // anywhere else means no
}

// Also between two cards, where a tap might hit the block below.
TEST(Console, KeepsWhatIsMeantForTheBag) {
    HudBench match;
    match.Open("mode_ffa", 4);
    ASSERT_TRUE(match.WaitForMyStep(TurnState::Walk));
    InventoryManager& bag = *match.Console().Inventory;
    const auto tray = [&](float x, float y) {  // as fractions of its size
        const engine::Rect r = bag.img_bg->GetRect();
        // The point goes from the tray's own rectangle to the world and from there through the
        // interface camera to the screen, so it fits whatever place and size the tray has.
        // Fractions of 0.5 and 0.5 give its middle.
        const engine::Vec3 at =
            engine::Root::Get()->camera->ToScreen(bag.img_bg->GetNode()->ToWorld({r.x + r.width * x, r.y + r.height * y, 0}));
        return engine::Vec2{at.x, at.y};
    };
    const TouchZoom_& zoom = *CameraView::instance()->zoom;
    for (const std::size_t kinds : {2, 30}) {  // the second scrolls
        for (ActionData* action : ActionData::ActionDatas.All())
            if (Hand::Cards().size() < kinds) match.Console().AddNewActionCard(*action);
        bag.OpenInventory();
        match.bench.Run(0.5);
        const float before = zoom.fieldOfView;
        // Places close to the left and right edges, where the tray has no card but must still hold
        // back the tap.
        for (const engine::Vec2 place : {tray(0.012f, 0.5f), tray(0.012f, 0.95f), tray(0.988f, 0.3f)}) {
            match.bench.Tap(place);
            EXPECT_TRUE(engine::IsPointerOnInterface()) << kinds;
            // The wheel also zooms the arena. Turned over the tray it must not get there, which
            // the comparison with the earlier field of view shows.
            engine::PushInput({.kind = engine::InputEvent::Kind::wheel, .amount = -1});
            match.bench.Run(0.5);
        }
        EXPECT_EQ(zoom.fieldOfView, before);
        // With 2 kinds the list must stay at its start, with 30 it must have moved.
        EXPECT_EQ(bag.sc_items->GetPosition().y > 0, kinds > 12) << "what doesn't fit is scrolled";
    }
    // A tap that fell through to a block could have opened a question.
    EXPECT_FALSE(ConfirmTakeAction::instance);
}

TEST(Console, LeavesTheArrowKeysToTheCamera) {
    HudBench match;
    match.Open("mode_ffa", 4);
    match.FirstTurn();
    match.bench.Run(2);
    for (const engine::Key key : {engine::Key::left, engine::Key::up}) match.bench.PressKey(key);
    // An arrow key that moved the focus would steer the interface and not the view. Tab is what
    // brings the focus in.
    EXPECT_FALSE(engine::GetFocus());
    match.bench.PressKey(engine::Key::tab);
    EXPECT_TRUE(engine::GetFocus());
}

// The notice belongs to the question: it must not cover the turns of the others.
TEST(Console, ShowsThatAPlayerCannotWalkOnlyWhileItAsks) {
    HudBench match;
    match.Open("mode_ffa", 4);
    ASSERT_TRUE(match.WaitForMyStep(TurnState::Walk));
    PlayingData& me = *PlayingData::player;
    // Looked up by its effect and not by an ID, so the test needs just one buff in the data that
    // forbids walking.
    const auto cage = std::ranges::find_if(BuffData::BuffDatas.All(), [](const BuffData* b) { return b->IsAffect(Affect::unmove); });
    ASSERT_NE(cage, BuffData::BuffDatas.All().end());
    me.buffs()->AddBuff(**cage, nullptr);
    // The buff came after the step had begun. Going back to the flow makes the step start again
    // with the buff in place.
    match.Turn().BackToFlow();
    ASSERT_TRUE(ConfirmTakeAction::instance);
    const Notif& news = *AlertPopup::GetOrOpen()->notif;
    EXPECT_TRUE(news.isRuning());
    match.bench.Run(0.4);
    match.bench.Tap("Confirm3D/yes");
    match.bench.Run(0.4);
    EXPECT_FALSE(news.isRuning());
}

// Each hint once in a match, and only while the player does nothing.
TEST(Console, PointsAtPossibleActionsWhenThePlayerHesitates) {
    HudBench match;
    match.Open("mode_ffa", 4);
    ASSERT_TRUE(match.WaitForMyStep(TurnState::Walk));
    const GuidelineManager& hint = *match.Console().guideline;
    const engine::Node& pointer = *hint.pointer->GetNode();
    // One second short of the hesitation nothing shows. The next 1.5 seconds lead half a second
    // past it.
    match.bench.Run(hint.hesitation - 1);
    EXPECT_FALSE(pointer.IsActive());
    match.bench.Run(1.5);
    EXPECT_TRUE(pointer.IsActive());
    const auto walk = [&] {
        match.bench.Tap(std::string_view(HudBench::NodeOf(*HudBench::Marked(blockstatus::walk))));
        match.bench.Run(0.5);
        match.bench.Tap("Confirm3D/yes");
        match.bench.Run(0.5);
    };
    walk();
    // Acting takes the hint away.
    EXPECT_FALSE(pointer.IsActive());

    match.Console().UpdateEnergy(12);
    ASSERT_TRUE(match.WaitForMyStep(TurnState::TakeAction));
    match.bench.Run(hint.hesitation + 0.5);
    EXPECT_TRUE(pointer.IsActive());
    match.bench.Tap("dig/button");
    match.bench.Run(0.5);
    EXPECT_FALSE(pointer.IsActive());
    // After this the full hesitation passes once more, but the hint for this step has been shown,
    // so the pointer stays hidden.
    match.bench.Tap("dig/button");  // deselected again
    match.bench.Run(hint.hesitation + 0.5);
    EXPECT_FALSE(pointer.IsActive());
}

TEST(Console, PointsAtGroundToDigWithTheShovelInHand) {
    HudBench match;
    match.Open("mode_ffa", 4);
    ASSERT_TRUE(match.WaitForMyStep(TurnState::Walk));
    const GuidelineManager& hint = *match.Console().guideline;
    match.bench.Tap("dig/button");
    match.bench.Run(hint.hesitation + 0.5);
    ASSERT_TRUE(hint.pointer->GetNode()->IsActive());
    // Any block that can be dug will do. The pointer hangs below the place it points at, so its
    // parent tells which one that is.
    EXPECT_TRUE(std::ranges::any_of(BlockAreaSystem::GetBlockBorderisAvailableOnly(), [&](const BlockObj* b) {
        return b->Status() == blockstatus::selecttakeaction && Arena::Place(*b) == hint.pointer->GetParentTransform();
    }));
}

TEST(Console, PointsAtTheDrinkWhenNothingElseCanBePaid) {
    HudBench match;
    match.Open("mode_ffa", 4);
    ASSERT_TRUE(match.WaitForMyStep(TurnState::Walk));
    match.bench.Tap(std::string_view(HudBench::NodeOf(*HudBench::Marked(blockstatus::walk))));
    match.bench.Run(0.5);
    match.bench.Tap("Confirm3D/yes");
    match.bench.Run(0.5);
    // Takes the energy away before the step begins, so that the hint has no action left that costs
    // some.
    match.Console().UpdateEnergy(-12);
    ASSERT_TRUE(match.WaitForMyStep(TurnState::TakeAction));
    const GuidelineManager& hint = *match.Console().guideline;
    match.bench.Run(hint.hesitation + 0.5);
    ASSERT_TRUE(hint.pointer->GetNode()->IsActive());
    EXPECT_EQ(hint.pointer->GetParentTransform()->name, "drink");
}

// However its animation ends.
TEST(Console, KeepsEachGainOnce) {
    HudBench match;
    match.Open("mode_ffa", 4);
    match.FirstTurn();
    ConsoleKeeper& keeper = *match.Console().keeper;
    int kept = 0;
    keeper.OnKeep(ConsoleKeeper::KeepType::flag, nullptr, nullptr, nullptr, [&] { ++kept; });
    // The gain waits for its animation.
    EXPECT_EQ(kept, 0);
    // Switching the console off cuts the animation short, and the gain must be counted at that
    // moment, not lost.
    match.Console().EnableUIConsole(false);
    EXPECT_EQ(kept, 1);
    match.Console().EnableUIConsole(true);
    keeper.OnKeepEnergy(3, nullptr);
    EXPECT_EQ(Hand::Energy(), 0);
    match.bench.Run(4);
    EXPECT_EQ(Hand::Energy(), 3);
    // The time that has run since then must not count the first gain again.
    EXPECT_EQ(kept, 1);
    PlayingData::player->buffs()->AddBuff(*BuffData::GetBuffDataData("bf_27"), nullptr);  // prevents energy gains
    keeper.OnKeepEnergy(3, nullptr);
    match.bench.Run(4);
    // Still the 3 from before: the second gain is dropped because of the buff.
    EXPECT_EQ(Hand::Energy(), 3);
}

TEST(ArenaUI3D, DarkensAllButOnePlace) {
    HudBench match;
    match.Open("mode_ffa", 4);
    match.FirstTurn();
    const engine::Node& dark = *match.Console().vignette->GetNode();
    EXPECT_FALSE(dark.IsActive());
    engine::Vec3 before;
    // Two blocks apart from each other, so the dark must move between the rounds.
    for (const std::size_t at : {0, 30}) {
        ArenaUI3D::OnOpenVignetteView(Arena::Place(*BlockAreaSystem::All()[at]), {1, 1, 1}, true);
        match.bench.Run(0.6);
        EXPECT_TRUE(dark.IsActive());
        EXPECT_NEAR(dark.GetLocalScale().x, 1, 0.01);
        // The exchange hands out the position of the last round and stores the new one for the
        // next. In the first round the comparison is with a fresh Vec3.
        EXPECT_NE(std::exchange(before, dark.GetPosition()), dark.GetPosition());
    }
    ArenaUI3D::OnCloseVignetteView();
    // No run in between: the dark goes at once.
    EXPECT_FALSE(dark.IsActive());
}

TEST(GameScene, GrowsTenserAsTheMatchEnds) {
    EXPECT_EQ(GameScene::StateOf(1, 1), 0);
    EXPECT_EQ(GameScene::StateOf(0.65f, 0.65f), 1);  // the bounds belong to the tenser state
    EXPECT_EQ(GameScene::StateOf(0.3f, 0.3f), 2);
}

// Random taps, however fast: no action counts twice, no turn hangs, no question stays. MATCHES=100 plays whole matches.
TEST(Console, SurvivesAnyTapping) {
    const char* count = std::getenv("MATCHES");
    // Without MATCHES one match of up to 16 turns is played, which keeps the normal run short.
    // With MATCHES=100 the seeds 1 to 100 are played, up to 400 turns each.
    const std::int32_t turns = count ? 400 : 16;
    for (int seed = 1; seed <= (count ? std::atoi(count) : 1); ++seed) {
        SCOPED_TRACE("seed " + std::to_string(seed));
        HudBench match;
        match.Open("mode_ffa", 4, std::uint64_t(seed));
        match.FirstTurn();
        std::int32_t turn = 0, used = 0;
        double since = engine::GameTime();
        for (ActionData* action : ActionData::Finds(Dropby::block)) match.Console().AddNewActionCard(*action);
        while (!match.Turn().IsGameOver() && turn < turns) {
            if (const std::int32_t now = PlayingRoom::TurnRunningNumber.Int(); now != turn) {
                // A question about an action must not outlive its turn. One about a ping may,
                // since a block can be shown in the turns of others too.
                EXPECT_FALSE(ConfirmTakeAction::instance && !ConfirmTakeAction::instance->IsPing()) << "turn " << now;
                turn = now;
                since = engine::GameTime();
                // The counts run through the whole match, so each turn starts from what it finds.
                // If 7 were used before it, 8 is the most it may reach.
                used = std::int32_t(MatchEvent::Get("useaction") + MatchEvent::Get("useability"));
            }
            // Game time since the last change of turn, not real time, so a slow machine doesn't
            // fail here.
            ASSERT_LT(engine::GameTime() - since, 90) << "the match hangs\n" << MatchBench::Note();
            EXPECT_LE(MatchEvent::Get("useaction") + MatchEvent::Get("useability"), used + 1) << "turn " << turn;
            static constexpr engine::Rect places[] = {
                {0, 0, 1280, 720}, {850, 0, 430, 250}, {250, 0, 600, 160}};  // everywhere; the controls; the bag
            // The upper bound is left out, so this gives 0, 1 or 2. The controls and the bag get
            // more taps than their size would bring them.
            const engine::Rect& place = places[engine::RandomWhole(0, 3)];
            match.bench.Tap(engine::Vec2{place.x + engine::RandomReal(0, place.width), place.y + engine::RandomReal(0, place.height)});
            // Random points seldom hit a marked block, so one time in four it is tapped by name.
            if (BlockObj* block = engine::RandomWhole(0, 4) == 0 ? HudBench::Marked(blockstatus::selecttakeaction) : nullptr)
                match.bench.Tap(std::string_view(HudBench::NodeOf(*block)));
            if (engine::FindNode("Confirm3D/yes") && engine::RandomWhole(0, 2) == 0) match.bench.Tap("Confirm3D/yes");
            // Mostly shorter than an animation, so that taps also come in the middle of one.
            match.bench.Run(engine::RandomReal(0, 0.3f), 0.05);
        }
    }
}

}  // namespace
