// A thick toy-like piece: a bright face on a darker side, with rim, sheen and shadow when asked for. Buttons, panels,
// wells, cards, bars and hexagons are made of it. It is drawn from its outline, so it is sharp at every size.
//
//     <Piece name="ok" size="400 124" paint="sun" side="13" corner="32" sheen="0.4"/>
//
// Colours come from the paint, multiplied with the widget's own; without a paint the face is white.
#pragma once
#include "engine/widgets/Paint.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Widget.h"

namespace engine {

class Piece : public Widget {
public:
    // tab: only the upper corners are round. hexagon: point up.
    ENUM_IN_CLASS(Shape, rounded, tab, hexagon, longHexagon)

    Asset<Paint> paint;
    Shape shape = Shape::rounded;
    float corner = 32;     // radius; more than half of the height makes a pill
    float side = 0;        // how thick it is: the part of the height that shows the side
    float sunk = 0;        // how far the face is pressed into it
    float rim = 0;         // grown by this in the rim's colour
    Color rimColor{1, 0.973f, 0.910f, 1};
    float shadow = 0;      // how far down it falls; blurred a little wider
    float sheen = 0;       // how bright the upper half is
    float line = 0;        // along the upper edge, inside
    Color lineColor{1, 1, 1, 0.55f};
    float ring = 0;        // around all of it
    float ringGap = 0;
    Color ringColor{1, 0.769f, 0.157f, 1};
    float glow = 0;        // how much of the paint's light there is in the middle of the face
    Asset<Texture> pattern;   // repeated over the face
    Color patternColor{1, 1, 1, 0.16f};

    void Draw(Drawing&) override;
    std::uint64_t GetLook() const override;
    FIELDS_AFTER(Widget, paint, shape, corner, side, sunk, rim, rimColor, shadow, sheen, line, lineColor, ring, ringGap, ringColor, glow,
                 pattern, patternColor);
};

}  // namespace engine
