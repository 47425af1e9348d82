// What the menu explains about each new button, from level to level. The player taps what shines, and comes back.
#include <chrono>

#include "Player.h"
#include "gamedata/SignedInPlayer.h"
#include "match/ArenaManager.h"
#include "player/UserData.h"
#include "player/record/UserProperty.h"
#include "screens/hud/end/LeaveMatch.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "tutorial/Pupil.h"
#include "ui/popups/PopupPage.h"

namespace {

using Clock = std::chrono::steady_clock;

// Raises a new player from level 1 to 7 and records which lessons the menu begins at each level.
// WhatItSays acts as an obedient player: it taps whatever shines, notes the name of the lesson and
// closes the page once the lesson is over. The test first gets the intro and a match out of the
// way, since the lessons by level are looked for only after the return to the menu.
std::vector<std::string> WhatItSays(Player& player) {
    std::vector<std::string> said;
    double quiet = 0;
    // Ends after about 3 seconds in which nothing shone, that is 30 steps of 0.1; each tap starts
    // the count again. The 2000 steps are a limit for lessons that never stop.
    for (int steps = 0; quiet < 3 && steps < 2000; ++steps) {
        player.bench.Run(0.1);
        quiet += 0.1;
        if (!TutorialManager::Instant || !Pupil::Shining()) continue;
        // Noted before the tap, which may end the lesson and leave no sequence to ask.
        said.emplace_back(TutorialManager::Instant->ThisSequence());
        Pupil(player.bench).Tap(1);
        player.bench.Run(1);
        // Keeps the client going for 200 milliseconds of real time, whatever pace the bench's own
        // time has.
        for (const auto end = Clock::now() + std::chrono::milliseconds(200); Clock::now() < end;)
            player.bench.Run(0.001);
        if (said.back() == "lesson_team") {
            EXPECT_TRUE(player.WaitFor([] { return WaitingRoom::Instant && WaitingRoom::Instant->IsReady(); }));
        }
        // Only after the last step: closing earlier would take away the page that the lesson still
        // points at.
        if (!TutorialManager::Instant) MainMenuPage::Instant->CloseAll();  // the player has seen the page
        quiet = 0;
    }
    return said;
}

TEST(NewButtons, AreExplainedWhenTheirLevelComes) {
    const Home home("EN");
    home.Start([](Player& player) {
        ASSERT_TRUE(EnterMenu(player));
        GameSetting::setting().isIgnoreTutorial = false;
        TutorialManager::EndLesson(TutorialLesson::intro);
        MainMenuPage::Instant->StayOnMainMenu();
        ASSERT_TRUE(player.WaitFor([] { return Pupil::Shining(); }));
        Pupil(player.bench).Tap(1);  // PLAY
        ASSERT_TRUE(player.WaitFor([] { return ArenaManager::isReady; }));
        player.bench.Run(1);
        LeaveMatch::Ask();
        player.bench.Run(0.5);
        PopupPage::Instant->OnConfirmBtn();
        ASSERT_TRUE(Enter(player, MainMenuPage::IsReady));
        // One row for each level from 1, compared with names and order: level 2 reads expected[1]
        // and must give the mission lesson before the casual one.
        const std::vector<std::vector<std::string>> expected{
            {},
            {"lesson_mission", "lesson_casual"},
            {"lesson_champions", "lesson_ticket", "lesson_newhero", "lesson_inventory"},
            {"lesson_market", "lesson_chest", "lesson_keys"},
            {"lesson_practice"},
            {},  // that of the pocket comes in the next waiting room
            {"lesson_team", "lesson_pocket"}};
        // Experience grows by tens until the level is reached, then the menu is told that the
        // player came back from a waiting room, and what it begins is collected.
        for (std::int32_t level = 1; level <= 7; ++level) {
            while (SignedInPlayer::Get().Level() < level) Owner::User->m_userproperty->GameData.Progression.Exp += 10;
            MainMenuPage::Instant->OnBackfromWaittingRoom();
            EXPECT_EQ(WhatItSays(player), expected[std::size_t(level - 1)]) << "level " << level;
        }
    });
}

}  // namespace
