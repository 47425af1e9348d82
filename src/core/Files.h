// Files are read and replaced whole: no reader ever sees half of one, and a full disk leaves the old file unchanged.
#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace core {

// None when the file is missing or cannot be read.
std::optional<std::string> ReadFile(const std::filesystem::path&);

enum class ReadableBy : std::uint8_t { everyone, owner };
// Writes a temporary file beside the old one, flushes it and renames it; creates the folder if necessary.
// Throws "/home/fox/save.json: No space left on device".
void WriteFile(const std::filesystem::path&, std::string_view bytes, ReadableBy = ReadableBy::everyone);

// Killed programs leave temporary files behind. This removes them, in this folder and below; call it at start-up.
void RemoveUnfinishedFiles(const std::filesystem::path& folder);
// Whether another process with this id runs on this machine.
bool IsOtherProcess(long number);

}  // namespace core
