/*
 * Checks text at three levels: how markup and damaged UTF-8 become letters with colours, where a
 * text of limited width breaks into lines, and how a label cuts, shrinks or grows around what it
 * shows. Seen and Lines turn the results of ReadMarkup and LayOutText back into UTF-8, so that
 * cases compare plain strings. The widths passed in were chosen for these words at size 30, so
 * another font or size would move the breaks.
 */
#include <gtest/gtest.h>

#include "core/Utf8.h"
#include "engine/text/TextLayout.h"
#include "engine/widgets/Label.h"

namespace {

using namespace engine;

std::string Seen(std::string_view written) {
    std::string seen;
    for (const Letter& letter : ReadMarkup(written)) core::AppendCodePoint(seen, letter.code);
    return seen;
}

TEST(Markup, OnlyItsOwnMarksActAndPlayersTextsAreDrawnAsWritten) {
    struct {
        const char *written, *seen;
    } const cases[] = {
        {"[FF0000]a[-]b", "ab"},    {"[FF000080]a", "a"}, {"[b]x[/b]", "x"}, {"[x] [12] [GG0000] [", "[x] [12] [GG0000] ["}, {"[-]", ""},
        {"5 [FF000]", "5 [FF000]"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(Seen(c.written), c.seen);
        // Escaping must undo every mark: "[FF0000]a[-]b" comes back with its brackets, not as
        // "ab".
        EXPECT_EQ(Seen(EscapeMarkup(c.written)), c.written) << "escaped";
    }
    // Colours nest. Green covers red for c, the first [-] uncovers red again for d, and the second
    // leaves e without a colour. Marks take no index, so a to e are letters 0 to 4.
    const auto letters = ReadMarkup("a[FF0000]b[00FF00]c[-]d[-]e");
    EXPECT_FALSE(letters[0].hasColor);
    EXPECT_EQ(letters[1].color, (Color{1, 0, 0, 1}));
    EXPECT_EQ(letters[2].color, (Color{0, 1, 0, 1}));
    EXPECT_EQ(letters[3].color, (Color{1, 0, 0, 1}));
    EXPECT_FALSE(letters[4].hasColor);
}

TEST(Markup, DamagedTextIsCountedAndReplacedNotMisread) {
    EXPECT_EQ(core::ToCodePoints("ไทย한中").size(), 5u);
    // C3 opens a pair that "(" does not complete, so only C3 is replaced and "(" must survive. ED
    // A0 80 would be a surrogate, which UTF-8 forbids, and E4 is cut off by the end.
    const auto codes = core::ToCodePoints("a\xC3(\xED\xA0\x80z\xE4");
    EXPECT_EQ(codes.front(), U'a');
    EXPECT_EQ(codes[1], 0xFFFDu);
    EXPECT_EQ(codes[2], U'(');
    EXPECT_EQ(codes.back(), 0xFFFDu);
}

// Each line of a text in a width that holds about one word.
std::vector<std::string> Lines(std::string_view text, float width) {
    const TextLayout layout = LayOutText(text, {.size = 30, .width = width});
    std::vector<std::string> lines;
    for (const TextLine& l : layout.lines) {
        std::string& line = lines.emplace_back();
        for (std::size_t i = 0; i < l.letterCount; ++i) core::AppendCodePoint(line, layout.letters[l.firstLetter + i].code);
        EXPECT_LE(l.width, width + 0.1f);
    }
    return lines;
}

TEST(TextLayouts, LinesBreakAsEachLanguageWantsIt) {
    EXPECT_EQ(Lines("dig three blocks", 130), (std::vector<std::string>{"dig three ", "blocks"}));
    EXPECT_EQ(Lines("กระดานหกเหลี่ยม", 135), (std::vector<std::string>{"กระดานหก", "เหลี่ยม"}));
    EXPECT_EQ(Lines("แมตช์แรงก์", 95), (std::vector<std::string>{"แมตช์", "แรงก์"})) << "a word that no dictionary has";
    EXPECT_EQ(Lines("ลดหัวใจ 1 ดวง", 125), (std::vector<std::string>{"ลดหัวใจ ", "1 ดวง"})) << "a number and what it counts";
    EXPECT_EQ(Lines("친구들과 함께 싸우는", 110), (std::vector<std::string>{"친구들과 ", "함께 ", "싸우는"}));
    EXPECT_EQ(Lines("小心自己的脚趾！", 190), (std::vector<std::string>{"小心自己的", "脚趾！"})) << "a line ends behind a word";
    EXPECT_EQ(Lines("先攒能量，再一炮轰动半座岛。", 330), (std::vector<std::string>{"先攒能量，", "再一炮轰动半座岛。"})) << "or a comma";
    const auto chinese = Lines("在浮空的六角棋盘上战斗，很好玩。", 110);
    for (const std::string& line : chinese) EXPECT_FALSE(line.starts_with("，") || line.starts_with("。")) << line;
    EXPECT_EQ(Lines("a\n\nb", 500).size(), 3u);
}

TEST(TextLayouts, AWordThatIsTooLongIsCutAndThaiMarksStayOnTheirLetter) {
    for (const std::string& line : Lines("Donaudampfschifffahrt", 80)) EXPECT_GE(line.size(), 3u);
    const TextLayout thai = LayOutText("น้ำ", {.size = 30});
    float advance = 0;
    for (const PlacedGlyph& g : thai.glyphs) advance += g.advance;
    EXPECT_LT(advance, 45);  // the tone mark takes no room of its own
}

TEST(Labels, ClampingShowsWhatFitsAndShrinkingShowsAll) {
    Label label;
    label.text = "[FF0000]A long name that nobody can read[-] in time";
    label.fontSize = 30;
    label.SetSize(200, 36);
    const std::string shown = label.GetShownText();
    EXPECT_LT(shown.size(), label.text.size());
    EXPECT_TRUE(label.text.starts_with(shown));
    // The shown text is a prefix of the written one, marks included. 8 of these bytes are
    // "[FF0000]", so more than 8 letters are seen.
    EXPECT_GT(shown.size(), 16u);

    label.text = "Short";
    EXPECT_EQ(label.GetShownText(), "Short");
    EXPECT_EQ(label.GetShrink(), 1);

    label.text = "A bit too long for it";
    label.overflow = Label::Overflow::shrink;
    EXPECT_EQ(label.GetShownText(), label.text);
    EXPECT_LT(label.GetShrink(), 1);
    EXPECT_LE(label.GetTextSize().x, 200);

    label.overflow = Label::Overflow::grow;
    // The label belongs to no node and no frame runs here, so it is measured by hand.
    label.Measure();
    EXPECT_GE(float(label.GetWidth()), label.GetTextSize().x);
}

TEST(Labels, DigitsOfACounterDoNotJitter) {
    const auto width = [](const char* text) { return LayOutText(text, {.size = 100, .hasEvenDigits = true}).size.x; };
    // A 1 is narrower than a 0 in many fonts; with even digits both advance by 57 at size 100.
    EXPECT_FLOAT_EQ(width("1111"), width("0000"));
    EXPECT_FLOAT_EQ(width("8"), 57);
}

}  // namespace
