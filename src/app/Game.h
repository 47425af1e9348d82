// The whole game, ready to run: all modules started and connected, and its own servers running.
//
//     Game game({.content = "build/content"});
//     engine::OpenWindow({.title = "TheZarnik"});
//     while (!engine::HasEnded()) engine::RunFrame();
#pragma once
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "foundation/settings/ZarnikSetting.h"

namespace services {
class Host;
}
struct Trouble;

class Game {
public:
    struct Options {
        std::filesystem::path content;  // the folder of built content
        std::optional<PlatformService::Platform> platform;  // another edition, for developers; none: as built
        std::string server;             // "192.168.0.7:7350" of another machine; empty: starts its own
    };
    explicit Game(const Options&);
    ~Game();  // after the last frame: closes the game, then the servers, which receive its last saves

    // Its parts, for tools and tests. The first registers every behaviour that templates can name; the second connects the
    // modules with one another.
    static void StartModules(const std::filesystem::path& content);
    static void Introduce();

private:
    void StartServers(const Options&);
    std::optional<Trouble> StartOwnServers(const std::filesystem::path& content);

    std::unique_ptr<services::Host> host;
    std::vector<std::filesystem::path> damaged;  // reported to the player; the next start sets them aside
};
