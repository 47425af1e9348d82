#include "engine/text/Markup.h"

namespace engine {
namespace {

int HexDigit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}

// "[RRGGBB]" or "[RRGGBBAA]" at the start of the text; its length, or 0.
std::size_t ReadColorMark(std::string_view text, Color& color) {
    const std::size_t end = text.find(']');
    if (end != 7 && end != 9) return 0;
    float parts[4] = {0, 0, 0, 1};
    for (std::size_t i = 1; i < end; i += 2) {
        const int high = HexDigit(text[i]), low = HexDigit(text[i + 1]);
        if (high < 0 || low < 0) return 0;
        parts[i / 2] = float(high * 16 + low) / 255;
    }
    color = {parts[0], parts[1], parts[2], parts[3]};
    return end + 1;
}

struct Reader {
    std::vector<Color> colors;
    int bold = 0;

    // Length of the mark at the start of the text, or 0 when there is none.
    std::size_t TakeMark(std::string_view text) {
        Color color;
        if (text.starts_with("[-]")) {
            if (!colors.empty()) colors.pop_back();
            return 3;
        }
        if (text.starts_with("[b]")) return ++bold, 3;
        if (text.starts_with("[/b]")) return bold -= bold > 0, 4;
        const std::size_t length = ReadColorMark(text, color);
        if (length) colors.push_back(color);
        return length;
    }
};

// Reads one letter and moves on; what is damaged gives U+FFFD for its first byte.
char32_t TakeCodePoint(std::string_view text, std::size_t& at) {
    const auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
    const unsigned first = byte(at++);
    if (first < 0x80) return first;
    const int more = first >= 0xF0 && first < 0xF5 ? 3 : first >= 0xE0 ? (first < 0xF0 ? 2 : 0) : first >= 0xC2 ? 1 : 0;
    if (!more) return 0xFFFD;
    char32_t code = first & (0x3Fu >> more);
    for (int i = 0; i < more; ++i) {
        const unsigned next = byte(at + std::size_t(i));
        if ((next & 0xC0) != 0x80) return 0xFFFD;
        code = code << 6 | (next & 0x3F);
    }
    constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
    if (code < smallest[more] || code > 0x10FFFF || (code >= 0xD800 && code < 0xE000)) return 0xFFFD;
    at += std::size_t(more);
    return code;
}

}  // namespace

std::string EscapeMarkup(std::string_view text) {
    // A mark that is cut in two by an empty one is drawn as it was written.
    std::string out;
    Reader reader;
    for (std::size_t i = 0; i < text.size(); ++i) {
        out += text[i];
        if (text[i] == '[' && reader.TakeMark(text.substr(i))) out += "[b][/b]";
    }
    return out;
}

std::string StripMarkup(std::string_view text) {
    std::string out;
    Reader reader;
    for (std::size_t i = 0; i < text.size();) {
        const std::size_t mark = text[i] == '[' ? reader.TakeMark(text.substr(i)) : 0;
        if (!mark) out += text[i];
        i += mark ? mark : 1;
    }
    return out;
}

std::vector<Letter> ReadMarkup(std::string_view text, bool hasMarks) {
    std::vector<Letter> letters;
    letters.reserve(text.size());
    Reader reader;
    for (std::size_t i = 0; i < text.size();) {
        if (const std::size_t mark = hasMarks && text[i] == '[' ? reader.TakeMark(text.substr(i)) : 0) {
            i += mark;
            continue;
        }
        const std::size_t at = i;
        const char32_t code = TakeCodePoint(text, i);
        if (code == '\r') continue;
        const bool hasColor = !reader.colors.empty();
        letters.push_back({code, std::int32_t(at), hasColor ? reader.colors.back() : Color{}, hasColor, reader.bold > 0});
    }
    return letters;
}

std::vector<char32_t> ToCodePoints(std::string_view text) {
    std::vector<char32_t> codes;
    codes.reserve(text.size());
    for (std::size_t i = 0; i < text.size();) codes.push_back(TakeCodePoint(text, i));
    return codes;
}

void AppendCodePoint(std::string& text, char32_t c) {
    if (c < 0x80) {
        text += char(c);
    } else if (c < 0x800) {
        text += {char(0xC0 | c >> 6), char(0x80 | (c & 0x3F))};
    } else if (c < 0x10000) {
        text += {char(0xE0 | c >> 12), char(0x80 | (c >> 6 & 0x3F)), char(0x80 | (c & 0x3F))};
    } else {
        text += {char(0xF0 | c >> 18), char(0x80 | (c >> 12 & 0x3F)), char(0x80 | (c >> 6 & 0x3F)), char(0x80 | (c & 0x3F))};
    }
}

std::size_t CountCodePoints(std::string_view text) {
    std::size_t count = 0;
    for (std::size_t i = 0; i < text.size(); ++count) TakeCodePoint(text, i);
    return count;
}

}  // namespace engine
