// A short secret in a file, followed by a check that reveals damage. Callers write it into two files, so that either can repair
// the other.
//
//     core::WriteFile(file, core::WithCheck(key), core::ReadableBy::owner);
//     std::string key = core::ReadChecked(file, 64);
#pragma once
#include <filesystem>
#include <string>
#include <string_view>

namespace core {

std::string WithCheck(std::string_view bytes);
// Empty when the file is missing or damaged. Files without a check are from older versions.
std::string ReadChecked(const std::filesystem::path&, std::size_t length);
std::filesystem::path CopyOf(const std::filesystem::path&);  // the second file, beside the first

}  // namespace core
