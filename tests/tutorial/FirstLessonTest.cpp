// The first match, played by somebody who taps only what shines. SEED=7 plays another one.
#include <gmock/gmock.h>

#include "engine/Time.h"
#include "foundation/settings/GameSetting.h"
#include "Pupil.h"
#include "hud/HudBench.h"
#include "match/player/CharacterObj.h"
#include "match/view/MatchDoors.h"
#include "player/SamplePlayer.h"
#include "player/tools/AllTools.h"
#include "player/views/Record.h"
#include "screens/flow/FlowParts.h"
#include "tutorial/StartTutorial.h"
#include "tutorial/TutorialTools.h"
#include "ui/overlays/LoadingPage.h"

namespace {

// Plays the tutorial match on a bench by tapping whatever shines, and checks that it can be
// finished at different speeds and in different languages. Follow goes on until the
// TutorialManager is gone, while Until stops at a named step so that a test can look at it. Both
// rely on Pupil to find and tap the shining thing. The fixture forgets finished lessons and cleans
// the settings, so each test starts from the first step.
class FirstLesson : public testing::Test {
protected:
    // The members match and player are declared further down, but exist before this body runs.
    FirstLesson() {
        StartTutorial();
        engine::CreateNode("manager")->Add<Manager>();
        GameSetting::setting().Clean();
        Owner::Tools()->Record->ClearAllTutorial();
        MatchDoors::Get().onArenaReady = [] { LoadingPage::Outer().OnOpenScreen(false, {}); };
        // Without SEED the random numbers are left as they are. Text that isn't a number counts as
        // seed 0.
        if (const char* seed = std::getenv("SEED")) engine::SeedRandom(std::uint64_t(std::atoi(seed)));
    }
    // Also runs after a failed ASSERT, so a setting changed by one test doesn't reach the next.
    ~FirstLesson() override { GameSetting::setting().Clean(); }

    // True if the free part was reached.
    bool Follow(int times, double waits) {
        EXPECT_TRUE(FlowParts::Get().screens.isHaveTutorial());
        // The limit is in seconds of game time. With a wait of 61 seconds before the taps, it
        // leaves room for about 65 rounds.
        for (const double end = engine::GameTime() + 4000; TutorialManager::Instant && engine::GameTime() < end;) {
            match.bench.Run(0.1, 0.05);
            if (Pupil::Shining()) {
                match.bench.Run(waits, 0.05);
                // Pupil stops as soon as something else shines, so a double tap can't land on the
                // next step's target.
                Pupil(match.bench).Tap(times);
            }
        }
        return !TutorialManager::Instant;
    }

    bool Until(std::string_view step) {
        EXPECT_TRUE(FlowParts::Get().screens.isHaveTutorial());
        return match.bench.RunUntil(
            [&] {
                // The step is compared before tapping, so the wanted one is found open and
                // untouched.
                const bool isThere = TutorialManager::Instant && TutorialManager::Instant->ThisSequence() == step;
                if (!isThere && Pupil::Shining()) Pupil(match.bench).Tap(1);
                return isThere;
            },
            600, 0.05);
    }

    // Declared before the player, and therefore built before it and destroyed after it.
    HudBench match;
    SamplePlayer player;
};

struct Way {
    const char* name;
    int taps;
    double waits;  // seconds before each tap
    const char* language;
};
// GoogleTest finds this function by the type of its argument and uses it to print the parameter by
// name instead of as raw bytes.
void PrintTo(const Way& w, std::ostream* out) { *out << w.name; }
class FirstLessons : public FirstLesson, public testing::WithParamInterface<Way> {};

TEST_P(FirstLessons, LeadToAVictory) {
    // The language is chosen before the tables are loaded.
    LanguageTools::ChangeLanguage(*LanguageTools::GetLanguage(GetParam().language), false);
    GameDataTableManager::InitGameDataTable();
    const bool isThrough = Follow(GetParam().taps, GetParam().waits);
    ASSERT_TRUE(isThrough) << match.bench.TakeLog();
    EXPECT_TRUE(TutorialManager::isPassLesson(TutorialLesson::intro));
    const BlockObj& flag = *BlockObj::GetBlock(PlayingRoom::BlockFlagID.Int());
    // The lesson leaves the player beside the flag, but its block may take a moment to become
    // selectable.
    ASSERT_TRUE(match.bench.RunUntil([&] { return flag.BlockStatusData.isCanSelect; }, 5)) << "it is one step away";
    match.bench.Run(1, 0.05);
    match.bench.Tap(std::string_view(HudBench::NodeOf(flag)));
    match.bench.Run(0.5);
    match.bench.Tap("Confirm3D/yes");
    EXPECT_TRUE(match.bench.RunUntil([&] { return match.Turn().IsGameOver(); }, 20, 0.05));
    EXPECT_TRUE(PlayingData::player->stateData->HasFlagsToWin());
}

// The name of each way ends the name of its test, so it may hold only letters and digits. The
// waits go from none to just over a minute.
INSTANTIATE_TEST_SUITE_P(All, FirstLessons,
                         testing::Values(Way{"AtOnce", 1, 0, "EN"}, Way{"TwiceEachTime", 2, 0, "TH"}, Way{"AfterAWhile", 1, 5, "KR"},
                                         Way{"AfterAMinute", 2, 61, "CN"}),
                         [](const auto& i) { return std::string(i.param.name); });

// In the first free turn, a player who hesitates is shown where to go.
TEST_F(FirstLesson, IsFollowedByAHint) {
    ASSERT_TRUE(Follow(1, 0));
    const GuidelineManager& hint = *match.Console().guideline;
    // One second more than the hesitation the guideline allows.
    match.bench.Run(hint.hesitation + 1);
    EXPECT_TRUE(hint.pointer->GetNode()->IsActive());
}

// With the questions beside a block switched off, the lesson doesn't ask either.
TEST_F(FirstLesson, WorksWithTheQuestionsSwitchedOff) {
    SettingTools::GameController::IsIgnoreConfirmTarget(true);
    // Only an EXPECT, so that a failure still reaches the line that switches the questions on
    // again.
    EXPECT_TRUE(Follow(1, 0)) << match.bench.TakeLog();
    SettingTools::GameController::IsIgnoreConfirmTarget(false);
}

// A tap on another block in reach is refused; after the right one comes the step to confirm it.
TEST_F(FirstLesson, AsksForTheBlockThatShines) {
    ASSERT_TRUE(Until("lesson_walk"));
    const BlockObj& meant = *BlockObj::GetBlock(16);
    for (const BlockObj* other : BlockAreaSystem::All())
        if (other != &meant && other->BlockStatusData.isCanSelect) match.bench.Tap(std::string_view(HudBench::NodeOf(*other)));
    match.bench.Run(0.5);
    EXPECT_EQ(TutorialManager::Instant->ThisSequence(), "lesson_walk");
    // This also proves that the loop tapped something: with no other block in reach there would be
    // no such message.
    EXPECT_THAT(match.bench.TakeLog(), testing::HasSubstr("Click on wrong block!"));
    match.bench.Tap(std::string_view(HudBench::NodeOf(meant)));
    match.bench.Run(0.5);
    EXPECT_EQ(TutorialManager::Instant->ThisSequence(), "lesson_yes");
}

// The clock runs only while the lesson explains it.
TEST_F(FirstLesson, ShowsHowTheClockRuns) {
    ASSERT_TRUE(Until("lesson_clock"));
    const auto left = [&] { return PlayingData::player->display()->TimeLeft(); };
    const float before = left();
    match.bench.Run(3);
    // Three seconds have passed; asking for more than two leaves one second of leeway.
    EXPECT_LT(left(), before - 2);
    Pupil(match.bench).Tap(1);
    match.bench.Run(0.5);
    const float then = left();
    match.bench.Run(3);
    // Compared exactly, since the clock must stand still and not merely run slower.
    EXPECT_EQ(left(), then);
}

TEST_F(FirstLesson, HasShortTextsInEveryLanguage) {
    for (const char* language : {"EN", "TH", "KR", "CN"}) {
        LanguageTools::ChangeLanguage(*LanguageTools::GetLanguage(language), false);
        GameDataTableManager::InitGameDataTable();
        for (const TutorialData* step : TutorialData::TutorialDatas.All()) {
            if (step->DialogStyle != DialogStyle::shortText) continue;
            const std::string text = step->Description();
            // A description equal to the ID means that the language has no text for this step.
            EXPECT_NE(text, step->ID) << language;
            // At most 11 spaces, which is 12 words where words are separated by spaces.
            EXPECT_LT(std::ranges::count(text, ' '), 12) << text;
        }
    }
}

}  // namespace
