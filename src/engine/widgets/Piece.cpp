/*
 * Builds outlines from the shape of the piece and paints them from back to front: shadow, ring,
 * rim, side, face, pattern, sheen and upper line. The order matters, since each layer may cover
 * part of those before it. Pressing the face in lowers the top of the whole piece while its bottom
 * stays.
 */
#include "engine/widgets/Piece.h"

#include "engine/widgets/inside/Drawing.h"
#include "engine/widgets/inside/LookHash.h"

namespace engine {
namespace {

constexpr Color shadowColor{0.165f, 0.130f, 0.314f, 0.36f};
constexpr float sheenGone = 0.46f;      // share of the height
constexpr float hexagonCorner = 0.12f;  // of the width
constexpr float longEnd = 0.3f;         // of the height

Outline MakeOutline(const Piece& p, Rect r, float side, float step) {
    switch (p.shape) {
    case Piece::Shape::rounded: return Outline::Box(r, p.corner, step);
    case Piece::Shape::tab: return Outline::Tab(r, p.corner, step);
    case Piece::Shape::hexagon: return Outline::Hexagon(r, r.width * hexagonCorner, side, step);
    // The ends follow the height of the face alone: 113 high with a side of 13 gives 30.
    case Piece::Shape::longHexagon: return Outline::LongHexagon(r, (r.height - side) * longEnd, std::min(p.corner, r.height * 0.2f), step);
    }
    return {};
}

}  // namespace

std::uint64_t Piece::GetLook() const {
    const Paint* p = paint.Get();
    const Texture* t = pattern.Get();
    return LookHash::Of(p ? p->Id() : 0, t ? t->Id() : 0, shape, corner, side, sunk, rim, rimColor, shadow, sheen, line, lineColor, ring,
                        ringGap, ringColor, glow, patternColor);
}

void Piece::Draw(Drawing& d) {
    const Rect all = GetRect();
    if (all.width <= 0 || all.height <= 0) return;
    const Paint* p = paint.Get();
    const Color faceColor = (p ? p->face : Color{}) * color, sideColor = (p ? p->side : Color{}) * color;
    const float down = std::clamp(sunk, 0.f, side);

    // With height 124, side 13 and sunk 5 the whole is 119 high and 8 of the side stay visible.
    // The face below starts at 8 and is 111 high, so both end at the same top.
    const Outline whole = MakeOutline(*this, {all.x, all.y, all.width, all.height - down}, side - down, d.GetStep());
    if (shadow > 0) d.Shadow(whole, shadow, shadow * 1.4f, {shadowColor.r, shadowColor.g, shadowColor.b, shadowColor.a * color.a});
    if (ring > 0) d.Band(whole, rim + ringGap, rim + ringGap + ring, ringColor * Color{1, 1, 1, color.a});
    // Starts 1 inside the edge, so that no gap opens between the rim and the piece.
    if (rim > 0) d.Band(whole, -1, rim, rimColor * Color{1, 1, 1, color.a});
    if (side > 0) {  // only what the face leaves free, so that no dark edge shines through above
        // A rounded piece needs only a strip as high as the visible side and two radii, 13 + 64 =
        // 77 for a corner of 32, which leaves its lower corners fully round.
        const float seen = shape == Shape::rounded ? std::min(side - down + 2 * corner, all.height - down) : all.height - down;
        d.Fill(MakeOutline(*this, {all.x, all.y, all.width, std::max(seen, side + 1) - 2 * d.GetPixel()}, side - down, d.GetStep()),
               sideColor);
    }

    const Outline face = side > 0 ? MakeOutline(*this, {all.x, all.y + side - down, all.width, all.height - side}, 0, d.GetStep()) : whole;
    if (glow > 0 && p) d.FillLight(face, faceColor, Mix(faceColor, p->light * color, glow));
    else d.Fill(face, faceColor);
    if (Texture* t = pattern.Get()) {
        const Vec2 tile{float(t->GetWidth()) / 2, float(t->GetHeight()) / 2};  // baked at double size
        // The flag stays on the texture after this piece is drawn.
        t->isRepeated = true;
        d.Use(t);
        // One tile has its corner in the middle of the piece, and the others repeat from there.
        d.Fill(face, {all.x + all.width / 2, all.y + all.height / 2, tile.x, tile.y}, {0, 0, 1, 1}, patternColor * Color{1, 1, 1, color.a});
    }
    d.Sheen(face, {1, 1, 1, sheen * color.a}, sheenGone);
    d.TopLine(face, line, lineColor * Color{1, 1, 1, color.a});
}

}  // namespace engine
