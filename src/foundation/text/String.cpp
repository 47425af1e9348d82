/*
 * Basic text helpers on which the other text functions build, above all Split and ReplaceAll.
 * Texts are UTF-8: some functions work on bytes, which is enough where they look only for ASCII,
 * while others decode code points first. Split returns views into its input, so that input must
 * outlive them. The rest covers e-mail checks, number ranges, hashing, shifting characters and the
 * clipboard.
 */
#include "foundation/text/String.h"

#include <algorithm>
#include <stdexcept>

#include "core/Digest.h"
#include "core/Utf8.h"
#include "engine/Device.h"

namespace Service::String {
namespace {

std::string Without(std::string_view text, std::string_view unwanted) {
    std::string rest(text);
    // Compares single bytes, so unwanted must be ASCII; the bytes of longer UTF-8 characters then
    // never match.
    std::erase_if(rest, [&](char c) { return unwanted.find(c) != unwanted.npos; });
    return rest;
}

}  // namespace

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    while (true) {
        const std::size_t end = text.find(separator);
        // Added before the end test, so there is always at least one part: "a,,b," gives "a", "",
        // "b" and "", and an empty text gives one empty part.
        parts.push_back(text.substr(0, end));
        if (end == text.npos) return parts;
        text.remove_prefix(end + 1);
    }
}

void ReplaceAll(std::string& text, std::string_view from, std::string_view to) {
    std::string done;
    std::size_t at = 0;
    // Goes on behind each match and never searches the inserted text, so removing "()" from "(())"
    // leaves "()". An empty from would match without advancing, so it changes nothing.
    for (std::size_t found; !from.empty() && (found = text.find(from, at)) != text.npos; at = found + from.size())
        done.append(text, at, found - at).append(to);
    if (at) text = done.append(text, at);
}

std::string RemoveSpecialCharater(std::string_view text) { return Without(text, "\n\r\t\v"); }
std::string RemoveSymbolCharater(std::string_view text) { return Without(text, " */\\#&@()<>[]{}+-!?$%^~'\".,:;=_"); }
std::string RemoveTheLastCharacter(std::string_view text) {
    if (text.empty()) throw std::out_of_range("an empty text has no last character");
    std::size_t last = text.size() - 1;
    while (last > 0 && (text[last] & 0xC0) == 0x80) --last;
    // The loop has stepped back over continuation bytes to the first byte of the character, so
    // "aé", three bytes long, becomes "a".
    return std::string(text.substr(0, last));
}

bool validateEmailInput(std::string_view text) {
    // Checks characters only, so an empty or half-typed address passes too. The cast keeps bytes
    // above 127 from becoming negative.
    return std::ranges::all_of(text, [](char c) {
        return CheckCharIsEnglish(static_cast<unsigned char>(c)) || (c >= '0' && c <= '9') ||
               std::string_view("@.-_+").find(c) != std::string_view::npos;
    });
}

bool isEmailValidate(std::string_view text) {
    const std::size_t at = text.find('@'), dot = text.rfind('.');
    // Must come before the lines below, which count on the "@" standing before the last dot;
    // otherwise the length dot - at - 1 would wrap around.
    if (!validateEmailInput(text) || at == text.npos || dot == text.npos || at > dot) return false;
    const std::string_view beforeDot = text.substr(0, dot);
    // Without an earlier dot, npos + 1 wraps to 0 and the label is the whole text before the dot.
    // It is empty for two dots in a row at the end, as in "a@b..c".
    const std::string_view label = beforeDot.substr(beforeDot.rfind('.') + 1);
    const bool isOneAt = text.find('@', at + 1) == text.npos;
    const bool hasDomain = text.substr(at + 1, dot - at - 1).find_first_not_of('.') != text.npos;
    return isOneAt && hasDomain && !label.empty() && dot + 1 < text.size() && text.substr(0, at).find_first_not_of('.') != text.npos;
}

std::vector<double> PassStringToRange(std::string_view text) {
    const std::size_t open = text.find('['), close = text.rfind(']');
    if (open != text.npos && close != text.npos && open < close) text = text.substr(open + 1, close - open - 1);
    std::vector<double> numbers;
    if (text.empty()) return numbers;
    // An unreadable part becomes 0 and isn't skipped, so later numbers keep their position:
    // "[1/x/3]" gives 1, 0, 3.
    for (const std::string_view part : Split(text, '/')) numbers.push_back(ReadGroupedNumber(part).value_or(0));
    return numbers;
}

std::string PassRangeToString(const std::vector<double>& numbers) {
    std::string text = "[";
    for (const double n : numbers) {
        // A size of 1 means that only the bracket is there, so the first number gets no slash.
        if (text.size() > 1) text += '/';
        core::AppendNumberText(text, n);
    }
    return text += ']';
}

std::string ComputeSha256Hash(std::string_view rawData) { return core::Hex(core::Sha256(rawData)); }

std::string EncodeString(std::string_view text, std::int32_t key, EncodeStringType type) {
    constexpr std::int32_t curveLength = 7;
    std::string shifted;
    std::int32_t step = 0;
    for (const char32_t c : core::ToCodePoints(text)) {
        // The curve's extra step runs from 0 to 6 and repeats, and follows the sign of the key, so
        // a negative key undoes its positive one: "aaa" with key 3 becomes "def", and with -3
        // "aaa" again. The 64-bit sum can't overflow.
        const std::int64_t code = std::int64_t(c) + key + (type == EncodeStringType::curve ? (key < 0 ? -step : step) : 0);
        // Negative codes, those above the Unicode range and surrogates have no valid UTF-8 form.
        if (code < 0 || code > 0x10FFFF || (code >= 0xD800 && code < 0xE000)) throw std::invalid_argument("a shifted character is invalid");
        core::AppendCodePoint(shifted, char32_t(code));
        step = (step + 1) % curveLength;
    }
    return shifted;
}

void Copy(const std::string& messge) { engine::GetDevice().writeClipboard(messge); }

std::vector<std::int32_t> StringToASCII(std::string_view text) {
    // Yields one number for each code point, not for each byte, so values can exceed 127.
    const std::u32string points = core::ToCodePoints(text);
    return {points.begin(), points.end()};
}
std::string ASCIItoString(std::int32_t code) {
    std::string text;
    // Takes a code point, so the result can be several bytes long.
    core::AppendCodePoint(text, char32_t(code));
    return text;
}

}  // namespace Service::String
