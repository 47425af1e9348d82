// The game is killed again and again, at any moment of loading, changing, saving and uploading. At the next start there is a
// whole record, and none older than the last save that was reported.
//
//     KILLS=1000 build/test/tests/test_player --gtest_filter=*Kill*
#include <random>

#include "player/Machine.h"
#include "player/record/UserProperty.h"

namespace {

// Runs until it is killed, and reports what it does: t the microseconds until the record was loaded, f found, b begins to save,
// s saved. It is killed some time after it has reported so many things.
class Mortal {
public:
    Mortal(const Machine& at, unsigned things, std::chrono::microseconds time) {
        int pipe[2];
        if (::pipe(pipe) != 0) throw std::runtime_error("no pipe");
        std::fflush(nullptr);
        const pid_t process = ::fork();
        if (process == 0) {
            ::prctl(PR_SET_PDEATHSIG, SIGKILL);
            ::close(pipe[0]);
            Live(at, [&](char what, int number) {
                const int word[2] = {what, number};
                (void)!::write(pipe[1], word, sizeof word);
            });
            ::_exit(1);
        }
        ::close(pipe[1]);
        const auto hear = [&] {
            int word[2];
            const bool isHeard = ::read(pipe[0], word, sizeof word) == sizeof word;
            if (isHeard) said.emplace_back(char(word[0]), word[1]);
            return isHeard;
        };
        while (said.size() < things && hear()) {}
        std::this_thread::sleep_for(time);
        ::kill(process, SIGKILL);
        ::waitpid(process, nullptr, 0);
        while (hear()) {}
        ::close(pipe[0]);
    }
    std::vector<std::pair<char, int>> said;

private:
    // All parts of the record hold the same number.
    static int NumberOf(const User::Model::GameData& data) {
        const int number = data.Currency.Coin;
        const bool isWhole = data.Progression.Exp == number && int(data.Inventory.Costumes.size()) == number % 50 &&
                             data.Record.Contacts.size() == std::size_t(number > 0);
        return isWhole ? number : -1;
    }
    template <class Tell> static void Live(const Machine& at, Tell&& tell) {
        const auto begin = std::chrono::steady_clock::now();
        engine::SetLogEnabled(false);
        Seat seat(at.server.address, at.folder, at.device);
        if (!seat.Enter("pc")) return tell('x', 0);
        User::Model::GameData& data = Owner::User->m_userproperty->GameData;
        int number = NumberOf(data);
        tell('t', int(std::chrono::duration_cast<std::chrono::microseconds>(std::chrono::steady_clock::now() - begin).count()));
        tell('f', number);
        std::minstd_rand random{std::random_device{}()};
        while (number >= 0) {
            ++number;
            data.Currency.Coin = data.Progression.Exp = number;
            data.Inventory.Costumes.clear();
            for (int i = 0; i < number % 50; ++i) data.Inventory.Costumes.Add({.CostumeID = std::string(random() % 2000, 'x')});
            data.Record.Contacts["RealName"] = std::to_string(number);
            Owner::Tools()->changes.Note();
            tell('b', number);
            if (seat.Save(random() % 3 == 0)) tell('s', number);
            for (unsigned frames = random() % 3; frames; --frames) seat.Frame();
        }
    }
};

// Side by side, each with a player of its own.
class KillTest : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(AtRandom, KillTest, testing::Range(1, 5));

TEST_P(KillTest, TheNextStartShowsAWholeRecordNotOlderThanTheLastReportedSave) {
    const char* wanted = std::getenv("KILLS");
    const int kills = (wanted ? std::atoi(wanted) : 100) / 4;
    const Server server;
    const Machine pc(server);
    std::mt19937 random{std::random_device{}()};
    int begun = 0, saved = 0, found = 0, saves = 0;
    int toLoad = 0, lasting = 0;  // microseconds until the record is loaded, as measured in the latest run
    for (int kill = 0; kill < kills; ++kill) {
        // Every other run is killed while it starts, or soon after; the others once they have saved something, too.
        const bool isLasting = kill % 2 == 0;
        lasting += isLasting;
        const Mortal life(pc, isLasting ? 4 + random() % 8 : 0, std::chrono::microseconds(random() % (isLasting ? 20'000 : 2 * toLoad)));
        for (const auto& [what, number] : life.said) {
            ASSERT_NE(what, 'x') << "the record could not be loaded";
            if (what == 't') toLoad = number;
            if (what == 'f') {
                ++found;
                ASSERT_GE(number, saved) << "kill " << kill;
                ASSERT_LE(number, begun) << "kill " << kill;
            }
            if (what == 'b') begun = number;
            if (what == 's') {
                saved = number;
                ++saves;
            }
        }
    }
    std::printf("%d kills: the record was loaded %d times and saved %d times\n", kills, found, saves);
    EXPECT_GE(found, lasting);
    EXPECT_GT(saves, 0);
}

}  // namespace
