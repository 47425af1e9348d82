// Two games at once on one machine share the player's folder and the servers in it.
#include <thread>

#include "app/Player.h"
#include "foundation/settings/PlayerConfigs.h"
#include "screens/flow/GameUtility.h"
#include "screens/frontend/WelcomeScreen.h"

namespace {

using key = PlayerConfigs::key;

// One game gives it, and the other waits for it.
class Signal {
public:
    // A signal is a file in the shared folder. It is never taken back, so it can't be missed by a
    // game that looks late.
    Signal(const Home& home, const char* name) : file(home.folder / name) {}
    void Give() const { core::WriteFile(file, ""); }
    bool IsGiven() const { return std::filesystem::exists(file); }

private:
    const std::filesystem::path file;
};

TEST(TwoGamesTest, BothKeepWhatTheySaveAndTheSecondGoesOnWhenTheFirstHasEnded) {
    const Home home("EN");
    const Signal firstIsThere(home, "1"), secondIsThere(home, "2"), firstIsGone(home, "3");
    {
        const Life first([&] {
            {
                Player player(home.folder);
                EXPECT_TRUE(player.Sees("start"));
                firstIsThere.Give();
                // The first game saves only after the second has started, so the second began
                // without this value.
                EXPECT_TRUE(player.WaitFor([&] { return secondIsThere.IsGiven(); }));
                PlayerConfigs::SetValue(key::volume_bgm, 0.7f);
                player.Quit();
            }
            // Given outside the inner braces, when the first player has been destroyed and not
            // merely asked to quit.
            firstIsGone.Give();
        });
        const Life second([&] {
            while (!firstIsThere.IsGiven()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Player player(home.folder);
            EXPECT_TRUE(player.Sees("start"));
            secondIsThere.Give();
            EXPECT_TRUE(player.WaitFor([&] { return firstIsGone.IsGiven(); }));
            // If the second game wrote back all settings as it had read them at its start, the
            // first game's 0.7 would be lost here.
            PlayerConfigs::SetValue(key::volume_sfx, 0.2f);

            // The old title is kept to make sure that "start" belongs to a new one, loaded after
            // the first game has gone.
            const auto title = WelcomeScreen::Instant;
            GameUtility::SceneLoading(false);
            EXPECT_TRUE(player.WaitFor([&] { return !title && engine::FindNode("start"); }));
            player.Quit();
        });
    }
    // A third start reads what is really stored, not what either game had in memory.
    home.Start([](Player&) {
        EXPECT_FLOAT_EQ(PlayerConfigs::GetFloat(key::volume_bgm), 0.7f);
        EXPECT_FLOAT_EQ(PlayerConfigs::GetFloat(key::volume_sfx), 0.2f);
    });
}

}  // namespace
