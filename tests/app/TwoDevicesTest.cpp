// One account on two devices, each with the whole game, and the server between them.
#include <thread>

#include "HostLife.h"
#include "app/Player.h"
#include "engine/Device.h"
#include "player/UserData.h"
#include "player/record/UserProperty.h"
#include "screens/flow/GameUtility.h"
#include "ui/popups/SystemAlertPopup.h"

namespace {

// The parameter: whether the first device is told of the other one. A device that slept is not.
class TwoDevicesTest : public testing::TestWithParam<bool> {
protected:
    // With false the shared id is set before the game starts. With true the game starts under the
    // id the device already has and takes the shared one only at the title, before it enters the
    // menu. If the menu isn't reached, neither play nor Quit runs.
    void Play(const char* device, const std::function<void(Player&)>& play) const {
        const auto folder = home.folder / device;
        core::WriteFile(folder / "values.json", R"({"buildType":"Master","language":"EN"})");
        const auto beThePC = [] { engine::GetDevice().id = [] { return std::string("0123456789abcdef0123456789abcdef"); }; };
        if (!GetParam()) beThePC();
        Player player(folder, host.address);
        EXPECT_TRUE(player.Sees("start"));
        beThePC();
        ASSERT_TRUE(EnterMenu(player));
        play(player);
        player.Quit();
    }
    static std::int32_t& Coins() { return Owner::User->m_userproperty->GameData.Currency.Coin; }
    // Coins() is a reference into the live record, so the sum is written directly and the change
    // has to be noted separately.
    static void Win(std::int32_t coins) {
        Coins() += coins;
        Owner::Tools()->changes.Note();
    }
    // The file is empty; that it exists is the whole message.
    void Say(const char* what) const { core::WriteFile(home.folder / what, ""); }
    bool Hears(Player& player, const char* what) const {
        return player.WaitWithOthers([&] { return std::filesystem::exists(home.folder / what); });
    }

    // Must stay above host, which puts its servers into this folder and is destroyed first.
    const Home home;
    const HostLife host{home.folder / "servers", {.content = PROJECT_FOLDER "/build/content"}};
};
INSTANTIATE_TEST_SUITE_P(ThePC, TwoDevicesTest, testing::Bool(),
                         [](const auto& info) { return info.param ? "HearsOfThePhone" : "HearsNothing"; });

TEST_P(TwoDevicesTest, WinningsOnThePhoneSurviveClosingTheGameOnThePC) {
    {
        const Life pc([&] {
            Play("pc", [&](Player& player) {
                Say("pc is in");
                EXPECT_TRUE(Hears(player, "phone is out"));
                if (GetParam()) {
                    // The first popup must be there before the loop, which waits for its
                    // replacement.
                    EXPECT_TRUE(player.WaitFor([] { return SystemAlertPopup::Instant.Get(); }));
                    // A match on the PC has ended, and the player looks at the PC again after a while.
                    for (const auto begin : {+[] { GameUtility::ExitRoom(true); }, GameUtility::SolfRefresh}) {
                        // Holding the old popup tells a new one from one that merely stayed open.
                        // The plus sign above turns the lambda into a function pointer, so that
                        // both entries of the list have one type.
                        const engine::Ref<SystemAlertPopup> first = SystemAlertPopup::Instant;
                        begin();
                        EXPECT_TRUE(player.WaitFor([&] { return !first && SystemAlertPopup::Instant; }))
                            << "the player isn't told any more";
                    }
                }
                Win(5);  // and the window closes
            });
        });
        // No game runs here yet, so plain sleeping is enough. The phone starts only when the PC
        // has loaded its record, and reports after its own game has quit.
        const Life phone([&] {
            while (!std::filesystem::exists(home.folder / "pc is in")) std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Play("phone", [&](Player&) { Win(1000); });
            Say("phone is out");
        });
    }
    // If the PC's older record replaced the phone's, a player who began with 0 coins would have 5
    // instead of at least 1000. Whether the 5 survive as well isn't checked.
    for (const char* device : {"pc", "phone"}) {
        const Life again([&] { Play(device, [&](Player&) { EXPECT_GE(Coins(), 1000) << device; }); });
    }
}

}  // namespace
