/*
 * Gathers log lines in memory and writes them to the file on a thread of its own. Write() formats
 * an entry and adds it to `waiting` under the mutex; Run() takes the whole batch and hands it to
 * Append(), which turns the files over when needed. After the constructor, only the log's thread
 * touches the file until the destructor has joined it.
 */
#include "services/Log.h"

#include <fcntl.h>
#include <unistd.h>

#include <ctime>

#include "services/Clock.h"

namespace services {

namespace {

// Checked before a line is added, so the text may exceed it by one line.
constexpr std::size_t maxWaiting = 1 << 20;

std::string DateText(Utc now) {
    const std::time_t seconds = std::chrono::floor<std::chrono::seconds>(now).time_since_epoch().count();
    std::tm date{};
    gmtime_r(&seconds, &date);
    char text[40];
    const std::size_t n = std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%S", &date);
    // Relies on Utc counting milliseconds: a count of 1500 ends in "00:00:01.500Z".
    std::snprintf(text + n, sizeof text - n, ".%03dZ", int(now.time_since_epoch().count() % 1000));
    return text;
}

// Keeps an entry on one line, whatever a caller named the operation.
std::string Word(std::string_view text) {
    // An empty field still fills its column, so that the columns of a line keep their places.
    if (text.empty()) return "-";
    std::string word(text.substr(0, 200));
    for (char& c : word)
        if (c <= ' ' || c == 127) c = '_';
    return word;
}

}  // namespace

Log::Log(const Clock& clock, std::filesystem::path file) : clock(&clock), path(std::move(file)) {
    Open();
    thread = std::thread([this] { Run(); });
}

Log::~Log() {
    {
        // Set under the mutex, so that Run() cannot miss it between its check and its sleep.
        const std::lock_guard lock(mutex);
        isEnding = true;
    }
    wake.notify_one();
    if (thread.joinable()) thread.join();
    if (file) std::fclose(file);
}

void Log::Open() {
    const int handle = ::open(path.c_str(), O_CREAT | O_APPEND | O_WRONLY | O_CLOEXEC, 0600);
    file = handle >= 0 ? ::fdopen(handle, "a") : nullptr;
    std::error_code none;
    const auto size = std::filesystem::file_size(path, none);
    // Counts what earlier runs left in the file, so that the size limit holds across restarts.
    bytes = none ? 0 : size;
}

void Log::Write(std::string_view service, std::string_view userId, std::string_view operation, std::string_view outcome,
                std::chrono::microseconds duration) {
    if (!clock) return;
    const std::string line = DateText(clock->Now()) + ' ' + Word(service) + ' ' + Word(userId) + ' ' + Word(operation) + ' ' +
                             Word(outcome) + ' ' + std::to_string(duration.count() / 1000) + "ms\n";
    const std::lock_guard lock(mutex);
    if (waiting.size() > maxWaiting) return;  // the disk has stalled: this entry is lost
    waiting += line;
    wake.notify_one();
}

void Log::Run() {
    for (std::string lines;; lines.clear()) {
        {
            std::unique_lock lock(mutex);
            wake.wait(lock, [&] { return !waiting.empty() || isEnding; });
            // Ends only when nothing is waiting, so entries written before the destructor still
            // reach the file.
            if (waiting.empty()) return;
            // Swapping keeps the lock short: the slow write happens outside it, and Write()
            // doesn't wait for the disk.
            lines.swap(waiting);
        }
        Append(lines);
    }
}

void Log::Append(const std::string& lines) {
    // Turns over before the write, so a batch is never split between two files.
    if (bytes + lines.size() > maxFileBytes) TurnOver();
    if (!file) return;
    // On a full disk, entries are lost and the servers go on.
    if (std::fwrite(lines.data(), 1, lines.size(), file) == lines.size() && std::fflush(file) == 0) bytes += lines.size();
    else std::clearerr(file);
}

// servers.log becomes servers.1.log, and so on; the oldest goes.
void Log::TurnOver() {
    if (file) std::fclose(file);
    const auto old = [&](std::size_t n) {
        return path.parent_path() / (path.stem().string() + '.' + std::to_string(n) + path.extension().string());
    };
    std::error_code ignored;
    // Goes from the oldest down, so that only the oldest is overwritten: with five files, 3
    // becomes 4, 2 becomes 3, 1 becomes 2. Files that don't exist yet only give an ignored error.
    for (std::size_t n = filesKept - 1; n > 1; --n) std::filesystem::rename(old(n - 1), old(n), ignored);
    std::filesystem::rename(path, old(1), ignored);
    Open();
}

}  // namespace services
