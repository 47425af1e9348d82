#include "services/Host.h"

#include "core/Files.h"
#include "services/TestHost.h"

namespace services {
namespace {

TEST(Host, ASecondGameUsesTheServersThatRunAndStartsItsOwnWhenTheyAreGone) {
    const auto folder = NewFolder();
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
    settings.port = 0;
    const std::string fingerprint = Host(folder, settings).Fingerprint();
    EXPECT_EQ(fingerprint.size(), 64u);
    EXPECT_EQ(Host(folder, settings).Fingerprint(), fingerprint);
    using std::filesystem::perms;
    EXPECT_EQ(std::filesystem::status(folder).permissions(), perms::owner_all);
    const Host host(folder, settings);
    for (const char* own : {"key.pem", "game.key", "game.db", "operators.sock"}) EXPECT_EQ(std::filesystem::status(folder / own).permissions(), perms::owner_read | perms::owner_write) << own;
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
            EXPECT_STREQ(e.what(), c.message);
        }
    }
}

}  // namespace
}  // namespace services
