// Friends in a room, each with their own game: they join, leave, kick, start the match and lose their connections at any moment. In the end
// each is in the one match that was started, or back at the title or in the menu.
//
//     ROOMS=50 build/test/tests/test_app --gtest_filter=*WaitingRoom*      FIRST=21 begins there
#include <thread>

#include "app/OwnRoom.h"
#include "app/Player.h"
#include "HostLife.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "match/ArenaManager.h"
#include "match/player/PlayingData.h"
#include "match/relay/RoomConnect.h"
#include "screens/lobby/room/RoomCall.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/SystemAlertPopup.h"

namespace {

constexpr int friends = 4;

// Text that isn't a number counts as 0, so ROOMS=x plays no room at all.
int Number(const char* name, int usual) { return std::getenv(name) ? std::atoi(std::getenv(name)) : usual; }

// The island, and the player in each seat.
std::string NoteMatch() {
    // Two friends are in the same match exactly when their notes are equal, for example "Name: a/0
    // b/1 nobody". Seats keep their order, and an empty one is noted too.
    std::string note = PlayingRoom::RoomMap::Name() + ':';
    for (const auto& player : PlayingData::players)
        note += ' ' + (player ? player->m_playerID + '/' + std::to_string(player->userTeam()) : "nobody");
    return note;
}

class Friend {
public:
    // The wanted room is set before the game starts. Seeds are 16 apart for each room: room 1
    // gives its friends 16 to 19, room 2 gives 32 to 35, so no two friends share one while there
    // are at most 16.
    Friend(const std::filesystem::path& f, const std::string& s, int n, int seed) : folder(f), server(s), number(n) {
        const auto own = folder / std::to_string(number);
        core::WriteFile(own / "values.json", R"({"buildType":"Master","language":"EN"})");
        OwnRoom::wanted = "PANDA";
        player.emplace(own, server);
        GameSetting::setting().isIgnoreTutorial = true;  // kicked players come to the menu
        engine::SeedRandom(std::uint64_t(seed * 16 + number));
    }

    // Runs the game frame by frame until all friends have noted their end. One who is done keeps
    // going, because the others may still need this game in the room.
    void Play() {
        // One friend in three loses the line, after up to 15 seconds. For the rest 1e9 lies far
        // beyond the limit of 60 seconds.
        double next = 3, untilItBreaks = engine::RandomWhole(0, 3) ? 1e9 : engine::RandomReal(0, 15);  // seconds of being connected
        for (const auto begin = std::chrono::steady_clock::now(); !IsEverybodyDone(); player->bench.Frame()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));  // otherwise one runs into time limits while another still loads
            const double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
            if (seconds > 60) {
                ADD_FAILURE() << "player " << number << (IsDone() ? " waits for others, " : " is stuck, ") << State();
                return;
            }
            // The time runs down only while connected, as the subtraction is skipped otherwise.
            // Afterwards it is 1e9 again, so the line breaks at most once.
            if (RoomConnect::isConnected() && (untilItBreaks -= engine::GameStep()) < 0) {
                untilItBreaks = 1e9;
                engine::LogInfo("the line breaks: " + State());
                Player::LoseLines(server);
            }
            SystemAlertPopup* alert = SystemAlertPopup::Instant.Get();
            // Alerts are confirmed as a player would do it, except while the popup shows that it
            // is reconnecting.
            if (alert && !alert->t_reconnect->IsActive()) alert->OnClickButton1();
            // Only the first end is noted, and others may stop as soon as the last note is
            // written.
            if (!isNoted && IsDone()) {
                core::WriteFile(folder / ("end" + std::to_string(number)), End());
                isNoted = true;
            }
            if (WaitingRoom::Instant && WaitingRoom::Instant->IsReady() && engine::GameTime() > next) {
                next = engine::GameTime() + engine::RandomReal(0.1f, 2.5f);
                ActOnce(*WaitingRoom::Instant);
            }
        }
    }

private:
    static std::string State() {
        return std::string("curtain ") + (LoadingPage::IsCovering() ? "yes" : "no") + ", room " + (WaitingRoom::Instant ? "yes" : "no") +
               ", match " + (ArenaManager::isReady ? "ready" : ArenaManager::Instant ? "loading" : "no");
    }
    static void ActOnce(WaitingRoom& room) {
        const auto& seats = room.lobbySeat->lobbySeatObjs;
        // An empty seat may be drawn as well.
        const LobbySeatObj& any = *seats[std::size_t(engine::RandomWhole(0, std::int32_t(seats.size())))];
        // The upper bound is left out, as for the seats above. So 4 of 40 draws disturb the room
        // in some way, and the other 36 press the start button, which lets most rooms get to a
        // match.
        switch (engine::RandomWhole(0, 40)) {
            case 0: return room.OnExit(engine::RandomWhole(0, 2));
            case 1: return RoomCall::Kick(any.m_playingID);  // has no effect unless sent by the host
            case 2: return RoomCall::CancelMatching();
            case 3: return room.bots.AddBot(1);
            default: return room.OnLetGo();
        }
    }
    static bool IsDone() {
        // Title and menu count only without the curtain, since behind it the game may still be on
        // its way into a match.
        return ArenaManager::isReady || ((WelcomeScreen::Instant || MainMenuPage::IsReady()) && !LoadingPage::IsCovering());
    }
    // Asked only when IsDone holds, so without a ready match the player is at the title or in the
    // menu.
    static std::string End() { return ArenaManager::isReady ? NoteMatch() : "home"; }
    bool IsEverybodyDone() const {
        for (int i = 0; i < friends; ++i)
            if (!std::filesystem::exists(folder / ("end" + std::to_string(i)))) return false;
        return true;
    }

    const std::filesystem::path folder;
    const std::string server;
    const int number;
    std::optional<Player> player;
    bool isNoted = false;
};

TEST(WaitingRoomTest, AllFriendsEndInTheSameMatchOrWhereTheyCameFrom) {
    // FIRST=21 with ROOMS=50 plays the seeds 21 to 70, and stops at the first failure so that its
    // seed is the last one.
    for (int seed = Number("FIRST", 1), end = seed + Number("ROOMS", 2); seed < end && !HasFailure(); ++seed) {
        // A new home for each room, or the end files of the previous one would finish it at once.
        const Home home;
        const HostLife host(home.folder / "servers", {.content = PROJECT_FOLDER "/build/content"});
        {
            std::vector<std::unique_ptr<Life>> all;
            for (int i = 0; i < friends; ++i)
                all.push_back(std::make_unique<Life>([&] { Friend(home.folder, host.address, i, seed).Play(); }));
        }
        std::set<std::string> matches;
        // Equal notes fall together in the set and "home" is left out. One match that three
        // friends reached gives size 1, and a room that nobody started gives 0.
        for (int i = 0; i < friends; ++i)
            if (const auto how = core::ReadFile(home.folder / ("end" + std::to_string(i))); how && *how != "home") matches.insert(*how);
        EXPECT_LE(matches.size(), 1u) << "seed " << seed << ": " << testing::PrintToString(matches);
        if (std::getenv("NOTES")) std::printf("%d: %s\n", seed, testing::PrintToString(matches).c_str());
    }
}

}  // namespace
