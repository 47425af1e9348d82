// A player and a machine: the whole game on the built content, without a window and without a sound device.
// The test sets its clock, so that waits cost nothing; the connection to the servers is a real one.
//
//     const Home home;                                  // the game has never run here
//     const Home home("EN");                            // or only its language is already chosen
//     home.Start([](Player& player) {                   // one run of the program, in its own process
//         EXPECT_TRUE(player.Sees("LanguagePage"));
//         player.bench.Tap("ok");
//     });
//
// LOGS=1 keeps what each player's game logs, with its time, in /tmp/room-client-NAME.log, where NAME is that of the player's folder.
#pragma once
#include <gmock/gmock.h>

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <fstream>
#include <thread>

#include "Life.h"
#include "app/Game.h"
#include "core/Files.h"
#include "engine/Bench.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "foundation/settings/GameSetting.h"
#include "ProjectPaths.h"
#include "screens/account/LoginPage.h"
#include "screens/account/RenamePage.h"
#include "screens/frontend/WelcomeScreen.h"
#include "screens/hud/end/SummaryBoardPage.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/menu/Playzone.h"
#include "screens/progression/daily/DailyLoginPage.h"

class Player {
public:
    explicit Player(const std::filesystem::path& data, const std::string& server = {}) {
        engine::SetWebSender({});
        engine::SetDataFolder(data);
        if (std::getenv("LOGS")) log.open(testing::TempDir() + "/room-client-" + data.filename().string() + ".log");
        listener = engine::AddLogListener([this](engine::LogLevel level, const std::string& line) {
            if (log.is_open()) log << engine::GameTime() << ' ' << line << std::endl;
            if (level != engine::LogLevel::info) complaints.push_back(line);
        });
        game.emplace(Game::Options{.content = PROJECT_FOLDER "/build/content", .server = server});
    }
    ~Player() {
        game.reset();
        engine::RemoveLogListener(listener);
    }

    // Plays on until the test is true, for at most a minute of real time.
    bool WaitFor(const std::function<bool()>& test) {
        for (const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60); !test(); bench.Frame())
            if (std::chrono::steady_clock::now() > end) return false;
        return true;
    }
    // Several games have independent clocks: slows this one down, so that none runs far ahead.
    bool WaitWithOthers(const std::function<bool()>& test) {
        return WaitFor([&] {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            return test();
        });
    }
    testing::AssertionResult Sees(std::string_view node) {
        if (WaitFor([&] { return engine::FindNode(node) != nullptr; })) return testing::AssertionSuccess();
        return testing::AssertionFailure() << "never saw " << node;
    }
    void Quit() {
        engine::Quit();
        EXPECT_TRUE(WaitFor(engine::HasEnded));
    }
    // Breaks all connections of this program to the servers at this address.
    static void LoseLines(const std::string& server) {
        const int port = std::atoi(server.substr(server.rfind(':') + 1).c_str());
        for (const auto& each : std::filesystem::directory_iterator("/proc/self/fd")) {
            const int file = std::atoi(each.path().filename().c_str());
            sockaddr_in peer{};
            socklen_t size = sizeof peer;
            if (::getpeername(file, reinterpret_cast<sockaddr*>(&peer), &size) == 0 && ntohs(peer.sin_port) == port)
                ::shutdown(file, SHUT_RDWR);
        }
    }

    engine::Bench bench;
    std::optional<Game> game;
    std::vector<std::string> complaints;  // warnings and errors in the log

private:
    std::ofstream log;
    std::uint32_t listener;
};

// From the title, as this device's guest, who gets a name, or from the end of a match, until the test is true.
inline bool Enter(Player& player, const std::function<bool()>& until, const std::string& called = "Mochi") {
    return player.WaitFor([&] {
        RenamePage* name = RenamePage::Instant.Get();
        if (name && name->ui_inputEnterDisplayname->GetText().empty()) {
            name->ui_inputEnterDisplayname->SetText(called);
            name->OnEnterDisplayname();
        }
        if (LoginPage::Instant && LoginPage::Instant->t_LoginGroup->IsActive()) LoginPage::Instant->OnGuestLogin();
        else if (!LoginPage::Instant && engine::FindNode("start") && WelcomeScreen::Instant) WelcomeScreen::Instant->OnStartGame();
        if (SummaryBoardPage::Instant) SummaryBoardPage::Instant->OnHome();
        if (DailyLoginPage::Instant) DailyLoginPage::Instant->ClosePage();  // today's gift can wait
        return until();
    });
}
inline bool EnterMenu(Player& player, const std::string& called = "Mochi") {
    GameSetting::setting().isIgnoreTutorial = true;  // as after the first lesson
    return Enter(player, MainMenuPage::IsReady, called);
}

// The folder in which the game keeps its files from one start to the next.
class Home {
public:
    explicit Home(const std::string& language = {}) {
        std::filesystem::create_directories(folder);
        if (!language.empty()) core::WriteFile(folder / "values.json", R"({"buildType":"Master","language":")" + language + "\"}");
    }
    ~Home() { std::filesystem::remove_all(folder); }

    void Start(const std::function<void(Player&)>& play) const {
        const Life life([&] {
            Player player(folder);
            play(player);
        });
    }
    // How many packages its servers have handed out.
    int CountDownloads() const {
        const std::string log = core::ReadFile(folder / "servers/servers.log").value_or("");
        int count = 0;
        for (std::size_t at = 0; (at = log.find(" send ", at)) != log.npos; ++at) ++count;
        return count;
    }

    const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / ("home-" + std::to_string(::getpid()));
};
