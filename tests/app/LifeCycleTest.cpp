// What happens to the whole game when the player looks away, comes back, starts over or leaves.
#include "app/Player.h"
#include "foundation/sound/Sound.h"
#include "gamedata/heroes/CharacterData.h"
#include "match/ArenaManager.h"
#include "screens/flow/GameUtility.h"
#include "screens/frontend/SplashScreenDisplay.h"
#include "screens/frontend/WelcomeScreen.h"
#include "screens/heroes/CustomCharacterPage.h"
#include "screens/hud/console/ConsoleManager.h"
#include "screens/hud/end/LeaveMatch.h"
#include "ui/popups/PopupPage.h"

namespace {

// Puts the running client through absence, matches and returns to the title, and checks what
// survives. Play brings each test to a settled title screen, runs its body and quits afterwards,
// even if an assertion ended the body early. The tests hold references to pages from before an
// event, because a page that was replaced leaves its old reference empty while Instant already
// points to the new one.
class LifeCycleTest : public testing::Test {
protected:
    // At the title, with the language already chosen.
    void Play(const std::function<void(Player&)>& play) const {
        home.Start([&](Player& player) {
            ASSERT_TRUE(player.Sees("start"));
            // The same pause follows each return to the title below, so node counts are taken at
            // comparable moments.
            player.bench.Run(2);
            play(player);
            player.Quit();
        });
    }
    const Home home{"EN"};
};

TEST_F(LifeCycleTest, AfterHalfAMinuteAwayTheMenuIsFetchedAnewAndAMatchGoesOn) {
    Play([](Player& player) {
        // True if the given page was destroyed while the focus was away. The caller must pass a
        // reference taken beforehand; the short run after the focus returns lets the client react.
        const auto isGoneAfter = [&](double seconds, const auto& page) {
            engine::TellFocus(false);
            player.bench.Run(seconds, 1);
            engine::TellFocus(true);
            player.bench.Run(0.1);
            return !page;
        };
        ASSERT_TRUE(EnterMenu(player));
        const engine::Ref<MainMenuPage> menu = MainMenuPage::Instant;
        // 29 and 31 seconds lie on either side of the half minute: the menu outlives the first,
        // but not the second.
        EXPECT_FALSE(isGoneAfter(29, menu));
        const auto* hero = Character::CharacterData::GetDefaultCharacter();
        MainMenuPage::LeaveMenu([hero] { return CustomCharacterPage::OpenPage({.characterData = hero}); });
        player.bench.Run(1);
        player.bench.Tap("try");
        ASSERT_TRUE(player.WaitFor([] { return ArenaManager::isReady && ConsoleManager::Instant; }));
        // The same 31 seconds that cost the menu its page must leave a running match alone.
        EXPECT_FALSE(isGoneAfter(31, engine::Ref<ConsoleManager>(ConsoleManager::Instant)));
        LeaveMatch::Ask();
        player.bench.Run(0.5);
        PopupPage::Instant->OnConfirmBtn();
        ASSERT_TRUE(EnterMenu(player));
        EXPECT_TRUE(isGoneAfter(31, engine::Ref<MainMenuPage>(MainMenuPage::Instant)));
        // A new menu appears without a tap on "start", which it could not do from the title.
        EXPECT_TRUE(player.WaitFor([] { return bool(MainMenuPage::Instant); })) << "the player is still signed in";
    });
}

TEST_F(LifeCycleTest, EveryWayBackToTheTitleLeavesItAsItWas) {
    Play([](Player& player) {
        // The number of active nodes stands for the whole scene: anything left over or lost on the
        // way back changes it.
        const auto count = [] { return engine::GetActiveNodes().size(); };
        const std::size_t before = count();
        SplashScreenDisplay::reportShowTime = [](float) { ADD_FAILURE() << "the first picture is shown once"; };
        // The plus signs turn the lambdas into plain function pointers, so that all six entries
        // have one type and the list can be deduced.
        for (const auto goBack : {GameUtility::SolfRefresh, GameUtility::HardRefresh, GameUtility::RestartGame, GameUtility::LogoutExit,
                                  +[] { GameUtility::ExitRoom(true); }, +[] { GameUtility::SceneLoading(false); }}) {
            const auto title = WelcomeScreen::Instant;
            // Lowers the music first, so that the volume check at the end of the round proves that
            // the way back restored it.
            Sound::OnDimBgmVolume();  // a box opens, or a match is won
            goBack();
            EXPECT_TRUE(player.WaitFor([&] { return !title; }));
            EXPECT_FALSE(engine::FindNode("splash"));
            EXPECT_TRUE(player.Sees("start"));
            player.bench.Run(2);
            EXPECT_EQ(count(), before);
            EXPECT_TRUE(Sound::Bgm().IsPlaying());
            EXPECT_FLOAT_EQ(Sound::MusicVolume(), Sound::volume_Bgm());
        }
        EXPECT_THAT(player.complaints, testing::IsEmpty());
    });
}

}  // namespace
