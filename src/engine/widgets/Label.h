// Shows a text. It understands the marks of text/Markup.h; pass texts written by players through EscapeMarkup().
//
//     label->text = "You get [FFC428]3[-] coins";
//     label->overflow = Label::Overflow::shrink;
//     label->GetShownText();               // after clamping
//
// In a template, key="buy" names a text, which is loaded in the player's language when the label first shows, unless code has
// set a text by then. Lines break where the language allows it.
#pragma once
#include <memory>

#include "core/Above.h"
#include "engine/text/Font.h"
#include "engine/widgets/Widget.h"

namespace engine {

struct TextLayout;

class Label : public Widget {
public:
    // clamp: what does not fit is cut off. shrink: letters get smaller until it fits. grow: the widget follows the text.
    // growDown: the width stays and the height follows.
    ENUM_IN_CLASS(Overflow, clamp, shrink, grow, growDown)
    ENUM_IN_CLASS(Align, automatic, left, center, right)  // automatic: as the pivot says
    ENUM_IN_CLASS(Style, normal, bold)
    ENUM_IN_CLASS(Effect, none, shadow, outline)

    std::string text, key;
    Asset<Font> font;
    std::int32_t fontSize = 32;
    Style fontStyle = Style::normal;
    Overflow overflow = Overflow::clamp;
    Align align = Align::automatic;
    Effect effect = Effect::none;
    Color effectColor{0, 0, 0, 1};
    Vec2 effectDistance{1, 1};   // of the shadow; x of an outline is its width, y how much further down it reaches
    Color upperColor{1, 1, 1, 0};  // towards the top of the letters, as much as its alpha says
    std::int32_t spacingX = 0, spacingY = 0;
    std::int32_t maxLines = 0;   // 0: as many as fit
    float lineHeight = 1.25f;
    float smallest = 0.5f;       // how far shrinking may go
    bool hasMarks = true;
    bool hasEvenDigits = false;  // all digits equally wide, for clocks and counters
    std::int32_t shownLetters = -1;  // only the first ones, as the typing effect needs it; -1: all

    static inline core::Above<std::string(std::string_view key)> textOfKey = [](std::string_view key) { return std::string(key); };

    Label();
    ~Label() override;
    void Wake() override;

    // The text that is shown after clamping, with its marks.
    std::string GetShownText() const;
    Vec2 GetTextSize() const;       // width and height of the laid out text
    std::int32_t GetLetterCount() const;  // without marks
    float GetShrink() const;        // 1 when nothing had to shrink
    // The layout for the present fields, made now when they have changed.
    const TextLayout& GetLayout() const;

    void Draw(Drawing&) override;
    std::uint64_t GetLook() const override;
    void Measure() override;
    FIELDS_AFTER(Widget, text, key, font, fontSize, fontStyle, overflow, align, effect, effectColor, effectDistance, upperColor, spacingX,
                 spacingY, maxLines, lineHeight, smallest, hasMarks, hasEvenDigits);

private:
    float GetShareAcross() const;  // 0 left, 1 right

    mutable std::unique_ptr<TextLayout> layout;
    mutable std::uint64_t layoutOf = 0;
};

}  // namespace engine
