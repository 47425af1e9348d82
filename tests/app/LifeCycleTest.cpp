// What happens to the whole game when the player looks away, comes back, begins anew or leaves.
#include "app/Player.h"
#include "foundation/sound/Sound.h"
#include "screens/flow/GameUtility.h"
#include "screens/frontend/WelcomeScreen.h"

namespace {

class LifeCycleTest : public testing::Test {
protected:
    // On the title, with the language chosen long ago.
    void Play(const std::function<void(Player&)>& play) const {
        home.Start([&](Player& player) {
            ASSERT_TRUE(player.Sees("start"));
            player.bench.Run(2);
            play(player);
            player.Quit();
        });
    }
    const Home home{"EN"};
};

TEST_F(LifeCycleTest, AfterHalfAMinuteAwayEverythingIsFetchedAnew) {
    Play([](Player& player) {
        const auto title = WelcomeScreen::Instant;
        const auto lookAway = [&](double seconds) {
            engine::TellFocus(false);
            player.bench.Run(seconds, 1);
            engine::TellFocus(true);
            player.bench.Run(0.1);
        };
        lookAway(29);
        EXPECT_TRUE(title);
        lookAway(31);
        EXPECT_FALSE(title);
        EXPECT_TRUE(player.Sees("start"));
    });
}

TEST_F(LifeCycleTest, EveryWayBackToTheTitleLeavesItAsItWas) {
    Play([](Player& player) {
        const auto count = [] { return engine::GetActiveNodes().size(); };
        const std::size_t before = count();
        for (const auto goBack : {GameUtility::SolfRefresh, GameUtility::HardRefresh, GameUtility::RestartGame, GameUtility::LogoutExit,
                                  +[] { GameUtility::ExitRoom(true); }, +[] { GameUtility::SceneLoading(false); }}) {
            const auto title = WelcomeScreen::Instant;
            goBack();
            EXPECT_TRUE(player.WaitFor([&] { return !title; }));
            EXPECT_FALSE(engine::FindNode("splash"));
            EXPECT_TRUE(player.Sees("start"));
            player.bench.Run(2);
            EXPECT_EQ(count(), before);
            EXPECT_TRUE(Sound::Bgm().IsPlaying());
        }
        EXPECT_THAT(player.complaints, testing::IsEmpty());
    });
}

}  // namespace
