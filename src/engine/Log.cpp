/*
 * Writes a message in two stages. The line goes out at once on the calling thread, under the lock,
 * so lines don't mix. Then the listeners are told: directly on the main thread, or through Post()
 * from another, in which case they hear of it when the posted calls run.
 */
#include "engine/Log.h"

#include <cstdio>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/Frame.h"

namespace engine {
namespace {

struct State {
    std::mutex mutex;
    bool isEnabled = true;
    std::function<void(const std::string&)> writer;
    std::uint32_t lastId = 0;
    std::vector<std::pair<std::uint32_t, LogListener>> listeners;
};
State& Get() {
    // Never destroyed, so late threads can still log while the program exits.
    static auto* state = new State;
    return *state;
}

// Static initialisation runs on the thread that later enters main().
const std::thread::id mainThread = std::this_thread::get_id();

// Calls a copy of the list without the lock, so a listener may add or remove listeners. One
// removed meanwhile still gets this message.
void Tell(LogLevel level, const std::string& text) {
    std::vector<std::pair<std::uint32_t, LogListener>> listeners;
    {
        std::lock_guard lock(Get().mutex);
        listeners = Get().listeners;
    }
    for (auto& [id, listener] : listeners) listener(level, text);
}

void Write(LogLevel level, std::string_view text) {
    // Indexed by LogLevel, so it must keep the order of that enum.
    static constexpr const char* marks[] = {"", "warning: ", "error: "};
    {
        std::lock_guard lock(Get().mutex);
        // Switching the log off silences the listeners too.
        if (!Get().isEnabled) return;
        // The writer runs under the lock, which isn't recursive: it must not log or call the
        // functions below.
        if (Get().writer) Get().writer(marks[int(level)] + std::string(text));
        else std::fprintf(stderr, "%s%.*s\n", marks[int(level)], int(text.size()), text.data());
    }
    // The text is copied because the caller's view may be gone when the posted call runs.
    if (std::this_thread::get_id() == mainThread) Tell(level, std::string(text));
    else Post([level, text = std::string(text)] { Tell(level, text); });
}

}  // namespace

void LogInfo(std::string_view text) { Write(LogLevel::info, text); }
void LogWarning(std::string_view text) { Write(LogLevel::warning, text); }
void LogError(std::string_view text) { Write(LogLevel::error, text); }

void SetLogEnabled(bool on) {
    std::lock_guard lock(Get().mutex);
    Get().isEnabled = on;
}
bool IsLogEnabled() {
    std::lock_guard lock(Get().mutex);
    return Get().isEnabled;
}
void SetLogWriter(std::function<void(const std::string&)> writer) {
    std::lock_guard lock(Get().mutex);
    Get().writer = std::move(writer);
}
std::uint32_t AddLogListener(LogListener listener) {
    std::lock_guard lock(Get().mutex);
    // Ids start at 1.
    Get().listeners.emplace_back(++Get().lastId, std::move(listener));
    return Get().lastId;
}
void RemoveLogListener(std::uint32_t id) {
    std::lock_guard lock(Get().mutex);
    std::erase_if(Get().listeners, [id](const auto& l) { return l.first == id; });
}

}  // namespace engine
