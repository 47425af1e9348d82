// How long every start but the first takes, from the command to the title. The game's own waits cost only their frames.
#include <benchmark/benchmark.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>

#include "app/Game.h"
#include "engine/Bench.h"
#include "engine/Files.h"
#include "engine/Scene.h"
#include "foundation/settings/PlayerConfigs.h"

namespace {

// In its own process, as players start the game.
bool Start(const std::filesystem::path& folder) {
    const pid_t process = ::fork();
    if (process == 0) {
        (void)!std::freopen("/dev/null", "w", stderr);  // the log
        engine::Bench bench;
        engine::SetWebSender({});
        engine::SetDataFolder(folder);
        PlayerConfigs::SetValue(PlayerConfigs::key::buildType, "Master");
        PlayerConfigs::SetValue(PlayerConfigs::key::language, "EN");
        const Game game({.content = PROJECT_FOLDER "/build/content", .server = {}});
        ::_exit(!bench.RunUntil([] { return engine::FindNode("start") != nullptr; }, 1e6));
    }
    int status = -1;
    ::waitpid(process, &status, 0);
    return status == 0;
}

void CommandToTitle(benchmark::State& state) {
    const auto folder = std::filesystem::temp_directory_path() / ("start-" + std::to_string(::getpid()));
    Start(folder);  // fetches the packages
    for (auto _ : state)
        if (!Start(folder)) state.SkipWithError("the game does not start");
    std::filesystem::remove_all(folder);
}
BENCHMARK(CommandToTitle)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace

BENCHMARK_MAIN();
