// Log messages, from any thread. They go to standard error, or to the writer if one is set. Listeners also get them, always on
// the main thread.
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
