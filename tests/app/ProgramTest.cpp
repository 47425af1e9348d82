// The program as it is started by hand, on a machine without a screen.
#include <gmock/gmock.h>

#include <cstdio>

#include "ProjectPaths.h"
#include "core/Files.h"

namespace {

struct Said {
    std::string text;
    int status = -1;
};

Said Start(const std::string& surroundings) {
    FILE* said = ::popen(("env -i XDG_RUNTIME_DIR=/tmp " + surroundings + " " GAME_PROGRAM " 2>&1").c_str(), "r");
    Said all;
    for (char piece[256]; std::fgets(piece, sizeof piece, said);) all.text += piece;
    all.status = ::pclose(said);
    return all;
}

TEST(ProgramTest, WithoutAScreenItSaysSoInOneLine) {
    const Said said = Start("HOME=/tmp");
    EXPECT_EQ(said.text, "error: no screen is connected; start the game from a desktop session\n");
    EXPECT_NE(said.status, 0);
}

// The game doesn't contain what only ./serve and tools/record need.
TEST(ProgramTest, TheAlternativeBackEndIsLeftOut) {
    const std::string program = core::ReadFile(GAME_PROGRAM).value_or("");
    EXPECT_NE(program.find("NakamaService"), program.npos) << "names can be found in it";
    for (const char* name : {"ParseService", "ParseUtility", "ObjectCalls", "ObjectServer"})
        EXPECT_EQ(program.find(name), program.npos) << name;
}

}  // namespace
