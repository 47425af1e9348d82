// The whole game, ready to run: every module started and introduced to the others, its own servers running.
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
        std::optional<PlatformService::Platform> platform;  // developers open the game's other editions; none: as it was built
        std::string server;             // "192.168.0.7:7350" of another machine; empty: the game brings its own
    };
    explicit Game(const Options&);
    ~Game();  // after the last frame: closes the game, then the servers that it saved to

    // The parts of it, for tools and tests. The first knows every behaviour that a template may name; the second fills in
    // what the rooms of the house ask of one another.
    static void StartModules(const std::filesystem::path& content);
    static void Introduce();

private:
    void StartServers(const Options&);
    std::optional<Trouble> StartOwnServers(const std::filesystem::path& content);

    std::unique_ptr<services::Host> host;
    std::vector<std::filesystem::path> damaged;  // the player has been told; the next start does without them
};
