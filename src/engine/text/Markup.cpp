#include "engine/text/Markup.h"

#include "core/Utf8.h"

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
        if (text.starts_with("[b]")) {
            ++bold;
            return 3;
        }
        if (text.starts_with("[/b]")) {
            bold -= bold > 0;
            return 4;
        }
        const std::size_t length = ReadColorMark(text, color);
        if (length) colors.push_back(color);
        return length;
    }
};

}  // namespace

std::string EscapeMarkup(std::string_view text) {
    // An empty mark behind the bracket splits the mark, which is then drawn as it was written.
    std::string out;
    Reader reader;
    for (std::size_t i = 0; i < text.size(); ++i) {
        out += text[i];
        if (text[i] == '[' && reader.TakeMark(text.substr(i))) out += "[b][/b]";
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
        const char32_t code = core::TakeCodePoint(text, i);
        if (code == '\r') continue;
        const bool hasColor = !reader.colors.empty();
        letters.push_back({code, std::int32_t(at), hasColor ? reader.colors.back() : Color{}, hasColor, reader.bold > 0});
    }
    return letters;
}

}  // namespace engine
