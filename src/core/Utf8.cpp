/*
 * Decodes UTF-8 bytes into code points, encodes them back and checks texts. TakeCodePoint does the
 * decoding for both IsUtf8 and ToCodePoints, whose loops end on any input because it moves the
 * index on by at least one byte. AppendCodePoint is the way back, which ToUtf8 applies to each
 * code point in turn.
 */
#include "core/Utf8.h"

#include <cstdint>
#include <cstring>

namespace core {

bool IsUtf8(std::string_view text) {
    for (std::size_t i = 0; i < text.size();) {
        // Most texts have long stretches of letters that need one byte.
        std::uint64_t eight = ~std::uint64_t(0);
        // With fewer than eight bytes left, all bits stay set, so the test below fails and the
        // tail is decoded singly.
        if (text.size() - i >= sizeof eight) std::memcpy(&eight, text.data() + i, sizeof eight);
        if (!(eight & 0x8080'8080'8080'8080)) {
            i += sizeof eight;
            continue;
        }
        const std::size_t from = i;
        // U+FFFD may also be in the text itself, which is valid, so the bytes just read decide.
        if (TakeCodePoint(text, i) == U'\uFFFD' && text.substr(from, i - from) != "\uFFFD") return false;
    }
    return true;
}

char32_t TakeCodePoint(std::string_view text, std::size_t& at) {
    const auto first = static_cast<unsigned char>(text[at++]);
    // -1 marks a byte that can't begin a character; it never equals `taken`, so `least[-1]` isn't
    // read.
    const int more = first < 0x80                    ? 0
                     : first >= 0xC2 && first < 0xE0 ? 1
                     : (first & 0xF0) == 0xE0        ? 2
                     : first >= 0xF0 && first < 0xF5 ? 3
                                                     : -1;
    char32_t c = more <= 0 ? first : first & (0x3F >> more);
    int taken = 0;
    while (taken < more && at < text.size() && (text[at] & 0xC0) == 0x80) {
        c = c << 6 | (text[at++] & 0x3F);
        ++taken;
    }
    static constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};
    // `least` refuses overlong forms: E0 80 80 decodes to 0, below the 0x800 that three bytes
    // need.
    const bool isValid = taken == more && c >= least[more] && c <= 0x10FFFF && (c < 0xD800 || c > 0xDFFF);
    return isValid ? c : U'\uFFFD';
}

std::u32string ToCodePoints(std::string_view text) {
    std::u32string points;
    points.reserve(text.size());
    for (std::size_t i = 0; i < text.size();) points += TakeCodePoint(text, i);
    return points;
}

void AppendCodePoint(std::string& out, char32_t c) {
    if (c < 0x80) out += char(c);
    else if (c < 0x800) {
        out += char(0xC0 | c >> 6);
        out += char(0x80 | (c & 63));
    } else if (c < 0x10000) {
        out += char(0xE0 | c >> 12);
        out += char(0x80 | (c >> 6 & 63));
        out += char(0x80 | (c & 63));
    } else {
        out += char(0xF0 | c >> 18);
        out += char(0x80 | (c >> 12 & 63));
        out += char(0x80 | (c >> 6 & 63));
        out += char(0x80 | (c & 63));
    }
}

std::string ToUtf8(std::u32string_view points) {
    std::string text;
    for (const char32_t c : points) AppendCodePoint(text, c);
    return text;
}

}  // namespace core
