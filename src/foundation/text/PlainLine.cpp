/*
 * Shortens a text to a number of code points and cleans it for display in one line; invisible ones
 * are erased and control characters become spaces.
 */
#include "foundation/text/PlainLine.h"

#include <algorithm>

#include "core/Utf8.h"

namespace {

constexpr bool IsUnseen(char32_t c) {
    return c == 0xAD || c == 0x61C || c == 0x180E || (c >= 0x200B && c <= 0x200F) || (c >= 0x2028 && c <= 0x202E) ||
           (c >= 0x2060 && c <= 0x206F) || c == 0xFEFF || (c >= 0xFFF9 && c <= 0xFFFB) || (c >= 0xE0000 && c <= 0xE0FFF);
}

}  // namespace

std::string Service::String::PlainLine(std::string_view text, std::size_t letters) {
    constexpr std::size_t longestLetter = 4, unseenAtMost = 4;  // bytes per letter; invisible characters per visible letter
    // Bounds the work for huge inputs: for 10 letters at most 160 bytes are decoded.
    std::u32string line = core::ToCodePoints(text.substr(0, letters * longestLetter * unseenAtMost));
    // Erasing comes before the cut, so that invisible characters don't use up places meant for
    // visible ones.
    std::erase_if(line, IsUnseen);
    if (line.size() > letters) line.resize(letters);
    std::ranges::replace_if(line, [](char32_t c) { return c < U' ' || (c >= 0x7F && c < 0xA0); }, U' ');
    return core::ToUtf8(line);
}
