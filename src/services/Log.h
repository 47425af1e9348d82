// What the servers did: time, service, user id, operation, outcome, duration, one line each.
// Nothing else may enter it: no tokens, names, texts or values. Files turn over at 10 MB and five are kept.
//
// It is written on a thread of its own, so that no call waits for a busy disk.
#pragma once
#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <filesystem>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>

namespace services {

class Clock;

class Log {
public:
    // Without a file, nothing is logged.
    Log() = default;
    Log(const Clock&, std::filesystem::path file);
    ~Log();
    Log(const Log&) = delete;

    void Write(std::string_view service, std::string_view userId, std::string_view operation, std::string_view outcome,
               std::chrono::microseconds duration = {});

    static constexpr std::size_t maxFileBytes = 10 << 20, filesKept = 5;

private:
    void Run();
    void Append(const std::string& lines);
    void Open();
    void TurnOver();

    const Clock* clock = nullptr;
    const std::filesystem::path path;
    std::FILE* file = nullptr;
    std::size_t bytes = 0;

    std::mutex mutex;
    std::condition_variable wake;
    std::string waiting;
    bool isEnding = false;
    std::thread thread;
};

}  // namespace services
