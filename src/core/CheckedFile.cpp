/*
 * Appends the first eight hexadecimal digits of a text's SHA-256, and compares them again on
 * reading.
 */
#include "core/CheckedFile.h"

#include "core/Digest.h"
#include "core/Files.h"

namespace core {

std::string WithCheck(std::string_view bytes) { return std::string(bytes) + Hex(Sha256(bytes)).substr(0, 8); }

std::string ReadChecked(const std::filesystem::path& file, std::size_t length) {
    const std::string text = ReadFile(file).value_or("");
    const std::string bytes = text.substr(0, length);
    // With length 64, only files of 64 or 72 characters can pass; a trailing newline already gives
    // an empty string.
    return bytes.size() == length && (text == bytes || text == WithCheck(bytes)) ? bytes : std::string();
}

std::filesystem::path CopyOf(const std::filesystem::path& file) { return file.string() + ".copy"; }

}  // namespace core
