/*
 * Starts servers on fresh folders and checks what a start makes of the files in them: keys,
 * databases, lists, settings and leftovers. A Host lives as long as its variable, so scopes,
 * temporaries and reset() decide when a server stops and the next one can take over its folder.
 * Harm is done to files while no server runs on them. A start that fails throws from the
 * constructor, and the tests compare the text of the error or the files that it lists.
 */
#include "services/Host.h"

#include <algorithm>

#include "core/Files.h"
#include "services/DamagedFile.h"
#include "services/TestHost.h"

namespace services {
namespace {

TEST(Host, ASecondGameUsesTheServersThatRunAndStartsItsOwnWhenTheyAreGone) {
    const auto folder = NewFolder();
    // An optional, so that the first game can end in the middle of the test. Both games find each
    // other through the folder that they share.
    std::optional<Host> first(folder);
    EXPECT_TRUE(first->IsOurs());
    {
        Host second(folder);
        EXPECT_FALSE(second.IsOurs());
        EXPECT_EQ(second.Address(), first->Address());
    }
    first.reset();
    EXPECT_TRUE(Host(folder).IsOurs());
}

TEST(Host, KeepsItsKeyAndDataToItself) {
    const auto folder = NewFolder();
    Settings settings = Settings::ForLocalNetwork();
    // Port 0 leaves the choice of a free port to the system, so that tests don't compete for a
    // fixed one.
    settings.port = 0;
    // This host is gone at the end of the statement, so the next one can give the same fingerprint
    // only if the key was stored.
    const std::string fingerprint = Host(folder, settings).Fingerprint();
    EXPECT_EQ(fingerprint.size(), 64u);
    EXPECT_EQ(Host(folder, settings).Fingerprint(), fingerprint);
    using std::filesystem::perms;
    EXPECT_EQ(std::filesystem::status(folder).permissions(), perms::owner_all);
    // Unlike the temporaries above, this server keeps running while the modes of its files are
    // checked.
    const Host host(folder, settings);
    for (const char* own : {"key.pem", "game.key", "game.db", "operators.sock"})
        EXPECT_EQ(std::filesystem::status(folder / own).permissions(), perms::owner_read | perms::owner_write) << own;
}

// A start never destroys data: the error names the file and its fault, and a backup can be restored.
TEST(Host, DoesNotStartOnWhatIsDamaged) {
    // Flipping the lowest bit is sure to change the byte, whatever it was. The file has to be
    // longer than the position.
    const auto flip = [](std::size_t at) { return [at](std::string& bytes) { bytes[at] ^= 1; }; };
    // Each row names a file, a part of the expected message and the harm. The position in a
    // message is line and column: in "[x" the x is the second character, hence 1:2, while "?" is
    // wrong at 1:1. The harm to the middle of game.db covers bytes 4096 to 12287, so the first
    // start has to leave a file of at least 12288 bytes.
    const struct {
        const char *name, *file, *said;
        std::function<void(std::string&)> harm;
    } cases[] = {
        {"a bit of the key", "game.key", "the key is damaged", flip(20)},
        {"an empty key", "game.key", "the key is damaged", [](std::string& bytes) { bytes.clear(); }},
        {"another key", "game.key", "not the key that game.db was made with", [](std::string& bytes) { bytes.assign(64, 'x'); }},
        {"the head of the database", "game.db", "not a database", [](std::string& bytes) { bytes.replace(0, 100, 100, 'x'); }},
        {"the middle of the database", "game.db", "",
         [](std::string& bytes) { std::fill(bytes.begin() + 4096, bytes.begin() + 3 * 4096, 'x'); }},
        {"the key of the certificate", "key.pem", "this is not a key", flip(60)},
        {"another certificate", "certificate.pem", "this is not a certificate", [](std::string& bytes) { bytes.resize(100); }},
        {"the list of uploads", "content/uploads/files.json", "files.json:1:2", [](std::string& bytes) { bytes = "[x"; }},
        {"what operators switched", "content/state.json", "state.json:1:1", [](std::string& bytes) { bytes = "?"; }},
    };
    Settings settings = Settings::ForLocalNetwork();
    settings.port = 0;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const auto folder = NewFolder();
        { const Host first(folder, settings); }
        // A file without content after the first start gets "[]" as something to harm, while whole
        // stays empty to remember that there was nothing to restore.
        const std::string whole = core::ReadFile(folder / c.file).value_or(""), kept = whole.empty() ? "[]" : whole;
        std::string bytes = kept;
        c.harm(bytes);
        core::WriteFile(folder / c.file, bytes);
        std::filesystem::remove(folder / "game.key.copy");  // which would repair it
        try {
            const Host host(folder, settings);
            ADD_FAILURE() << "started";
        } catch (const DamagedFile& e) {
            EXPECT_EQ(e.files.front(), folder / c.file);
            EXPECT_NE(std::string(e.what()).find(c.said), std::string::npos) << e.what();
            // First way out: with the old content back, or the file gone again if it had none, the
            // folder must start. This fails if the refused start changed anything else that
            // matters.
            if (!whole.empty()) core::WriteFile(folder / c.file, whole);
            else std::filesystem::remove(folder / c.file);
            EXPECT_TRUE(Host(folder, settings).IsOurs());
            // Second way out: the error lists every file that has to go for a fresh start, not
            // only the one that was harmed.
            for (const auto& file : e.files) std::filesystem::remove(file);
            EXPECT_TRUE(Host(folder, settings).IsOurs());
        }
        std::filesystem::remove_all(folder);
    }
}

TEST(Host, OneOfItsTwoKeysIsEnough) {
    TestHost server;
    const auto fox = server.SignIn("fox");
    for (const char* file : {"game.key", "game.key.copy"})
        for (const bool isGone : {false, true}) {
            SCOPED_TRACE(std::string(file) + (isGone ? " is gone" : " is damaged"));
            server.host.reset();
            // value() throws if the file is missing, so a key that the round before didn't bring
            // back ends the test here.
            std::string bytes = core::ReadFile(server.folder / file).value();
            bytes[20] ^= 1;
            isGone ? void(std::filesystem::remove(server.folder / file)) : core::WriteFile(server.folder / file, bytes);
            server.Start();
            EXPECT_EQ(server.SignIn("fox").id, fox.id);
            // The start has to repair the pair, or the next round would meet two bad keys instead
            // of one.
            EXPECT_EQ(core::ReadFile(server.folder / "game.key"), core::ReadFile(server.folder / "game.key.copy"));
        }
}

TEST(Host, AStartThatFailsLateStopsWhatRunsAlready) {
    const auto folder = NewFolder();
    // A folder with something in it now has the name that the socket needs.
    core::WriteFile(folder / "operators.sock/somebody's", "");
    for (int i = 0; i < 5; ++i) EXPECT_THROW(Host{folder}, std::exception);
    std::filesystem::remove_all(folder / "operators.sock");
    // IsOurs() would be false if one of the failed starts had left servers running, since this
    // host would then use those.
    EXPECT_TRUE(Host(folder).IsOurs());
}

TEST(Host, ReservesDiskSpaceForTheNextStart) {
    const auto folder = NewFolder();
    { const Host host(folder); }
    // After a stop the file holds at least 1 MiB (1 << 20 = 1048576 bytes). The next start removes
    // it, which frees that space when the server needs it.
    EXPECT_GE(std::filesystem::file_size(folder / "reserve"), 1u << 20);
    const Host host(folder);
    EXPECT_FALSE(std::filesystem::exists(folder / "reserve"));
}

TEST(Host, RemovesWhatAnInterruptedUploadLeft) {
    const auto folder = NewFolder();
    // Both names end in .new, but only the first has the numbers of an unfinished upload. The
    // ending alone must not be enough to delete a file.
    const auto left = folder / "content/uploads/12.4194303-1.new", ours = folder / "content/uploads/my.new";  // no process has this number
    for (const auto& file : {left, ours}) core::WriteFile(file, "half");
    const Host host(folder);
    EXPECT_FALSE(std::filesystem::exists(left));
    EXPECT_TRUE(std::filesystem::exists(ours));
}

TEST(Settings, WrongValuesNameFileLineAndField) {
    const struct {
        const char *text, *message;
    } cases[] = {
        {"# ours\nport = 70000\n", "servers.conf:2: port: expected a number from 0 to 65535"},
        {"port = 7350 # fine\nuncheckedSignIn = yes", "servers.conf:2: uncheckedSignIn: expected true or false"},
        {"prot = 7350", "servers.conf:1: prot: there is no such setting"},
        {"port", "servers.conf:1: expected \"name = value\""},
    };
    const auto folder = NewFolder();
    for (const auto& c : cases) {
        core::WriteFile(folder / "servers.conf", c.text);
        try {
            Host host(folder);
            ADD_FAILURE() << c.text;
        } catch (const std::runtime_error& e) {
            // The whole text is compared, so the file name without its folder and the order of
            // file, line and field are fixed as well.
            EXPECT_STREQ(e.what(), c.message);
        }
    }
}

}  // namespace
}  // namespace services
