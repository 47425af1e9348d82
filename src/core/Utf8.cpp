#include "core/Utf8.h"

namespace core {

std::u32string ToCodePoints(std::string_view text) {
    std::u32string points;
    points.reserve(text.size());
    for (std::size_t i = 0; i < text.size();) {
        const auto first = static_cast<unsigned char>(text[i++]);
        const int more = first < 0x80 ? 0 : first >= 0xC2 && first < 0xE0 ? 1 : (first & 0xF0) == 0xE0 ? 2 : first >= 0xF0 && first < 0xF5 ? 3 : -1;
        char32_t c = more <= 0 ? first : first & (0x3F >> more);
        int taken = 0;
        while (taken < more && i < text.size() && (text[i] & 0xC0) == 0x80) c = c << 6 | (text[i++] & 0x3F), ++taken;
        static constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};
        const bool isValid = taken == more && c >= least[more] && c <= 0x10FFFF && (c < 0xD800 || c > 0xDFFF);
        points += isValid ? c : U'\uFFFD';
    }
    return points;
}

void AppendCodePoint(std::string& out, char32_t c) {
    if (c < 0x80) out += char(c);
    else if (c < 0x800) out += char(0xC0 | c >> 6), out += char(0x80 | (c & 63));
    else if (c < 0x10000) out += char(0xE0 | c >> 12), out += char(0x80 | (c >> 6 & 63)), out += char(0x80 | (c & 63));
    else out += char(0xF0 | c >> 18), out += char(0x80 | (c >> 12 & 63)), out += char(0x80 | (c >> 6 & 63)), out += char(0x80 | (c & 63));
}

}  // namespace core
