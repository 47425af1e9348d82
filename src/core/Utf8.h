// Texts are UTF-8 everywhere; this is for the few places that count or change single characters.
#pragma once
#include <string>
#include <string_view>

namespace core {

// Invalid UTF-8 reads as U+FFFD.
std::u32string ToCodePoints(std::string_view text);
std::string ToUtf8(std::u32string_view);
void AppendCodePoint(std::string& out, char32_t c);
// Whether all of it is valid.
bool IsUtf8(std::string_view text);
// The character that begins at `at`, which moves to the next one.
char32_t TakeCodePoint(std::string_view text, std::size_t& at);

}  // namespace core
