// From page to page as players do: the opened page is on top, nothing shines through, and "back" leads back.
#include <thread>

#include "Player.h"
#include "walk/Round.h"

namespace {

TEST(Walks, LeadFromPageToPageAndBack) {
    const Home home("EN");
    home.Start([](Player& player) {
        ASSERT_TRUE(EnterMenu(player));
        Walk walk([&](double seconds) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));  // for the servers
            player.bench.Run(seconds, 0.05);
        });
        WalkRound(walk);
        for (const std::string& fault : walk.faults) ADD_FAILURE() << fault;
    });
}

}  // namespace
