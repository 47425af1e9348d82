// The position of each letter of a text: shaped for its script, broken into lines where the language allows it, and fitted
// into a rectangle. Sizes are in units; y is up and 0 is the top of the text.
#pragma once
#include <limits>

#include "engine/text/Font.h"
#include "engine/text/Markup.h"

namespace engine {

struct TextStyle {
    const Font* font = nullptr;
    float size = 32, lineHeight = 1.25f, spacingX = 0, spacingY = 0;
    float width = std::numeric_limits<float>::infinity();
    float height = std::numeric_limits<float>::infinity();  // more lines than fit are cut off
    std::int32_t maxLines = 0;
    float smallest = 1;  // how far letters may shrink until all fits
    float align = 0;     // 0 left, 0.5 middle, 1 right
    bool isBold = false, hasMarks = true, hasEvenDigits = false;
};

struct PlacedGlyph {
    const FontFace* face;
    std::uint32_t glyph;
    std::int32_t letter;  // index into letters
    float x, y, advance;  // y of the baseline
    float size;
    Color color;
    bool hasColor, isBold;
};

struct TextLine {
    std::size_t firstGlyph, glyphCount;
    std::size_t firstLetter, letterCount;
    float x, baseline, width;
};

struct TextLayout {
    std::vector<Letter> letters;
    std::vector<PlacedGlyph> glyphs;
    std::vector<TextLine> lines;
    Vec2 size;             // of the lines
    float fontSize = 0;    // after shrinking
    float lineHeight = 0;
    std::size_t shownLetters = 0;  // all, unless something was cut off
    bool isCut = false;

    // For carets: the place before a letter, and the letter that stands closest to a place.
    Vec2 GetCaret(std::size_t letter) const;
    std::size_t GetLetterAt(Vec2 place) const;
};

TextLayout LayOutText(std::string_view text, const TextStyle&);

// Marks above and below a letter, and joiners: the caret is never placed before them.
bool JoinsLast(char32_t);

}  // namespace engine
