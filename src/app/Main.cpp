// thezarnik: opens the game. "--server ADDRESS" joins the servers of another machine; ./serve prints what to write.
// "--room PANDA" goes straight into the room of that name. "--developer" opens the tools of developers.
#include <algorithm>
#include <cstdio>
#include <cstring>
#include <exception>
#include <filesystem>

#include "app/Game.h"
#include "app/OwnRoom.h"
#include "engine/Frame.h"
#include "engine/draw/Window.h"
#include "engine/sound/Mixer.h"
#include "foundation/settings/CommandLine.h"
#include "foundation/settings/PlayerConfigs.h"

namespace {

// Built content lies beside the folder of the program.
std::filesystem::path FindContent() { return std::filesystem::canonical("/proc/self/exe").parent_path().parent_path() / "content"; }

// As the player left it. The first time, and beside other games on this machine, it is a window of the usual size.
engine::WindowOptions FindWindow() {
    engine::WindowOptions window{.title = "TheZarnik"};
    using key = PlayerConfigs::key;
    if (!OwnRoom::wanted.empty() || !PlayerConfigs::isHasKey(key::screenX)) return window;
    window.width = std::max(PlayerConfigs::GetInt(key::screenX), 320);
    window.height = std::max(PlayerConfigs::GetInt(key::screenY), 240);
    window.isFullScreen = PlayerConfigs::GetBool(key::screenFull);
    return window;
}

}  // namespace

int main(int count, char** words) try {
    Game::Options options{.content = FindContent(), .server = {}};
    CommandLine::BuildType = BuildType::production;
    for (int i = 1; i < count; ++i)
        if (!std::strcmp(words[i], "--developer")) CommandLine::BuildType = BuildType::development;
    for (int i = 1; i + 1 < count; ++i) {
        if (!std::strcmp(words[i], "--server")) options.server = words[i + 1];
        if (!std::strcmp(words[i], "--room")) OwnRoom::wanted = words[i + 1];
    }
    if (!OwnRoom::wanted.empty()) OwnRoom::BecomeGuest();

    if (!engine::OpenWindow(FindWindow())) return 1;  // the log says why
    const Game game(options);
    engine::Mixer::Get().Open();
    while (!engine::HasEnded()) engine::RunFrame();
    return 0;
} catch (const std::exception& e) {
    std::fprintf(stderr, "TheZarnik could not start: %s\n", e.what());
    return 1;
}
