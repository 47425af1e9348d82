// Devices on which one player plays, and the game server between them. Each Sit() is a run of the program in its own process:
// without a window, with a clock that the test sets, over a real connection.
//
//     const Server server;
//     const Machine pc(server);
//     pc.Sit([](Seat& seat) {
//         ASSERT_TRUE(seat.Enter());
//         seat.SetCoins(100);
//         EXPECT_TRUE(seat.Save());
//     });
#pragma once
#include <gmock/gmock.h>

#include <filesystem>
#include <thread>

#include "HostLife.h"
#include "ProjectPaths.h"
#include "engine/files/Assets.h"
#include "engine/Bench.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "gamedata/StartGameData.h"
#include "player/api/BucketAuthen.h"
#include "player/api/BucketUserData.h"
#include "player/api/GameApiOperator.h"
#include "player/save/LocalMachine.h"
#include "services/Clock.h"
#include "services/Operators.h"

// Folder names are kept apart by the process id and by a count that goes up whatever the name is.
// In process 4711 a server made first gets server-4711-1, and the machine after it machine-4711-2.
// The count alone wouldn't do, since two test processes running at once would both begin at 1.
inline std::filesystem::path NewFolder(const std::string& name) {
    static int count = 0;
    const auto folder =
        std::filesystem::path(testing::TempDir()) / (name + "-" + std::to_string(::getpid()) + "-" + std::to_string(++count));
    std::filesystem::create_directories(folder);
    return folder;
}

// Owns a folder and the host that runs on it. The folder is there before the constructor's body,
// which puts the key and the settings in place and then starts the host.
class Server {
public:
    // With another server's key it gives guests the same ids.
    explicit Server(const std::filesystem::path& key = {}, services::StartMore objectServer = nullptr) {
        // The key has to lie in the folder before the host is started on it.
        if (!key.empty()) std::filesystem::copy_file(key, folder / "game.key");
        services::Settings settings;
        // Far above what a test does in a minute, so quick runs of sign-ins and calls don't meet
        // these limits.
        settings.newAccountsPerHour = settings.callsPerMinute = 1'000'000;
        settings.mailServer = folder / "mails";
        settings.mailFrom = "game@forest.org";
        settings.content = PROJECT_FOLDER "/content";
        // Set by whether a starter was given, and the host gets the same starter, so the two
        // agree.
        settings.objectServer = objectServer != nullptr;
        host.emplace(folder, settings, objectServer);
        address = host->address;
    }
    ~Server() {
        // The host ends before its folder goes. Left to the members' own destruction, it would
        // still be there while its files were being removed.
        host.reset();
        std::filesystem::remove_all(folder);
    }
    // Reaches the server by its folder, not its address. Only the answer's text comes back, so a
    // test that cares whether an order was taken must look at the text.
    std::string Do(const std::vector<std::string>& words) const { return services::Operators::Ask(folder, words).text; }

    const std::filesystem::path folder = NewFolder("server");
    std::string address;

private:
    // Optional, so that the constructor can prepare the folder first and the destructor can end
    // the host early.
    std::optional<HostLife> host;
};

// A player at a machine.
class Seat {
public:
    // The address must be one that Parse accepts, as its result is used unchecked. The data folder
    // is set before the two Init() calls.
    Seat(const std::string& address, const std::filesystem::path& data, const std::string& device)
        : lines(*new online::ServerLines(*online::ServerAddress::Parse(address))) {
        engine::SetWebSender({});
        engine::SetDataFolder(data);
        engine::AddAssetFolder(PROJECT_FOLDER "/content");
        StartGameData();
        // The name is copied into the function, which outlives the parameter. "pc" gives
        // "pc-0123456789abcdef"; SignIn() adds the same tail, so naming another machine there
        // signs in as its guest.
        engine::GetDevice().id = [device] { return device + "-0123456789abcdef"; };
        NakamaService::UseLines(std::shared_ptr<online::ServerLines>(&lines));
        LocalMachine::Client::Init();
        Bucket::Init();
    }

    // Receives first and flushes last: the frame sees what has come in, and what it sends leaves
    // without waiting for the next one. The game's clock moves by the given seconds, while the
    // short sleep gives the server real time to answer.
    void Frame(double seconds = engine::Bench::frame) {
        lines.Receive();
        bench.Frame(seconds);
        lines.Flush();
        std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
    // The limit is a minute of real time, because the server doesn't follow the bench's clock. The
    // test is asked before the first frame, so something already true costs no frame.
    bool WaitFor(const std::function<bool()>& test) {
        for (const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60); !test(); Frame())
            if (std::chrono::steady_clock::now() > end) return false;
        return true;
    }

    // As a guest, or as the guest of another machine.
    bool SignIn(const std::string& device = {}) {
        const std::string id = device.empty() ? engine::GetDevice().id() : device + "-0123456789abcdef";
        // Empty until the answer comes, which tells "no answer yet" from "refused". The caller
        // gets false for both.
        std::optional<bool> isIn;
        Bucket::Authen::OnLogin({.username = id, .loginType = "Guest", .isGuest = true},
                                [&](const auto& answer) { isIn = answer.IsSuccess(); });
        return WaitFor([&] { return isIn.has_value(); }) && *isIn;
    }
    bool Load() {
        std::optional<bool> isLoaded;
        // A null user counts as a failed load.
        Bucket::UserData::GetOwnerUserData([&](const auto& user) { isLoaded = user != nullptr; });
        return WaitFor([&] { return isLoaded.has_value(); }) && *isLoaded;
    }
    bool Enter(const std::string& device = {}) { return SignIn(device) && Load(); }

    std::int32_t Coins() const { return Owner::User->m_userproperty->GameData.Currency.Coin; }
    // Writes straight into the record, and so has to note the change itself.
    void SetCoins(std::int32_t coins) {
        Owner::User->m_userproperty->GameData.Currency.Coin = coins;
        Owner::Tools()->changes.Note();
    }
    bool Save(bool isForce = false) {
        std::optional<bool> isSaved;
        Bucket::UserData::Save(isForce, [&](bool is) { isSaved = is; });
        return WaitFor([&] { return isSaved.has_value(); }) && *isSaved;
    }

    engine::Bench bench;
    // Owned by the shared pointer that the constructor hands to NakamaService; the seat only
    // borrows it.
    online::ServerLines& lines;
};

// Its folder lasts from one Sit() to the next, so a run finds what the last one left on the
// machine. It refers to the server, which must outlive it.
class Machine {
public:
    explicit Machine(const Server& server, std::string device = "pc") : server(server), device(std::move(device)) {}
    ~Machine() { std::filesystem::remove_all(folder); }
    void Sit(const std::function<void(Seat&)>& play) const {
        // The seat is made inside the new process, so the game's globals that it sets up are gone
        // with that run. Whatever play() changes in the test's own variables stays there too.
        const Life life([&] {
            Seat seat(server.address, folder, device);
            play(seat);
        });
    }

    const Server& server;
    const std::string device;
    const std::filesystem::path folder = NewFolder("machine");
};
