// thezarnik: starts the game. "--server ADDRESS" joins the servers of another machine; ./serve prints the address.
// "--room PANDA" goes straight into the room of that name. "--developer" enables the developers' tools.
#include <algorithm>
#include <cstdio>
#include <cstring>
#include <exception>
#include <filesystem>

#include "app/Game.h"
#include "app/OwnRoom.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/draw/Window.h"
#include "engine/sound/Mixer.h"
#include "foundation/settings/CommandLine.h"
#include "foundation/settings/PlayerConfigs.h"

namespace {

// Built content is beside the program's folder.
std::filesystem::path FindContent() { return std::filesystem::canonical("/proc/self/exe").parent_path().parent_path() / "content"; }

// As the player left it. At the first start, and with --room, a window of the default size.
engine::WindowOptions FindWindow() {
    engine::WindowOptions window{.title = "TheZarnik"};
    using key = PlayerConfigs::key;
    if (!OwnRoom::wanted.empty() || !PlayerConfigs::isHasKey(key::screenX)) return window;
    window.width = std::max(PlayerConfigs::GetInt(key::screenX), 320);
    window.height = std::max(PlayerConfigs::GetInt(key::screenY), 240);
    window.isFullScreen = PlayerConfigs::GetBool(key::screenFull);
    return window;
}

// "--developer --platform WeGame": another edition of the game, with a data folder of its own.
std::optional<PlatformService::Platform> FindEdition(int count, char** words) {
    const std::vector<std::string_view> all(words + 1, words + count);
    const auto named = std::ranges::find(all, "--platform");
    if (CommandLine::BuildType != BuildType::development || named == all.end() || named + 1 == all.end()) return {};
    const auto platform = core::ValueOf<PlatformService::Platform>(named[1]);
    if (!platform) throw std::runtime_error(std::string(named[1]) + " is not a platform");
    engine::SetDataFolder(engine::GetDataFolder() / "platforms" / named[1]);
    return platform;
}

}  // namespace

int main(int count, char** words) try {
    Game::Options options{.content = FindContent(), .platform = {}, .server = {}};
    CommandLine::BuildType = BuildType::production;
    for (int i = 1; i < count; ++i)
        if (!std::strcmp(words[i], "--developer")) CommandLine::BuildType = BuildType::development;
    options.platform = FindEdition(count, words);
    for (int i = 1; i + 1 < count; ++i) {
        if (!std::strcmp(words[i], "--server")) options.server = words[i + 1];
        if (!std::strcmp(words[i], "--room")) OwnRoom::wanted = words[i + 1];
    }
    if (!OwnRoom::wanted.empty()) OwnRoom::BecomeGuest();

    if (!engine::OpenWindow(FindWindow())) return 1;  // the log says why
    engine::SetLogEnabled(CommandLine::BuildType == BuildType::development);
    const Game game(options);
    engine::Mixer::Get().Open();
    while (!engine::HasEnded()) engine::RunFrame();
    return 0;
} catch (const std::exception& e) {
    std::fprintf(stderr, "TheZarnik could not start: %s\n", e.what());
    return 1;
}
