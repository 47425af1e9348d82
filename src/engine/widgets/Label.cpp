/*
 * Lays a text out, keeps the layout under a hash of the fields that shape it, and paints its
 * letters in one or more passes. GetLayout is the hub: measuring, drawing, the look hash and the
 * getters for sizes and letters go through it, so a changed field is noticed at the next call of
 * whichever comes first. Draw places the block by alignment and pivot, then runs TextPainter once
 * for each effect pass and last for the letters themselves, which so lie on top.
 */
#include "engine/widgets/Label.h"

#include "engine/text/Glyphs.h"
#include "engine/text/TextLayout.h"
#include "engine/widgets/inside/Drawing.h"
#include "engine/widgets/inside/LookHash.h"

namespace engine {
namespace {

constexpr float smallLetters = 40;  // pixels; smaller letters are placed on quarters of a pixel
constexpr float largestLetters = 700;  // larger ones are enlarged pictures

class TextPainter {
public:
    // At font size 100 and 10 pixels per unit the scale is capped at 700 / 100 = 7. Images are
    // made at that scale and Draw divides by it again, so letters keep their size in units and
    // only lose sharpness.
    TextPainter(Drawing& d, const TextLayout& l, Vec2 topLeft, std::size_t most)
        : drawing(d),
          layout(l),
          scale(std::min(d.GetPixelsPerUnit(), largestLetters / std::max(l.fontSize, 1.f))),
          origin(d.Snap(topLeft)),
          shown(most) {}

    // All letters once, grown by an outline and moved; a color of its own replaces those of the marks.
    void Draw(float grown, Vec2 moved, const Color* outline, Color color, Color above = {1, 1, 1, 0}) {
        for (const PlacedGlyph& g : layout.glyphs) {
            // Ends the loop instead of skipping, so it relies on glyphs being in the order of
            // their letters.
            if (std::size_t(g.letter) >= shown) break;
            const float x = (g.x + moved.x) * scale, size = g.size * scale;
            const bool isSmall = size < smallLetters;
            // A small letter at 10.3 goes to 10.25: the whole 10 ends up in the place and the
            // quarter, as shift 1, in the key. A large one goes to 10 with shift 0, so it needs
            // one image where a small one may need four.
            const float left = isSmall ? std::floor(x * 4) / 4 : std::round(x);
            const auto shift = std::int32_t(std::lround((left - std::floor(left)) * 4));
            const GlyphKey key{g.face, g.glyph, std::int32_t(std::lround(size * 4)), std::int32_t(std::lround(grown * scale * 4)),
                               shift,  g.isBold};
            const GlyphImage& image = GetGlyph(key);
            if (!image.page) continue;
            drawing.Use(image.page);
            const Rect place{origin.x + (std::floor(left) + image.left) / scale,
                             origin.y + (std::round((g.y + moved.y) * scale) + image.bottom) / scale, image.width / scale,
                             image.height / scale};
            // The color of a mark stays but takes the label's alpha, so marked letters fade
            // together with the rest.
            const Color own = outline ? *outline : g.hasColor ? g.color * Color{1, 1, 1, color.a} : color;
            if (above.a <= 0) {
                drawing.Quad(place, image.uv, own);
                continue;
            }
            // Only the upper half runs towards the other color; the lower half stays even. The mix
            // keeps the letter's own alpha, so it changes the hue and not the opacity.
            const Rect low{place.x, place.y, place.width, place.height / 2},
                high{place.x, place.y + place.height / 2, place.width, place.height / 2};
            const Rect uv = image.uv;
            drawing.Quad(low, {uv.x, uv.y, uv.width, uv.height / 2}, own);
            drawing.Quad(high, {uv.x, uv.y + uv.height / 2, uv.width, uv.height / 2}, own,
                         Mix(own, {above.r, above.g, above.b, own.a}, above.a));
        }
    }

private:
    Drawing& drawing;
    const TextLayout& layout;
    float scale;
    Vec2 origin;
    std::size_t shown;
};

}  // namespace

// Defined here because the header only declares TextLayout, and destroying the unique_ptr needs
// the full type.
Label::Label() = default;
Label::~Label() = default;

void Label::Wake() {
    // The key is read only here; changing it later leaves the text as it is.
    if (text.empty() && !key.empty()) text = textOfKey(key);
}

float Label::GetShareAcross() const {
    if (align == Align::automatic) return Share(GetPivot()).x;
    return align == Align::left ? 0 : align == Align::center ? 0.5f : 1;
}

const TextLayout& Label::GetLayout() const {
    // Sizes that follow from the text count as 0 in the hash. Otherwise the SetSize call in
    // Measure would outdate the very layout it was taken from.
    const bool grows = overflow == Overflow::grow, fixedHeight = overflow == Overflow::clamp || overflow == Overflow::shrink;
    const Size box{grows ? 0 : size.width, fixedHeight ? size.height : 0};
    const Font* f = font.Get();
    const std::uint64_t now = LookHash::Of(text, f ? f->Id() : 0, fontSize, fontStyle, overflow, align, GetPivot(), box, spacingX, spacingY,
                                           maxLines, lineHeight, smallest, hasMarks, hasEvenDigits);
    // The reference holds until a call finds changed fields and replaces the layout.
    if (layout && layoutOf == now) return *layout;
    layoutOf = now;
    TextStyle style;
    style.font = f;
    style.size = float(fontSize);
    style.lineHeight = lineHeight;
    style.spacingX = float(spacingX);
    style.spacingY = float(spacingY);
    if (!grows) style.width = float(size.width);
    if (fixedHeight) style.height = float(size.height);
    style.maxLines = maxLines;
    if (overflow == Overflow::shrink) style.smallest = smallest;
    style.align = GetShareAcross();
    style.isBold = fontStyle == Style::bold;
    style.hasMarks = hasMarks;
    style.hasEvenDigits = hasEvenDigits;
    layout = std::make_unique<TextLayout>(LayOutText(text, style));
    return *layout;
}

std::string Label::GetShownText() const {
    const TextLayout& l = GetLayout();
    // The letter at index l.shownLetters is the first one cut off, and its position in the text,
    // marks included, is where the string ends.
    return l.isCut ? text.substr(0, std::size_t(l.letters[l.shownLetters].at)) : text;
}
Vec2 Label::GetTextSize() const { return GetLayout().size; }
std::int32_t Label::GetLetterCount() const { return std::int32_t(GetLayout().letters.size()); }
float Label::GetShrink() const { return fontSize > 0 ? GetLayout().fontSize / float(fontSize) : 1; }

void Label::Measure() {
    if (overflow != Overflow::grow && overflow != Overflow::growDown) return;
    const Vec2 text = GetLayout().size;
    // Rounded up, so a text 100.2 wide gets 101 and not a box narrower than itself.
    SetSize(overflow == Overflow::grow ? std::int32_t(std::ceil(text.x)) : size.width, std::int32_t(std::ceil(text.y)));
}

std::uint64_t Label::GetLook() const {
    // Called for its side effect: it brings layoutOf up to date before that is hashed.
    GetLayout();
    return LookHash::Of(layoutOf, effect, effectColor, effectDistance, upperColor, shownLetters);
}

void Label::Draw(Drawing& d) {
    const TextLayout& l = GetLayout();
    const Rect r = GetRect();
    // The free space is shared out: 200 wide with a text of 120 and a share of 0.5 starts 40 in.
    // With the pivot at the top the text starts at the upper edge, at the bottom it ends on the
    // lower one.
    const Vec2 topLeft{r.x + (r.width - l.size.x) * GetShareAcross(), r.y + r.height - (r.height - l.size.y) * (1 - Share(GetPivot()).y)};
    TextPainter painter(d, l, topLeft, shownLetters < 0 ? l.letters.size() : std::size_t(shownLetters));
    const Color under = effectColor * Color{1, 1, 1, color.a};
    if (effect == Effect::shadow) painter.Draw(0, {effectDistance.x, -effectDistance.y}, &under, color);
    if (effect == Effect::outline) {
        // Shrinks along with the letters: a width of 2 becomes 1 when the text is at half size.
        const float width = effectDistance.x * GetShrink();
        if (effectDistance.y > 0) painter.Draw(width, {0, -effectDistance.y}, &under, color);
        painter.Draw(width, {}, &under, color);
    }
    painter.Draw(0, {}, nullptr, color, upperColor);
}

}  // namespace engine
