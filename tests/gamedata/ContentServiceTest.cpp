// The game and the real content service, over a real connection.
#include <filesystem>
#include <thread>

#include "core/Digest.h"
#include "core/Files.h"
#include "engine/Frame.h"
#include "gamedata/DeliveryBench.h"
#include "gamedata/delivery/GameConfigDownloading.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "ProjectPaths.h"
#include "services/Host.h"
#include "services/Operators.h"

namespace {

namespace fs = std::filesystem;

// Runs a real service on folders of its own and lets the game load from it. Build prepares what
// the service offers, Switch changes its state as an operator would, and StartGame goes through a
// start of the game up to its outcome.
struct ContentServiceTest : DeliveryBench {
    const fs::path built = bench.GetFolder() / "built", servers = bench.GetFolder() / "servers";
    // Optional, so that a test can stop the service and start it again.
    std::optional<services::Host> host;

    ContentServiceTest() {
        // Requests have to leave through the real connection, so no sender is put in between.
        engine::SetWebSender({});
        core::WriteFile(built / "service/configurations.json",
                        core::ReadFile(PROJECT_FOLDER "/content/service/configurations.json").value());
        Build("database", "ActionData.txt", "ActionID\n");
        // One mebibyte, large enough for a transfer to be broken off part of the way.
        Build("maps", "island.txt", std::string(1 << 20, 'm'));
        StartServices();
    }
    // Writes the package and, beside it, its digest: "maps" and "maps.sha256".
    void Build(const std::string& package, const std::string& asset, const std::string& text) const {
        const std::string bytes = engine::WritePackage({{"Assets/AssetsResources/Editor/AssetsBundle/" + package + '/' + asset, text}});
        core::WriteFile(built / "AssetsBundle" / package, bytes);
        core::WriteFile(built / "AssetsBundle" / (package + ".sha256"), core::Hex(core::Sha256(bytes)));
    }
    // Also serves as a restart on the same folders. The old service goes first, and the address is
    // taken from the new one because it is known only once that runs.
    void StartServices(services::Settings settings = {}) {
        host.reset();
        settings.content = built;
        host.emplace(servers, settings);
        ZarnikSetting::Instance().BuildData().StrapiDomian = "http://" + host->Address();
    }
    // Over a real connection, so the frames follow real time.
    static bool WaitFor(const std::function<bool()>& test) {
        // Each round sleeps for at least a millisecond, so the wait lasts ten seconds or more
        // before it gives up. The last call after the loop counts what the final frame brought.
        for (int i = 0; i < 10'000 && !test(); ++i) {
            engine::RunFrame(0.001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return test();
    }
    // Asks for the configuration, then for the packages. Returns what a player would read, or "ready".
    std::string StartGame() {
        std::optional<std::string> outcome;
        // Only the first problem is returned: a version that is not enabled hides closed servers,
        // and those hide maintenance. Without a problem the outcome stays open until the packages
        // have answered, so a single wait covers both steps.
        GameConfigDownloading::Download([&](bool isReached, const std::optional<AppVersion>& version) {
            if (!isReached) outcome = "err_cannotconnect";
            else if (!version || !version->VersionStatus) outcome = "upgrade";
            else if (!version->ServerStatus) outcome = "err_severunavailable";
            else if (version->MaintenanceStatus) outcome = "err_maintenance";
            else LoadAssetsCenter::Init([&](bool isOk) { outcome = isOk ? "ready" : "err_downloadassetsbundle"; });
        });
        EXPECT_TRUE(WaitFor([&] { return outcome.has_value(); }));
        return outcome.value_or("");
    }
    // The words follow "content" in the operator's command, so {"maintenance", "on"} asks for
    // "content maintenance on". A refused command fails the test with the service's own words.
    void Switch(const std::vector<std::string>& words) {
        std::vector<std::string> command{"content"};
        command.insert(command.end(), words.begin(), words.end());
        const auto said = services::Operators::Ask(servers, command);
        EXPECT_TRUE(said.isDone) << said.text;
    }
};

TEST_F(ContentServiceTest, ADownloadThatBreaksHalfWayGoesOnWithTheNextTry) {
    Switch({"cut", "maps"});
    EXPECT_EQ(StartGame(), "err_downloadassetsbundle");
    EXPECT_EQ(warning, "err_downloadassetsbundle");
    // Nothing is switched back in between: the cut applies to one transfer, and the next goes
    // through.
    EXPECT_EQ(StartGame(), "ready");
    // The full size shows that no bytes were lost or doubled where the transfer broke off.
    EXPECT_EQ(LoadAssetsCenter::LoadMap("island")->size(), 1u << 20);

    // The next start of the game only needs the configuration from the service.
    engine::Destroy(AssetsBundleHandle::instance()->GetNode());
    engine::RunFrame(0.01);
    isOpened = false;
    EXPECT_EQ(StartGame(), "ready");
    EXPECT_FALSE(isOpened);
}

// Each state is undone before the next is set, so every outcome has one cause.
TEST_F(ContentServiceTest, ThePlayerReadsWhatIsWrongAndTheGameStartsWhenItIsOver) {
    Switch({"maintenance", "on"});
    EXPECT_EQ(StartGame(), "err_maintenance");
    Switch({"maintenance", "off"});
    Switch({"servers", "off"});
    EXPECT_EQ(StartGame(), "err_severunavailable");
    Switch({"servers", "on"});
    Switch({"store", "https://store/"});
    Switch({"versions", "7.0.0"});
    EXPECT_EQ(StartGame(), "upgrade");
    // The store's address arrives even though this version is turned away, since the upgrade page
    // needs it.
    EXPECT_EQ(service->storeUrl, "https://store/");
    Switch({"versions", "any"});
    // Stops the service altogether, so the connection itself fails, unlike the closed servers
    // above.
    host.reset();
    EXPECT_EQ(StartGame(), "err_cannotconnect");
    StartServices();
    EXPECT_EQ(StartGame(), "ready");
}

TEST_F(ContentServiceTest, APublishedPackageReachesTheNextStart) {
    const std::string said = services::Operators::Ask(servers, {"publisher"}).text;
    bool isDone = false;
    // Waits for the current step and clears the flag, so that the next step needs an answer of its
    // own.
    const auto wait = [&] {
        EXPECT_TRUE(WaitFor([&] { return isDone; }));
        isDone = false;
    };
    // The flag is set only by an empty answer, so a wrong password that was accepted would let the
    // wait run out.
    service->on_auth("publisher", "guess", [&](const auto& answer) { isDone = !answer; });
    wait();
    EXPECT_FALSE(service->isAuth());
    // The password starts after the nine characters of "password " and is 32 characters long.
    service->on_auth("publisher", said.substr(said.find("password ") + 9, 32), [&](const auto&) { isDone = true; });
    wait();
    ASSERT_TRUE(service->isAuth());

    StrapiService::UploadData file;
    const std::string name = StrapiService::CreatedBundleName("maps", "all");
    service->on_upload(name, engine::WritePackage({{"Assets/AssetsResources/Editor/AssetsBundle/maps/moon.txt", "new"}}),
                       [&](const auto& uploaded) {
                           // A failed upload leaves the file as it was, so the comparison of names
                           // reports it.
                           file = uploaded.value_or(file);
                           isDone = true;
                       });
    wait();
    EXPECT_EQ(file.name, name);
    // The id and digest come from the upload's answer, so the upload has to be finished first.
    service->on_assign("maps", file.id, file.hash, "all", [&] { isDone = true; });
    wait();
    service->on_update(1, {1, file.id}, [&] { isDone = true; });
    wait();
    EXPECT_EQ(StartGame(), "ready");
    EXPECT_EQ(LoadAssetsCenter::LoadMap("moon"), "new");

    service->on_delete(file.id, [&] { isDone = true; });
    wait();
    // Starts at a number other than zero, so that zero can only come from the answer.
    std::size_t left = 9;
    service->on_getallmedia([&](const auto& list) {
        left = list.size();
        isDone = true;
    });
    wait();
    EXPECT_EQ(left, 0u);
}

TEST_F(ContentServiceTest, OnALocalNetworkTheServiceIsKnownByItsFingerprint) {
    services::Settings settings;
    settings.address = "0.0.0.0";
    StartServices(settings);
    const std::string address = "https://" + host->Address();
    // StartServices has just entered the address with http, so the one with https has to be set
    // after it.
    ZarnikSetting::Instance().BuildData().StrapiDomian = address;
    EXPECT_EQ(StartGame(), "err_cannotconnect");
    // A wrong fingerprint is refused just like an unknown service; only the host's own, set for
    // the same address, lets the game in.
    engine::TrustServer(address + '/', std::string(64, '0'));
    EXPECT_EQ(StartGame(), "err_cannotconnect");
    engine::TrustServer(address + '/', host->Fingerprint());
    EXPECT_EQ(StartGame(), "ready");
}

}  // namespace
