// Lines for the people who look after the game, from any thread. They go to standard error, or to the writer that is set, and to
// every listener; those hear them on the main thread.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace engine {

enum class LogLevel : std::uint8_t { info, warning, error };

void LogInfo(std::string_view);
void LogWarning(std::string_view);
void LogError(std::string_view);

void SetLogEnabled(bool);
bool IsLogEnabled();
void SetLogWriter(std::function<void(const std::string& line)>);  // called on any thread, one line at a time; none: standard error
using LogListener = std::function<void(LogLevel, const std::string&)>;
std::uint32_t AddLogListener(LogListener);
void RemoveLogListener(std::uint32_t);

}  // namespace engine
