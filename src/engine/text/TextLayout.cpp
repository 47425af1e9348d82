/*
 * Turns marked text into placed glyphs. LayOutText reads the marks, shapes the letters once at
 * size 1 with HarfBuzz, and lets Breaker try sizes and widths on that result without shaping
 * again. FindSize picks the size, KeepParts and Balance may move the line ends of short texts, and
 * a last loop computes positions. Shaper and Breaker hold references to the letters, glyphs and
 * style, which must stay in place until the loop is done. GetCaret and GetLetterAt work on the
 * finished layout.
 */
#include "engine/text/TextLayout.h"

#include <hb.h>

#include "engine/text/FontFace.h"
#include "engine/text/LineBreaks.h"

namespace engine {
namespace {

constexpr float evenDigit = 0.57f;     // width of every digit where they must not jitter
constexpr float shrinkBeforeWrap = 0.8f;

bool IsDigit(char32_t c) { return c >= '0' && c <= '9'; }
bool EndsSentence(char32_t c) { return std::u32string_view(U".!?…。！？").find(c) != std::u32string_view::npos; }
bool EndsPart(char32_t c) { return EndsSentence(c) || std::u32string_view(U",;:，、；：").find(c) != std::u32string_view::npos; }
bool IsBlank(char32_t c) { return c == ' ' || c == '\n' || c == 0x3000; }

// A glyph for letters of size 1, before lines are made.
struct Shaped {
    const FontFace* face;
    std::uint32_t glyph;
    std::int32_t letter;
    float x, y, advance, scale;
};

class Shaper {
public:
    Shaper(const std::vector<Letter>& l, const TextStyle& s) : letters(l), style(s), buffer(hb_buffer_create()) {}
    ~Shaper() { hb_buffer_destroy(buffer); }

    std::vector<Shaped> Shape() {
        const auto& parts = style.font->GetParts();
        if (parts.empty()) return {};
        std::size_t from = 0, part = 0;
        for (std::size_t i = 0; i < letters.size(); ++i) {
            const char32_t c = letters[i].code;
            // Blanks don't end a run, and a mark stays with its letter if that font part has it;
            // otherwise words and accents would be shaped in pieces. At the start of a run, part
            // is not yet chosen for this letter.
            const bool staysWithLast = i > from && (JoinsLast(c) || IsBlank(c)) && (IsBlank(c) || parts[part].face->Has(c));
            const std::size_t wanted = staysWithLast ? part : style.font->FindPart(c);
            if (i > from && wanted != part) {
                ShapeRun(from, i, parts[part]);
                from = i;
            }
            part = wanted;
        }
        if (from < letters.size()) ShapeRun(from, letters.size(), parts[part]);
        // Moves the result out, so Shape is good for one call.
        return std::move(shaped);
    }

private:
    void ShapeRun(std::size_t from, std::size_t to, const Font::Part& part) {
        hb_buffer_clear_contents(buffer);
        // The index in the whole text is the cluster number, which leads from a glyph back to its
        // letter. A newline is shaped as a space but keeps its glyph, because Break looks for it.
        for (std::size_t i = from; i < to; ++i) hb_buffer_add(buffer, letters[i].code == '\n' ? ' ' : letters[i].code, unsigned(i));
        hb_buffer_set_content_type(buffer, HB_BUFFER_CONTENT_TYPE_UNICODE);
        hb_buffer_guess_segment_properties(buffer);
        // Set after the guess, which would choose a direction by script. The line code needs
        // glyphs in the order of their letters.
        hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
        hb_shape(part.face->GetShaper(), buffer, nullptr, 0);
        unsigned count = 0;
        const hb_glyph_info_t* info = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* place = hb_buffer_get_glyph_positions(buffer, &count);
        const float unit = part.scale / part.face->GetUnits();
        for (unsigned i = 0; i < count; ++i) {
            const char32_t code = letters[info[i].cluster].code;
            Shaped s{part.face,
                     info[i].codepoint,
                     std::int32_t(info[i].cluster),
                     float(place[i].x_offset) * unit,
                     float(place[i].y_offset) * unit,
                     float(place[i].x_advance) * unit,
                     part.scale};
            // A digit with advance 0.41 moves right by 0.08 and then takes 0.57, so it stands in
            // the middle of its place.
            if (style.hasEvenDigits && IsDigit(code)) {
                s.x += (evenDigit - s.advance) / 2;
                s.advance = evenDigit;
            }
            if (code == '\n') s.advance = 0;
            shaped.push_back(s);
        }
    }

    const std::vector<Letter>& letters;
    const TextStyle& style;
    hb_buffer_t* buffer;
    std::vector<Shaped> shaped;
};

// Breaks shaped letters into lines for one size.
class Breaker {
public:
    struct Line {
        std::size_t from, to;  // glyphs; blanks at its end count, but have no width
        float width;
    };

    Breaker(const std::vector<Letter>& l, const std::vector<Shaped>& s, const TextStyle& t)
        : letters(l), shaped(s), style(t), breaks(FindLineBreaks(l)) {}

    float Advance(std::size_t glyph, float size) const {
        // Spacing is in units and doesn't grow with the size. It follows the last glyph of a
        // letter, and a glyph without advance, such as a newline, gets none.
        const bool endsLetter = glyph + 1 == shaped.size() || shaped[glyph + 1].letter != shaped[glyph].letter;
        return shaped[glyph].advance * size + (endsLetter && shaped[glyph].advance > 0 ? style.spacingX : 0);
    }

    // The width of the widest paragraph in one line.
    float NaturalWidth(float size) const {
        float widest = 0, width = 0;
        for (std::size_t i = 0; i < shaped.size(); ++i) {
            if (CodeOf(i) == '\n') width = 0;
            else widest = std::max(widest, width += Advance(i, size));
        }
        return widest;
    }

    // Lines for one size; hasSplit tells that a word was too long and had to be cut.
    std::vector<Line> Break(float size, std::size_t mostLines, bool& hasSplit) const {
        return Break(size, mostLines, hasSplit, style.width, false);
    }
    // keepsParts: lines only end after spaces, commas and the like.
    std::vector<Line> Break(float size, std::size_t mostLines, bool& hasSplit, float most, bool keepsParts) const {
        std::vector<Line> lines;
        std::size_t from = 0;
        hasSplit = false;
        while (from < shaped.size()) {
            const bool isLast = lines.size() + 1 == mostLines;
            std::size_t to = from, lastBreak = from;
            float width = 0;
            bool endsParagraph = false;
            for (; to < shaped.size(); ++to) {
                if (to > from && IsStart(to) && breaks[std::size_t(shaped[to].letter)] && (!keepsParts || IsBehindPart(to))) lastBreak = to;
                // The newline belongs to the line that it ends, so a text ending in one gets no
                // empty line after it.
                if (CodeOf(to) == '\n') {
                    ++to;
                    endsParagraph = true;
                    break;
                }
                width += Advance(to, size);
                // The small tolerance absorbs rounding, and blanks may stick out. A line takes at
                // least one glyph however narrow it is, or the loop would not end.
                if (width > most + 0.01f && !IsBlank(CodeOf(to)) && to > from) break;
            }
            if (to < shaped.size() && !endsParagraph) {
                if (lastBreak > from && !isLast) to = lastBreak;
                else {
                    hasSplit = true;
                    while (to > from + 1 && !IsStart(to)) --to;
                }
            }
            lines.push_back({from, to, Width(from, to, size)});
            from = to;
            if (isLast) break;
        }
        return lines;
    }

    bool IsSentence() const { return !letters.empty() && (EndsSentence(letters.back().code) || IsThaiSentence()); }
    // No line except the last ends within a group that belongs together.
    bool EndsWell(const std::vector<Line>& lines) const {
        // Needs at least one line, since it stops before the last.
        return std::all_of(lines.begin(), lines.end() - 1, [this](const Line& line) { return IsBehindPart(line.to); });
    }

    char32_t CodeOf(std::size_t glyph) const { return letters[std::size_t(shaped[glyph].letter)].code; }

private:
    // Looks at the glyph before, so the number must not be 0.
    bool IsBehindPart(std::size_t glyph) const { return IsBlank(CodeOf(glyph - 1)) || EndsPart(CodeOf(glyph - 1)); }
    // Thai sentences have no punctuation at their end. They differ from names by their length and their spaces.
    bool IsThaiSentence() const {
        constexpr std::size_t longestName = 24;
        const auto isThai = [](const Letter& l) { return l.code >= 0xE00 && l.code < 0xE80; };
        return letters.size() > longestName && isThai(letters.back()) &&
               std::ranges::any_of(letters, [](const Letter& l) { return IsBlank(l.code); });
    }
    bool IsStart(std::size_t glyph) const { return glyph == 0 || shaped[glyph].letter != shaped[glyph - 1].letter; }
    float Width(std::size_t from, std::size_t to, float size) const {
        while (to > from && IsBlank(CodeOf(to - 1))) --to;
        float width = 0;
        for (std::size_t i = from; i < to; ++i) width += Advance(i, size);
        // The spacing behind the last letter doesn't count: three letters of 10 with spacing 2 are
        // 34 wide.
        return to > from ? width - style.spacingX : 0;
    }

    const std::vector<Letter>& letters;
    const std::vector<Shaped>& shaped;
    const TextStyle& style;
    std::vector<bool> breaks;
};

std::size_t CountFittingLines(const TextStyle& style, float size) {
    const float step = size * style.lineHeight + style.spacingY;
    // The first line needs 1.15 times the size, further lines one step each. Size 32 with step 40
    // in a height of 100 gives 2.58, so two lines. The clamp leaves at least one line and keeps
    // the conversion to an integer in range.
    const float fitting = std::isinf(style.height) || step <= 0
                              ? 1e6f
                              : (style.height - size * 1.15f + step) / step;  // the last line's descenders may stick out
    const std::size_t most = std::size_t(std::clamp(fitting, 1.f, 1e6f));
    return style.maxLines > 0 ? std::min(most, std::size_t(style.maxLines)) : most;
}

// The largest size at which all fits, or the smallest allowed.
float FindSize(const Breaker& breaker, const TextStyle& style, std::size_t glyphs) {
    const float natural = breaker.NaturalWidth(style.size);
    if (natural <= style.width && std::isinf(style.height) && !style.maxLines) return style.size;
    const auto fits = [&](float size) {
        // Needed because CountFittingLines grants one line even when the height is too small for
        // it.
        if (size > style.height + 0.5f) return false;
        bool hasSplit = false;
        const auto lines = breaker.Break(size, CountFittingLines(style, size), hasSplit);
        // Both checks are needed: lines that run out right after a newline leave glyphs over
        // without a split. An empty text has no last line to ask.
        return !hasSplit && (glyphs == 0 || lines.back().to == glyphs);
    };
    // Names shrink a little rather than take two lines; sentences take more lines if there is room.
    const bool isWrapping = style.width / natural < shrinkBeforeWrap || (breaker.IsSentence() && CountFittingLines(style, style.size) > 1);
    if (fits(style.size) && (natural <= style.width || isWrapping)) return style.size;
    // Width grows with size, so 240 in 200 turns size 32 into 26.64. The factor 0.999 leaves room
    // for rounding, and fits checks the result because spacing doesn't shrink.
    const float inOneLine = style.size * style.width / std::max(natural, 1.f) * 0.999f;
    if (inOneLine >= style.size * std::max(shrinkBeforeWrap, style.smallest) && fits(inOneLine)) return inOneLine;
    // Starts again at full size with as many lines as fit, so a name too long for one line may
    // wrap after all. Size 32 goes down in steps of 0.8. The smallest size is returned even if the
    // text doesn't fit; LayOutText then cuts it.
    float size = style.size;
    while (size > style.size * style.smallest && !fits(size)) size -= std::max(0.5f, style.size / 40);
    return std::max(size, style.size * style.smallest);
}

// In scripts without spaces between words, lines that end after a comma are better than full ones, unless there are more of them.
std::vector<Breaker::Line> KeepParts(const Breaker& breaker, std::vector<Breaker::Line> lines, float size, float width) {
    if (breaker.EndsWell(lines)) return lines;
    bool hasSplit = false;
    // One line more than before is allowed, so that a result that needs it shows up and is
    // refused.
    auto better = breaker.Break(size, lines.size() + 1, hasSplit, width, true);
    return !hasSplit && better.size() == lines.size() ? better : lines;
}

// Two or three centred lines look best when they are about equally long.
std::vector<Breaker::Line> Balance(const Breaker& breaker, std::vector<Breaker::Line> lines, float size, float width) {
    const bool keepsParts = breaker.EndsWell(lines);
    // Halves the range between an equal share and the full width, looking for the narrowest width
    // that needs no more lines. For 320 and two lines it starts at 160 to 320 and ends within 2.5.
    // Lines are replaced by successful tries alone, and keepsParts preserves what KeepParts
    // achieved.
    float low = width / float(lines.size()), high = width;
    for (int i = 0; i < 6; ++i) {
        const float middle = (low + high) / 2;
        bool hasSplit = false;
        auto narrower = breaker.Break(size, lines.size() + 1, hasSplit, middle, keepsParts);
        if (hasSplit || narrower.size() > lines.size()) low = middle;
        else {
            high = middle;
            lines = std::move(narrower);
        }
    }
    return lines;
}

}  // namespace

bool JoinsLast(char32_t c) {
    // Combining accents, Thai vowels and tones above or below, the joiner and variation selectors.
    // 0xE32 and 0xE33 are left out because they take their own place in the line.
    return (c >= 0x300 && c < 0x370) || (c >= 0xE31 && c < 0xE3B && c != 0xE32 && c != 0xE33) || (c >= 0xE47 && c < 0xE4F) || c == 0x200D ||
           (c >= 0xFE00 && c < 0xFE10);
}

TextLayout LayOutText(std::string_view text, const TextStyle& given) {
    TextStyle style = given;
    if (!style.font) style.font = Font::Default();
    TextLayout layout;
    layout.letters = ReadMarkup(text, style.hasMarks);
    const auto shaped = Shaper(layout.letters, style).Shape();
    const Breaker breaker(layout.letters, shaped, style);

    const float size = style.smallest < 1 ? FindSize(breaker, style, shaped.size()) : style.size;
    bool hasSplit = false;
    auto lines = breaker.Break(size, CountFittingLines(style, size), hasSplit);
    const bool isCut = !lines.empty() && lines.back().to < shaped.size();
    // A cut text keeps its full lines, since narrower ones would show less of it.
    if (!isCut && !hasSplit && lines.size() > 1 && lines.size() < 4) {
        lines = KeepParts(breaker, std::move(lines), size, style.width);
        if (style.align == 0.5f) lines = Balance(breaker, std::move(lines), size, style.width);
    }
    layout.fontSize = size;
    layout.lineHeight = size * style.lineHeight + style.spacingY;
    for (const auto& line : lines) layout.size.x = std::max(layout.size.x, line.width);
    // Spacing lies between lines, not after the last. Two lines of size 32 with line height 1.25
    // and spacing 4 are 84 high; an empty text counts as one line.
    layout.size.y = float(std::max<std::size_t>(lines.size(), 1)) * layout.lineHeight - style.spacingY;

    const float capHeight = style.font->GetParts().empty() ? 0.7f : style.font->GetParts()[0].face->GetCapHeight();
    float middle = -size * style.lineHeight / 2;
    // At size 32, line height 1.25 and capitals of 0.7, the first middle is -20 and its baseline
    // -31.2.
    for (const auto& line : lines) {
        // Capitals are centred vertically in their line, which looks right on buttons.
        const float baseline = middle - size * capHeight / 2;
        // Aligned within the widest line, not within the width of the style.
        float x = (layout.size.x - line.width) * style.align;
        const std::size_t firstLetter = line.from < line.to ? std::size_t(shaped[line.from].letter) : layout.letters.size();
        // Ends where the next line's first letter begins, so letters swallowed by a ligature still
        // belong to this line.
        const std::size_t endLetter = line.to < shaped.size() ? std::size_t(shaped[line.to].letter) : layout.letters.size();
        layout.lines.push_back({layout.glyphs.size(), line.to - line.from, firstLetter, endLetter - firstLetter, x, baseline, line.width});
        for (std::size_t i = line.from; i < line.to; ++i) {
            const Shaped& s = shaped[i];
            const Letter& letter = layout.letters[std::size_t(s.letter)];
            const float advance = breaker.Advance(i, size);
            layout.glyphs.push_back({s.face, s.glyph, s.letter, x + s.x * size, baseline + s.y * size, advance, size * s.scale,
                                     letter.color, letter.hasColor, letter.isBold || style.isBold});
            x += advance;
        }
        middle -= layout.lineHeight;
        layout.shownLetters = endLetter;
    }
    layout.isCut = layout.shownLetters < layout.letters.size();
    return layout;
}

Vec2 TextLayout::GetCaret(std::size_t letter) const {
    if (lines.empty()) return {0, -lineHeight / 2};
    const TextLine* line = &lines.back();
    for (const TextLine& l : lines)
        if (letter < l.firstLetter + l.letterCount || (&l == &lines.back())) {
            line = &l;
            break;
        }
    float x = line->x;
    for (std::size_t i = 0; i < line->glyphCount; ++i) {
        const PlacedGlyph& g = glyphs[line->firstGlyph + i];
        // Adds up the glyphs of earlier letters. For a letter inside a ligature the caret stands
        // behind the whole glyph.
        if (std::size_t(g.letter) >= letter) break;
        x += g.advance;
    }
    return {x, -float(line - lines.data()) * lineHeight - lineHeight / 2};
}

std::size_t TextLayout::GetLetterAt(Vec2 place) const {
    if (lines.empty()) return 0;
    // Places above or below the text count as the first or last line.
    const auto row = std::size_t(std::clamp(-place.y / std::max(lineHeight, 1.f), 0.f, float(lines.size() - 1)));
    const TextLine& line = lines[row];
    float x = line.x;
    for (std::size_t i = 0; i < line.glyphCount; ++i) {
        const PlacedGlyph& g = glyphs[line.firstGlyph + i];
        // The left half of a glyph gives its letter, the right half the next: with two glyphs 20
        // wide from 0, 8 gives the first and 12 the second.
        if (place.x < x + g.advance / 2) return std::size_t(g.letter);
        x += g.advance;
    }
    return line.firstLetter + line.letterCount;
}

}  // namespace engine
