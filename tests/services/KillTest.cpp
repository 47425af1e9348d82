// The server is killed a thousand times in the middle of its work. Everything that it confirmed is stored, and nothing is half done.
#include <signal.h>
#include <sys/wait.h>

#include <random>
#include <thread>

#include "services/Operators.h"
#include "services/TestHost.h"
#include "services/objects/ObjectServer.h"

namespace services {
namespace {

// A server in its own process that is killed after a while, or by Die().
class Mortal {
public:
    static constexpr std::chrono::minutes untilTold{1};  // at most
    // Returns in the parent once the port has arrived, so the server has started by then. The
    // child never returns: it serves, sleeps and kills itself inside the constructor, so that it
    // runs no test code and no destructor that could tidy up.
    Mortal(const std::filesystem::path& folder, std::chrono::microseconds life) {
        int pipe[2];
        if (::pipe(pipe) != 0) throw std::runtime_error("no pipe");
        process = ::fork();
        if (process == 0) {
            // The host is made after the fork, in the child, because a fork takes along only the
            // thread that calls it.
            Settings settings = TestHost::Generous();
            settings.objectServer = true;
            Host host(folder, settings, objects::Start);
            const std::uint16_t own = host.Port();
            (void)!::write(pipe[1], &own, sizeof own);
            // The life counts from the end of the start, not from the fork.
            std::this_thread::sleep_for(life);
            ::kill(::getpid(), SIGKILL);
        }
        (void)!::read(pipe[0], &port, sizeof port);
        ::close(pipe[0]);
        ::close(pipe[1]);
    }
    // Waits until the process is really gone, so that the next server doesn't meet this one on the
    // same folder.
    ~Mortal() { ::waitpid(process, nullptr, 0); }
    // Only sends the signal. The loops notice the death by a request without an answer, and the
    // destructor collects the process.
    void Die() const { ::kill(process, SIGKILL); }
    std::uint16_t port = 0;

private:
    pid_t process;
};

constexpr int firstSaves = 5;  // on the first server: they show how busy this machine is

// Both objects carry the same number, so a pair that differs is half a save. The filler varies the
// size of the writes: save 1 has 977 letters, save 51 has 49827, and save 52 starts again at 804.
std::string Saved(int number) {
    const std::string n = std::to_string(number);
    return R"([{"collection":"saves","key":"uploadtoken","value":{"n":)" + n +
           R"(}},{"collection":"saves","key":"gamedata","value":{"n":)" + n + R"(,"x":")" +
           std::string(std::size_t(number) * 977 % 50'000, 'x') + "\"}}]";
}

// Four times 250 kills, side by side; fewer where half a minute is too short for them.
class Kill : public testing::TestWithParam<int> {};
// The range leaves out its end, so the parameters are 1 to 4. Each is the seed of its test, which
// has a folder of its own.
INSTANTIATE_TEST_SUITE_P(AtRandom, Kill, testing::Range(1, 5));

TEST_P(Kill, LosesNothingThatWasConfirmedAndLeavesNothingHalfDone) {
    const auto folder = NewFolder();
    std::mt19937 random{std::uint32_t(GetParam())};
    std::string token;
    // A save counts as sent before its request and as answered after its reply. If save 7 was
    // confirmed and save 8 got no answer, the next server may hold 7 or 8, but nothing else.
    int sent = 0, answered = 0, claims = 0;
    std::string claim;  // the claim that got no answer yet
    std::chrono::microseconds longestLife{12'000};  // longer on a busy machine: a few saves have to succeed

    int kills = 0;
    for (const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
         kills < 250 && std::chrono::steady_clock::now() < end; ++kills) {
        // The first server lives until Die(), so that the sign-in and the measured saves get done.
        // The others may die at any moment, even right after their start.
        const Mortal server(folder, kills == 0 ? Mortal::untilTold : std::chrono::microseconds(random() % longestLife.count()));
        // Takes the token by reference, so it uses the one that the next line fetches.
        const auto ask = [&](const std::string& name, const std::string& body, const std::string& request) {
            return Call(server.port, name, body, token, request);
        };
        // One token serves for all servers, so the session has to survive the kills too.
        if (token.empty()) token = Call(server.port, "signIn", R"({"kind":"guest","id":"0123456789abcdef"})")["token"].Text();

        const core::Json saves = ask("list", R"({"collection":"saves"})", {})["objects"];
        // There may be more than two, because the mailbox is in the same collection. Without an
        // answer there are none, and nothing can be compared.
        if (saves.Size() >= 2) {
            std::map<std::string, std::int64_t> numbers;
            for (const core::Json& o : saves.items) numbers[o["key"].Text()] = o["value"]["n"].Whole();
            EXPECT_EQ(numbers["gamedata"], numbers["uploadtoken"]);
            EXPECT_GE(numbers["gamedata"], answered);
            EXPECT_LE(numbers["gamedata"], sent);
        }
        for (bool isAlive = true; isAlive;) {
            const auto begin = std::chrono::steady_clock::now();
            // New mail is sent only when no claim is open. An unanswered claim is carried over to
            // the next server instead.
            if (claim.empty() && Operators::Ask(folder, {"mail", "all", "header=Gift"}).isDone) {
                const core::Json mailbox = ask("read", R"({"collection":"saves","key":"mailbox"})", {})["objects"][std::size_t(0)]["value"];
                if (mailbox.Size() > 0) claim = mailbox.keys.back();
            }
            if (!claim.empty()) {
                // The name of the request depends only on the claim, so asking again after a kill
                // repeats the same request. If the reward was given but the answer got lost, the
                // repetition must succeed and not be refused as a second claim.
                const core::Json reply =
                    ask("call/claim_reward", R"({"collection":"saves","key":"mailbox","mailKeys":[")" + claim + "\"]}", "claim-" + claim);
                // A missing answer passes here too, as it has no reason. Only a refusal fails.
                EXPECT_EQ(reply["reason"].Text(), "");
                if (!reply.IsNull()) {
                    claim.clear();
                    ++claims;
                }
            }
            ++sent;
            const core::Json reply = ask("write", Saved(sent), "save-" + std::to_string(sent));
            // Four times the slowest pass on the first server, if that is more than 12 ms: a pass
            // of 5 ms makes it 20 ms, one of 2 ms changes nothing.
            if (kills == 0)
                longestLife = std::max(
                    longestLife, std::chrono::duration_cast<std::chrono::microseconds>(4 * (std::chrono::steady_clock::now() - begin)));
            EXPECT_EQ(reply["reason"].Text(), "");
            // The assignment is meant: no answer ends the loop, and the number stays sent but not
            // answered.
            if ((isAlive = !reply.IsNull())) answered = sent;
            if (kills == 0 && sent == firstSaves) server.Die();
        }
    }
    // Without these two bounds the test would also pass if every server died before it did any
    // work. After 250 kills both numbers have to be above 25.
    EXPECT_GT(answered, kills / 10);
    EXPECT_GT(claims, kills / 10);
    std::filesystem::remove_all(folder);
}

TEST(KillObjects, ConfirmedChangesAreKept) {
    const auto folder = NewFolder();
    std::minstd_rand random(5);
    std::string token, player;
    int sent = 0, saved = 0;
    std::chrono::microseconds longestLife{8'000};  // longer on a busy machine: a few saves have to succeed
    for (int kill = 0; kill < 100; ++kill) {
        // At least a millisecond, plus a random part below longestLife.
        const Mortal server(folder, kill == 0 ? Mortal::untilTold : std::chrono::microseconds(1000 + random() % longestLife.count()));
        const auto ask = [&](const std::string& name, const std::string& body, const std::string& request = {}) {
            return Post(server.port, "/parse/" + name, body, token, request);
        };
        // The first server lives until it is told to die, so the sign-up needs no second try on a
        // later one.
        if (kill == 0) {
            const std::string guest = "guest." + std::string(64, 'a') + '@' + std::string(wire::objects::mailDomain);
            token = ask("signUp", R"({"username":")" + guest + R"(","password":"correct horse"})")["token"].Text();
            player = ask("create", R"({"class":"PlayerData"})")["objects"][std::size_t(0)]["id"].Text();
        }
        const core::Json found = ask("find", R"({"class":"PlayerData","values":[")" + player + "\"]}");
        // The check is skipped if the server died before it answered. The reference points into
        // found, which outlives it.
        if (const core::Json& fields = found["objects"][std::size_t(0)]["fields"]; !found.IsNull()) {
            // atoi gives 0 for text without a number, which fits a record that was never saved, as
            // saved is 0 then.
            EXPECT_GE(std::atoi(fields["gameData"].Text().c_str()), saved);
            EXPECT_LE(std::atoi(fields["gameData"].Text().c_str()), sent);
            EXPECT_EQ(fields["gameData"], fields["uploadToken"]) << "half a save";
        }
        const int before = saved;
        for (bool isAlive = true; isAlive;) {
            const std::string number = std::to_string(++sent);
            const auto begin = std::chrono::steady_clock::now();
            const core::Json reply = ask("save", R"({"class":"PlayerData","id":")" + player + R"(","set":{"gameData":")" + number +
                                                     R"(","uploadToken":")" + number + "\"}}");
            EXPECT_EQ(reply["reason"].Text(), "") << reply["text"].Text();
            if ((isAlive = !reply.IsNull())) saved = sent;
            // Only answered saves are measured, as a dead server says nothing about the speed of
            // the machine.
            if (kill == 0 && isAlive)
                longestLife = std::max(
                    longestLife, std::chrono::duration_cast<std::chrono::microseconds>(4 * (std::chrono::steady_clock::now() - begin)));
            if (kill == 0 && sent == firstSaves) server.Die();
        }
        // A life without a confirmed save makes the later ones a tenth longer: 8000 becomes 8800,
        // then 9680 microseconds. Otherwise a machine that slows down after the first server could
        // end every life too early.
        if (saved == before) longestLife += longestLife / 10;  // the machine is busier by now
    }
    EXPECT_GT(saved, 20);
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace services
