// What a step of a lesson can be, each shown by a lesson of its own.
#include <gmock/gmock.h>

#include "Pupil.h"
#include "engine/Time.h"
#include "hud/HudBench.h"
#include "player/SamplePlayer.h"
#include "player/tools/AllTools.h"
#include "tutorial/StartTutorial.h"
#include "tutorial/TutorialTools.h"
#include "ui/overlays/FocusTarget.h"
#include "ui/overlays/PopupInfoService.h"

namespace {

// Writes small lessons of its own and checks what each kind of step shows, when it moves on and
// what it leaves behind. Open turns a few short rows into a whole tutorial table, puts it in place
// of the game's and starts it; Now and Part then look at the running lesson. The table, the focus
// targets and the game speed are shared with the rest of the program. The destructor therefore
// closes the lesson first, and then clears the targets and loads the usual table again.
class Steps : public testing::Test {
protected:
    Steps() {
        StartTutorial();
        GameSetting::setting().Clean();
        Owner::Tools()->Record->ClearAllTutorial();
    }
    ~Steps() override {
        if (TutorialManager::Instant) TutorialManager::Instant->ClosePage();
        // Gives the closed page time to go before its targets and its table are taken away.
        match.bench.Run(0.1);
        FocusTarget::ClearAllFocus();
        TutorialData::InitDataTable(GameDataTableManager::GetDataTable("TutorialData"));
    }

    // Rows of "ID, what the game does, how it is said, what shines, options".
    void Open(const std::string& rows, bool isNextByDialog = true) {
        // A row brings the first five of the fourteen columns, and the loop adds the other nine.
        // Each row therefore needs exactly four tabs, even where its last fields are empty; with
        // one fewer, every later value would slip into the wrong column.
        std::string table =
            "LanguageKey\tFixSequence\tDialogStyle\tFocusTargetID\tFormula\tisEnable\tLessonType\tisNextByDialog\tDialogAnchor\t"
            "TimeWaiting\tTimeNext\tFocusStyle\tisCheckPoint\tisMarkConsole\n";
        std::string row;
        // The last row needs no line break, as getline also returns what is left at the end.
        for (std::istringstream lines(rows); std::getline(lines, row);)
            table += row + "\ttrue\tunlock_casual\t" + (isNextByDialog ? "true" : "false") +
                     "\tcustom#(0,120,0)\t0.1\t0.5\tfollow\tfalse\tfalse\n";
        TutorialData::InitDataTable(GameDataTable::ReadData(table));
        TutorialManager::OpenPage(TutorialLesson::unlock_casual);
        // Longer than the 0.1 given as TimeWaiting, so the first step is on the screen when Open
        // returns.
        match.bench.Run(0.3);
    }
    // "over" stands for a lesson that has ended, so a test can compare the end like any other
    // step.
    static std::string_view Now() { return TutorialManager::Instant ? TutorialManager::Instant->ThisSequence() : "over"; }
    // Needs a running lesson and a node of that name, as both are used without a check.
    static engine::Node& Part(std::string_view name) { return *TutorialManager::Instant->GetNode()->FindBelow(name); }

    HudBench match;
    SamplePlayer player;
};

TEST_F(Steps, TypeOutALongTextWhichATapCompletes) {
    Open("lesson_win\tnone\tlongText\t\t\nlesson_edge\tnone\tlongText\t\t");
    TutorialObj& text = *TutorialManager::Instant->tutorialObj_long;
    // This is the 120 from the custom anchor that Open writes into each row.
    EXPECT_EQ(text.GetNode()->GetLocalPosition().y, 120);
    EXPECT_TRUE(text.typewriter->IsTyping());
    // The first tap only completes the text and stays on the step; it takes a second one to go on.
    Pupil(match.bench).Tap(1);
    match.bench.Run(0.1);
    EXPECT_FALSE(text.typewriter->IsTyping());
    EXPECT_EQ(Now(), "lesson_win");
    Pupil(match.bench).Tap(1);
    match.bench.Run(0.3);
    EXPECT_EQ(Now(), "lesson_edge");
}

TEST_F(Steps, SumUpWithPictures) {
    Open("lesson_board\tnone\tinfoGraphic\t\tname:'turn,heart,energy,flag'");
    std::vector<std::string> lines;
    for (const auto* line : Part("lines").GetAllBelow<TutorialGraphicLine>()) {
        lines.push_back(line->ui_text->text);
        EXPECT_TRUE(line->ui_img->texture) << lines.back();
    }
    // The lines come in the order of the names in the options: turn, heart, energy, flag.
    EXPECT_THAT(lines, testing::ElementsAre(testing::HasSubstr("[1b5cc4]one walk"), testing::HasSubstr("heart"),
                                            testing::HasSubstr("Energy"), testing::HasSubstr("flags")));
    Pupil(match.bench).Tap(1);
    match.bench.Run(0.3);
    // There is no second row, so the tap ends the lesson.
    EXPECT_EQ(Now(), "over");
}

TEST_F(Steps, ExplainLikeTheInterfaceUntilThePlayerClosesIt) {
    // The target has to be registered before the lesson opens, as the first step already points at
    // it.
    FocusTarget::AddFocus({"bag", engine::CreateNode("bag")});
    Open("tip_grass\tnone\tinfoText\tbag\t\nlesson_win\tnone\tshortText\t\t");
    ASSERT_TRUE(PopupInfoService::popupinfo);
    EXPECT_EQ(Now(), "tip_grass");
    // Closing the explanation moves the lesson on. Further down it is the other way round: moving
    // the lesson on closes the explanation.
    PopupInfoService::OnCloseInfo();
    match.bench.Run(0.3);
    EXPECT_EQ(Now(), "lesson_win");
    Open("lesson_edge\tnone\tinfoText\tbag\t\nlesson_win\tnone\tshortText\t\t");
    ASSERT_TRUE(PopupInfoService::popupinfo);
    // Brackets left in the text would mean that its marks were printed instead of being turned
    // into colour.
    EXPECT_THAT(PopupInfoService::popupinfo->ui_textDescription->text, testing::Not(testing::HasSubstr("[[")))
        << "what matters has a colour";
    TutorialManager::Instant->OnNext();
    match.bench.Run(0.3);
    EXPECT_FALSE(PopupInfoService::popupinfo);
}

TEST_F(Steps, FinishTheirSentence) {
    Open("lesson_win\tautonext\tlongText\t\t\nlesson_edge\tnone\tlongText\t\t");
    const TutorialObj& text = *TutorialManager::Instant->tutorialObj_long;
    // Slow enough that about 15 letters are out after three seconds. By then the 0.5 of TimeNext
    // is long past, so only the unfinished text can be holding the step back.
    text.typewriter->lettersPerSecond = 5;
    text.typewriter->Restart();
    match.bench.Run(3);
    EXPECT_TRUE(text.typewriter->IsTyping());
    EXPECT_EQ(Now(), "lesson_win");
    ASSERT_TRUE(match.bench.RunUntil([&] { return !text.typewriter->IsTyping(); }));
    // Once the text is complete, the step goes on after its usual pause, which this second covers.
    match.bench.Run(1);
    EXPECT_EQ(Now(), "lesson_edge");
}

TEST_F(Steps, BringATemplateAlong) {
    Open("one\tnone\tnone\t\tprefab:'ui/kit/Check'\ntwo\tnone\tnone\t\t");
    // The template is there only as long as its step: it comes with "one" and has gone when "two"
    // begins.
    EXPECT_TRUE(engine::FindNode("Check"));
    TutorialManager::Instant->OnNext();
    match.bench.Run(0.3);
    EXPECT_EQ(Now(), "two");
    EXPECT_FALSE(engine::FindNode("Check"));
}

TEST_F(Steps, GoOnByThemselvesAndStopTheWorldMeanwhile) {
    Open(
        "one\tautonext\tshortText\t\t\nstop\tintro_stoptime\tnone\t\t\nstill\tnone\tshortText\t\t\ngo\tintro_"
        "starttime\tnone\t\t\nlast\tnone\tnone\t\t");
    EXPECT_EQ(Now(), "one");
    match.bench.Run(1.6);
    // "one" and "stop" have passed by themselves. "still" waits for a tap, which has to work
    // although the speed is 0.
    EXPECT_EQ(Now(), "still");
    EXPECT_EQ(engine::GetSpeed(), 0);
    Pupil(match.bench).Tap(1);
    match.bench.Run(1);
    // The tap leads through "go", which sets the speed back to 1 without waiting for the player.
    EXPECT_EQ(Now(), "last");
    EXPECT_EQ(engine::GetSpeed(), 1);
}

TEST_F(Steps, LetTheWorldGoOnWhenTheyAreSkipped) {
    Open("stop\tintro_stoptime\tnone\t\t\nstill\tnone\tshortText\t\t");
    match.bench.Run(1);
    ASSERT_EQ(engine::GetSpeed(), 0);
    // The table has no step that starts the world again, so skipping has to do it.
    TutorialManager::Instant->SkipTutorial();
    match.bench.Run(0.3);
    EXPECT_EQ(engine::GetSpeed(), 1);
}

TEST_F(Steps, HighlightSeveralThingsOfWhichThePlayerTakesOne) {
    std::string taken;
    const auto thing = [&](const char* name, float x) {
        engine::Node* node = engine::CreateNode(name);
        node->SetParent(engine::Root::Get()->GetNode(), false);
        node->SetLocalPosition({x, 0, 0});
        node->Add<engine::Widget>()->SetSize(100, 100);
        // The name is captured by value, because the parameter is gone by the time the callback
        // runs; taken is captured by reference, because the test reads it afterwards.
        return FocusTarget{"choice", node, [&taken, name] { taken = name; }};
    };
    FocusTarget::AddFocus(thing("left", -300));
    // Both things share the ID "choice": the first is registered as usual, the second is added
    // beside it.
    FocusTarget::AddMultipleFocus(thing("right", 300));
    // With isNextByDialog false, it is taking one of the things that moves the lesson on.
    Open("one\tnone\tnone\tchoice\tisMultiple:true\ntwo\tnone\tnone\t\t", false);
    match.bench.Tap("right");
    match.bench.Run(0.3);
    EXPECT_EQ(taken, "right");
    EXPECT_EQ(Now(), "two");
}

// In steps that allow other actions meanwhile, the player may open a page over them.
TEST_F(Steps, WaitUnderAnotherPage) {
    // Makes a bare page and enters it in the list of open pages with the present time, so that
    // "settings" counts as opened after "room".
    const auto open = [](const char* name) {
        engine::Node* node = engine::CreateNode(name);
        Page::Pages.push_back(node->Add<Page>());
        Page::Pages.back()->OpenTime = float(engine::GameTime());
        return node;
    };
    engine::Node* pocket = engine::CreateNode("pocket");
    // The target belongs to a page of its own, so the lesson starts with its target's page on top.
    pocket->SetParent(open("room"));
    FocusTarget::AddFocus({"pocket", pocket});
    Open("lesson_pocket\tnone\tshortText\tpocket\tignoremask:true");
    EXPECT_EQ(Now(), "lesson_pocket");
    engine::Node* settings = open("settings");
    match.bench.Run(0.5);
    // The lesson is only hidden: once "settings" is destroyed, the same step shows again.
    EXPECT_FALSE(TutorialManager::Instant->tutorialObj->GetNode()->IsActive());
    EXPECT_FALSE(Part("skip").IsActive());
    engine::Destroy(settings);
    match.bench.Run(0.5);
    EXPECT_TRUE(TutorialManager::Instant->tutorialObj->GetNode()->IsActive());
}

// Runs in a match without a lesson, since the zones can be switched directly.
TEST_F(Steps, HideWhatComesLater) {
    match.Open("mode_ffa", 4);
    match.FirstTurn();
    using Zone = TutorialDisplay::interfacezone;
    ConsoleManager& console = match.Console();
    const auto part = [&](std::string_view name) { return console.GetNode()->FindBelow(name); };
    const std::vector<std::pair<Zone, engine::Node*>> zones{{Zone::ability, console.abilityConsole->GetNode()},
                                                            {Zone::rampagebar, part("points")},
                                                            {Zone::communication, part("talk")},
                                                            {Zone::recycle, part("recycle")},
                                                            {Zone::timer, console.turnTimerDisplay->GetNode()},
                                                            {Zone::console, console.t_mainconsole.Get()},
                                                            {Zone::changeCamera, part("camera")},
                                                            {Zone::idleitems, part("dig")}};
    // Everything is hidden first and then shown, so each part is seen to change at least once.
    for (const bool isShown : {false, true})
        for (const auto& [zone, node] : zones) {
            // Despite the name, the second argument decides the direction: true shows the zone
            // again.
            TutorialDisplay::CloseInterfaceZone({zone}, isShown);
            // Asks for the node's own switch, so a part isn't counted as hidden merely because
            // something above it is.
            EXPECT_EQ(node->IsActiveSelf(), isShown) << core::NameOf(zone);
        }
}

}  // namespace
