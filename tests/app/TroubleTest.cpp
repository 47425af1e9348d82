// Each problem that prevents a start has its own page, which names it in the player's language. Once it is solved, the next
// try leads to the title.
#include <sys/resource.h>

#include "app/Player.h"
#include "core/Digest.h"
#include "engine/files/Package.h"
#include "gamedata/language/LanguageTools.h"
#include "match/ArenaManager.h"
#include "match/relay/RoomConnect.h"
#include "match/room/PlayingRoom.h"
#include "ProjectPaths.h"
#include "gamedata/language/Language.h"
#include "screens/frontend/InitializePage.h"
#include "screens/frontend/WelcomeScreen.h"
#include "screens/menu/SelectModePage.h"
#include "services/Host.h"
#include "services/Operators.h"
#include "screens/flow/GameUtility.h"
#include "ui/popups/SystemAlertPopup.h"

namespace {

namespace fs = std::filesystem;

// Servers elsewhere, with their own packages, which may get damaged.
class Servers {
public:
    // Works on a copy of the built packages, since the tests overwrite them and other tests read
    // the originals.
    explicit Servers(const fs::path& place) : folder(place / "data"), content(place / "content") {
        fs::create_directories(content);
        for (const char* part : {"service", "AssetsBundle"})
            fs::copy(fs::path(PROJECT_FOLDER "/build/content") / part, content / part, fs::copy_options::recursive);
        settings.content = content;
        Start();
    }
    // Used for the first start and for each one after Die. The folder and the settings stay, so
    // the servers come back with their data at the address which the player already has.
    void Start() {
        host.emplace(folder, settings);
        settings.port = host->Port();  // a restart keeps the port
    }
    void Die() { host.reset(); }
    // The order goes through the data folder and not through the host object, just as an operator
    // would give it from outside.
    void Do(const std::vector<std::string>& words) const {
        const auto said = services::Operators::Ask(folder, words);
        EXPECT_TRUE(said.isDone) << said.text;
    }
    fs::path PackageFile(const std::string& name) const { return content / "AssetsBundle" / name; }
    // Writes the matching digest next to the package, so that it passes the check after the
    // download. To write the package file alone, as the DamagedPackage case does, leaves the old
    // digest and makes the check fail.
    void Publish(const std::string& name, const std::string& bytes) const {
        core::WriteFile(PackageFile(name), bytes);
        core::WriteFile(PackageFile(name + ".sha256"), core::Hex(core::Sha256(bytes)));
    }

    const fs::path folder, content;
    services::Settings settings;
    // Declared last and so destroyed first, while the folder and settings it was started with
    // still exist.
    std::optional<services::Host> host;
};

// Packages as they were built.
fs::path Built(const std::string& name) { return PROJECT_FOLDER "/build/content/AssetsBundle/" + name; }

// Leaves one table out and publishes the rest with a correct digest. The download and its check
// succeed, and the trouble shows only when the tables are read.
void PublishWithoutATable(const Servers& servers) {
    const auto whole = engine::Package::Open(Built("database"));
    std::vector<engine::PackedAsset> assets;
    for (const auto& entry : whole.Entries())
        if (!entry.name.ends_with("/BuffData.txt")) assets.push_back({entry.name, whole.Load(entry)});
    servers.Publish("database", engine::WritePackage(assets));
}

// No file may grow beyond this, as on a full disk.
void LimitDisk(rlim_t bytes) {
    ::signal(SIGXFSZ, SIG_IGN);
    rlimit limit{};
    ::getrlimit(RLIMIT_FSIZE, &limit);
    // Only the soft limit changes, and it never goes above the hard one, so a later call can raise
    // it again: RLIM_INFINITY becomes the hard limit. As the signal is ignored, a write beyond the
    // limit fails with an error instead of ending the process.
    limit.rlim_cur = std::min(bytes, limit.rlim_max);
    ::setrlimit(RLIMIT_FSIZE, &limit);
}

// One case of the test below: how the problem arises, how it is solved, and what the player must
// read in between.
struct Trouble {
    const char* name;
    // Some cases leave the servers alone and change the player's own folder or process instead.
    // That works because the test runs the servers and the game in one process.
    std::function<void(Servers&)> comes, goes;
    std::string told;           // the key of the built-in text that names it
    // Follows the text directly, so it brings its own space, as in " BuffData".
    const char* detail = "";
};
// GoogleTest finds this by its name and prints the case in messages with it, instead of the bytes
// of the struct.
void PrintTo(const Trouble& trouble, std::ostream* out) { *out << trouble.name; }

class TroubleTest : public testing::TestWithParam<Trouble> {
protected:
    const Home home{"KR"};
};

// The limits and signals that a case changes belong to the process of this Life and end with it,
// so the next case starts clean.
TEST_P(TroubleTest, IsReportedAndTheNextTryLeadsToTheTitle) {
    const Life life([&] {
        Servers servers(home.folder / "elsewhere");
        Player player(home.folder, servers.host->Address());
        // After the player is created, because that sets the data folder which some cases use, but
        // before the first frame, so that the game meets the problem on its very first try.
        GetParam().comes(servers);
        EXPECT_TRUE(player.Sees("warning"));
        // Compares the whole text with the built-in Korean one, as the tables with the other texts
        // may be just what couldn't be loaded.
        EXPECT_EQ(InitializePage::Instant->warningPage.uiTxtMessage->text,
                  LanguageTools::GetLanguage(LanguageType::KR)->GetLanguageBuildin(GetParam().told) + GetParam().detail);

        // Must come before the tap, which starts the next try at once.
        GetParam().goes(servers);
        player.bench.Run(0.5);  // the page pops up
        player.bench.Tap("try");
        EXPECT_TRUE(player.Sees("start"));
        player.Quit();
    });
}

// Makes a step for the table below out of an operator's order. The words move into the function,
// since it is called long after this one has returned.
std::function<void(Servers&)> Order(std::vector<std::string> words) {
    return [words = std::move(words)](Servers& servers) { servers.Do(words); };
}

// Where the second function is empty, as in HalfAPackage, the next try must succeed without any
// help. DamagedPackage and BrokenTable both change a package, but only the latter gets a new
// digest, hence the different messages.
INSTANTIATE_TEST_SUITE_P(
    Start, TroubleTest,
    testing::Values(
        Trouble{"Maintenance", Order({"content", "maintenance", "on"}), Order({"content", "maintenance", "off"}), "err_maintenance"},
        Trouble{"ServersOff", Order({"content", "servers", "off"}), Order({"content", "servers", "on"}), "err_severunavailable"},
        Trouble{"DeadService", [](Servers& s) { s.Die(); }, [](Servers& s) { s.Start(); }, "err_cannotconnect"},
        Trouble{"HalfAPackage", Order({"content", "cut", "database"}), [](Servers&) {}, "err_downloadassetsbundle"},
        Trouble{"DamagedPackage", [](Servers& s) { core::WriteFile(s.PackageFile("texture"), "something else"); },
                [](Servers& s) { s.Publish("texture", core::ReadFile(Built("texture")).value()); }, "err_assetsbundlebadverify"},
        Trouble{"FolderIsLocked",
                [](Servers&) { core::WriteFile(engine::GetDataFolder() / "packages", "a file where the folder should be"); },
                [](Servers&) { fs::remove(engine::GetDataFolder() / "packages"); }, "err_downloadassetsbundle"},
        Trouble{"FullDisk", [](Servers&) { LimitDisk(100'000); }, [](Servers&) { LimitDisk(RLIM_INFINITY); }, "err_downloadassetsbundle"},
        Trouble{"BrokenTable", PublishWithoutATable, [](Servers& s) { s.Publish("database", core::ReadFile(Built("database")).value()); },
                "err_gamedata", " BuffData"}),
    [](const auto& info) { return info.param.name; });

// Games that the servers refuse are sent to the store.
struct OutdatedTest : testing::TestWithParam<std::vector<std::string>> {};

// The refusal is ordered before the first frame, so the game never gets past it to the title.
TEST_P(OutdatedTest, LeadsToTheStore) {
    const Home home("TH");
    const Life life([&] {
        Servers servers(home.folder / "elsewhere");
        Player player(home.folder, servers.host->Address());
        std::string opened;
        // Takes the place of the device's own way to open an address: the test learns what would
        // be opened, and no browser starts.
        engine::GetDevice().openAddress = [&](const std::string& address) {
            opened = address;
            return true;
        };

        // The address of the store has to be known before the order that makes the game ask for
        // it.
        servers.Do({"content", "store", "https://store/game"});
        servers.Do(GetParam());
        EXPECT_TRUE(player.Sees("upgrade"));
        player.bench.Run(0.5);  // the page pops up
        player.bench.Tap("get");
        EXPECT_EQ(opened, "https://store/game");
    });
}
// Two different reasons for a refusal, which must lead to the same page and the same store.
INSTANTIATE_TEST_SUITE_P(Start, OutdatedTest,
                         testing::Values(std::vector<std::string>{"content", "versions", "9.0.0"},
                                         std::vector<std::string>{"content", "builds", "off"}));

TEST(ServersTest, OfferNoStoreForUnknownBuilds) {
    const Home home;
    const Life life([&] {
        Servers servers(home.folder / "elsewhere");
        Player player(home.folder, servers.host->Address());
        servers.Do({"content", "entries", "off"});
        EXPECT_TRUE(player.Sees("upgrade"));
        // The page is still shown, but its button is off, since there is no store to send this
        // build to.
        EXPECT_FALSE(InitializePage::Instant->upgradeApplication.button->isEnabled);
        servers.Do({"content", "entries", "on"});
    });
}

// The package is written anew while the title is on view, and then the start scene is loaded
// again. The game must come back to the title without a complaint.
TEST(ServersTest, DoNotDisturbARunningGameWithNewPackages) {
    const Home home("EN");
    const Life life([&] {
        Servers servers(home.folder / "elsewhere");
        Player player(home.folder, servers.host->Address());
        EXPECT_TRUE(player.Sees("start"));
        servers.Publish("database", core::ReadFile(Built("database")).value());
        // This reference becomes empty when the old title is destroyed. Without that condition the
        // wait below would end at once, as the old title also has a "start" node.
        const auto title = WelcomeScreen::Instant;
        GameUtility::SceneLoading(false);
        EXPECT_TRUE(player.WaitFor([&] { return !title && engine::FindNode("start"); }));
        EXPECT_THAT(player.complaints, testing::IsEmpty());
    });
}

// The line breaks once, but the game loses and regains the focus three times afterwards. The loss
// may be logged only for the first of them.
TEST(ServersTest, ThatAreLostInTheBackgroundAreReportedOnce) {
    const Home home("EN");
    const Life life([&] {
        const Servers servers(home.folder / "elsewhere");
        Player player(home.folder, servers.host->Address());
        ASSERT_TRUE(EnterMenu(player));
        ASSERT_TRUE(player.WaitFor(RoomConnect::isConnected));
        // The servers run in this process too. Only sockets whose other end has the servers' port
        // are shut down, so the servers go on listening and just the lines to them break.
        Player::LoseLines(servers.host->Address());
        ASSERT_TRUE(player.WaitFor([] { return !RoomConnect::isConnected(); }));
        for (int i = 0; i < 3; ++i) {
            engine::TellFocus(false);
            player.bench.Run(1);
            engine::TellFocus(true);
            player.bench.Run(1);
        }
        // The projection turns each line into true or false, and the true ones are counted: one is
        // right, three would mean a report for every return.
        EXPECT_EQ(std::ranges::count(player.complaints, true, [](const std::string& line) {
            return line.find("lost in the background") != line.npos;
        }), 1);
    });
}

// The same practice match is begun twice, with a lost connection in the middle of the first, to
// show that the turn count starts anew.
TEST(ServersTest, ThatAreLostInAPracticeMatchLeaveNothingOfItToTheNext) {
    const Home home("EN");
    const Life life([&] {
        const Servers servers(home.folder / "elsewhere");
        Player player(home.folder, servers.host->Address());
        // An assertion that fails in here only leaves this function, and the test goes on after
        // the call.
        const auto practise = [&] {
            ASSERT_TRUE(EnterMenu(player));
            player.bench.Run(1);
            MainMenuPage::LeaveMenu(SelectModePage::OpenPage);
            player.bench.Run(1);
            SelectModePage::Instant->OnPractice();
            ASSERT_TRUE(player.WaitFor([] { return ArenaManager::isReady; }));
        };
        practise();
        // Waits for a turn other than 0, so that there is something which could be carried over.
        ASSERT_TRUE(player.WaitFor([] { return PlayingRoom::TurnRunningNumber.Int() == 2; }));
        Player::LoseLines(servers.host->Address());
        ASSERT_TRUE(player.WaitFor([] { return SystemAlertPopup::Instant.Get(); }));
        SystemAlertPopup::Instant->OnClickButton1();
        // The second practice may begin only when the first arena is gone, or its leftovers would
        // be mistaken for the new match.
        ASSERT_TRUE(player.WaitFor([] { return !ArenaManager::Instant; }));
        practise();
        EXPECT_EQ(PlayingRoom::TurnRunningNumber.Int(), 0);
    });
}

TEST(ServersTest, LetPlayersBackInAfterEndingTheirSession) {
    const Home home("EN");
    const Life life([&] {
        const Servers servers(home.folder / "elsewhere");
        Player player(home.folder, servers.host->Address());
        ASSERT_TRUE(EnterMenu(player));
        ASSERT_TRUE(player.WaitFor(RoomConnect::isConnected));
        // Remembers the menu of the ended session. It is still ready when the popup is closed, so
        // only its disappearance shows that the player really came in again.
        const engine::Ref<MainMenuPage> menu = MainMenuPage::Instant;
        // The ban ends the session, and the unban right after it allows the return. Mochi is the
        // name that EnterMenu gives when no other is asked for.
        for (const char* order : {"ban", "unban"}) servers.Do({order, "Mochi"});
        ASSERT_TRUE(player.WaitFor([] { return SystemAlertPopup::Instant.Get(); }));
        SystemAlertPopup::Instant->OnClickButton1();
        EXPECT_TRUE(player.WaitFor([&] { return !menu && MainMenuPage::IsReady(); }));
    });
}

// The servers stop for good in the middle of a download, so the same trouble is told in two ways:
// first the download fails, and on the next try there is no connection at all.
TEST(ServersTest, ThatStopDuringTheDownloadAreReportedUntilTheyReturn) {
    const Home home("CN");
    const Life life([&] {
        Servers servers(home.folder / "elsewhere");
        Player player(home.folder, servers.host->Address());
        EXPECT_TRUE(player.Sees("download"));
        servers.Die();
        for (const char* told : {"err_downloadassetsbundle", "err_cannotconnect"}) {
            EXPECT_TRUE(player.Sees("warning"));
            EXPECT_EQ(InitializePage::Instant->warningPage.uiTxtMessage->text,
                      LanguageTools::GetLanguage(LanguageType::CN)->GetLanguageBuildin(told));
            // Compares the text and not the pointers. The servers return only in the second round,
            // before the tap, so the first try still fails and the second one succeeds.
            if (told == std::string("err_cannotconnect")) servers.Start();
            player.bench.Run(0.5);
            player.bench.Tap("try");
        }
        EXPECT_TRUE(player.Sees("start"));
    });
}

// Here the game runs its own servers. The first run creates their database, which is then spoiled
// while nothing uses it.
TEST(ServersTest, ReportADamagedDatabaseBeforeTheyReplaceIt) {
    const Home home("EN");
    home.Start([](Player& player) {
        EXPECT_TRUE(player.Sees("start"));
        player.Quit();
    });
    const fs::path file = home.folder / "servers/game.db";
    core::WriteFile(file, "nonsense");
    home.Start([&](Player& player) {
        EXPECT_TRUE(player.Sees("warning"));
        EXPECT_THAT(InitializePage::Instant->warningPage.uiTxtMessage->text, testing::HasSubstr(file.string()));
        // As long as the player has only been told, the file must stay as it is, so that it can
        // still be rescued.
        EXPECT_EQ(core::ReadFile(file), "nonsense");
        player.bench.Run(0.5);
        player.bench.Tap("try");
        EXPECT_TRUE(player.Sees("start"));
        // The try moves the damaged file aside under a new name before a fresh one takes its
        // place, so its content isn't lost.
        EXPECT_EQ(core::ReadFile(file.string() + ".damaged-1"), "nonsense");
        player.Quit();
    });
}

}  // namespace
