// Files are read and replaced whole: nobody ever sees half of one, and a full disk leaves the old one as it was.
#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace core {

// None when the file is missing or cannot be read.
std::optional<std::string> ReadFile(const std::filesystem::path&);

enum class ReadableBy : std::uint8_t { everyone, owner };
// Writes beside, flushes and renames; makes the folder. Throws "/home/fox/save.json: No space left on device".
void WriteFile(const std::filesystem::path&, std::string_view bytes, ReadableBy = ReadableBy::everyone);

// A program that is killed leaves the file beside. Its next start removes what lies in this folder and those below.
void RemoveUnfinishedFiles(const std::filesystem::path& folder);
// Whether another program of this number runs on this machine.
bool IsOtherProcess(long number);

}  // namespace core
