/*
 * Draws a picture into the widget's rectangle: whole, in nine slices, tiled, partly filled, or cut
 * to a rounded or hexagonal outline. GetSource first settles which texture, part and size count,
 * with a sprite going before a texture. Draw then picks one way by shape and, for the remaining
 * shape, by kind. The native size and aspect come from the same source, so they agree with what is
 * drawn.
 */
#include "engine/widgets/Image.h"

#include "engine/widgets/inside/Drawing.h"
#include "engine/widgets/inside/LookHash.h"

namespace engine {
namespace {

// The picture that is shown, the part of it, and its size in units.
struct Source {
    Texture* texture = nullptr;
    // In shares of the whole texture, also for a sprite.
    Rect uv{0, 0, 1, 1};
    Vec2 size;
    // Units per pixel.
    float scale = 1;
};

Source GetSource(const Image& image) {
    if (const Sprite* s = image.sprite.Get()) {
        // A sprite without a texture shows nothing, even if the image has a texture of its own.
        if (!s->texture) return {};
        const float w = float(s->texture->GetWidth()), h = float(s->texture->GetHeight());
        // The image's uv counts within the sprite's area: an area from 100 with width 50 and a uv
        // from 0.5 with width 0.5 give pixels 125 to 150.
        const Rect part{s->area.x + image.uv.x * s->area.width, s->area.y + image.uv.y * s->area.height, s->area.width * image.uv.width,
                        s->area.height * image.uv.height};
        return {s->texture.Get(),
                {part.x / w, part.y / h, part.width / w, part.height / h},
                {part.width * s->scale, part.height * s->scale},
                s->scale};
    }
    Texture* t = image.texture.Get();
    if (!t) return {};
    return {t, image.uv, {float(t->GetWidth()) * image.uv.width, float(t->GetHeight()) * image.uv.height}, 1};
}

Rect Part(Rect of, float x, float y, float width, float height) {
    return {of.x + of.width * x, of.y + of.height * y, of.width * width, of.height * height};
}

void DrawSliced(Drawing& d, Rect r, const Source& s, Vec4 border, Color c) {
    // Borders shrink when the widget is smaller than both together, and stay round.
    const float fit = std::min(
        {1.f, r.width / std::max((border.x + border.z) * s.scale, 1e-3f), r.height / std::max((border.y + border.w) * s.scale, 1e-3f)});
    // Back to pixels, because borders are given in pixels while size is in units.
    const float pixelsX = s.size.x / s.scale, pixelsY = s.size.y / s.scale;
    // Only the places shrink with fit, not the shares of the picture, so a narrow widget still
    // shows whole borders. Borders of 20 at scale 1 cut a width of 100 at 20 and 80; a width of 30
    // makes fit 0.75 and both cuts 15, which leaves no middle.
    const float x[] = {0, border.x * s.scale * fit, r.width - border.z * s.scale * fit, r.width},
                u[] = {0, border.x / pixelsX, 1 - border.z / pixelsX, 1};
    const float y[] = {0, border.y * s.scale * fit, r.height - border.w * s.scale * fit, r.height},
                v[] = {0, border.y / pixelsY, 1 - border.w / pixelsY, 1};
    for (int i = 0; i < 3; ++i)
        for (int k = 0; k < 3; ++k)
            if (x[i + 1] - x[i] > 1e-3f && y[k + 1] - y[k] > 1e-3f)
                d.Quad({r.x + x[i], r.y + y[k], x[i + 1] - x[i], y[k + 1] - y[k]}, Part(s.uv, u[i], v[k], u[i + 1] - u[i], v[k + 1] - v[k]),
                       c);
}

void DrawTiled(Drawing& d, Rect r, const Source& s, Color c) {
    constexpr float smallest = 2;  // units; a mistake must not make a million tiles
    if (s.size.x < smallest || s.size.y < smallest) return;
    // The small slack keeps rounding errors from adding a sliver of a tile at the end.
    for (float y = 0; y < r.height - 0.01f; y += s.size.y)
        for (float x = 0; x < r.width - 0.01f; x += s.size.x) {
            // The last tile is cut, not squeezed: tiles of 40 in a width of 100 are 40, 40 and 20,
            // the last with half of the picture.
            const float w = std::min(s.size.x, r.width - x), h = std::min(s.size.y, r.height - y);
            d.Quad({r.x + x, r.y + y, w, h}, Part(s.uv, 0, 0, w / s.size.x, h / s.size.y), c);
        }
}

// A slice of the rectangle, from the top around its middle.
void DrawAround(Drawing& d, Rect r, const Source& s, float fill, bool isClockwise, Color c) {
    const Vec2 middle{r.x + r.width / 2, r.y + r.height / 2};
    const auto uvOf = [&](Vec2 p) {
        return Vec2{s.uv.x + (p.x - r.x) / r.width * s.uv.width, s.uv.y + (p.y - r.y) / r.height * s.uv.height};
    };
    const auto edge = [&](float turn) {  // where the hand at this turn meets the edge
        const float a = turn * 2 * pi;
        // Stretched by the rectangle's size, so that an eighth of a turn points at a corner
        // whatever the proportions.
        const Vec2 way{(isClockwise ? 1 : -1) * std::sin(a) * r.width, std::cos(a) * r.height};
        // Scales the way until its longer share reaches half the rectangle, which is the edge. The
        // tiny minimum prevents a division by zero.
        const float reach = 0.5f / std::max({std::abs(way.x) / r.width, std::abs(way.y) / r.height, 1e-6f});
        return middle + way * reach;
    };
    const std::uint32_t center = d.Add(middle, uvOf(middle), c);
    std::uint32_t last = d.Add(edge(0), uvOf(edge(0)), c);
    // Corners and middles of sides lie at whole eighths, so straight lines between these points
    // follow the edge exactly. A fill of 0.3 makes three triangles, ending at 0.125, 0.25 and 0.3.
    for (int i = 1; i <= 8; ++i) {
        const float from = float(i - 1) / 8, to = std::min(float(i) / 8, fill);
        if (to <= from) break;
        const Vec2 p = edge(to);
        const std::uint32_t next = d.Add(p, uvOf(p), c);
        d.Triangle(center, last, next);
        last = next;
    }
}

void DrawFilled(Drawing& d, Rect r, const Source& s, float fill, Image::FillFrom from, Color c) {
    if (fill <= 0) return;
    Rect part{0, 0, 1, 1};
    switch (from) {
    case Image::FillFrom::left: part.width = fill; break;
    case Image::FillFrom::right:
        part.x = 1 - fill;
        part.width = fill;
        break;
    case Image::FillFrom::bottom: part.height = fill; break;
    case Image::FillFrom::top:
        part.y = 1 - fill;
        part.height = fill;
        break;
    case Image::FillFrom::clockwise: return DrawAround(d, r, s, fill, true, c);
    case Image::FillFrom::counterClockwise: return DrawAround(d, r, s, fill, false, c);
    }
    // The same part of rectangle and picture, so filling uncovers the picture instead of
    // stretching it. From the right, 0.25 shows the last quarter of both.
    d.Quad(Part(r, part.x, part.y, part.width, part.height), Part(s.uv, part.x, part.y, part.width, part.height), c);
}

}  // namespace

Vec2 Image::GetNativeSize() const { return GetSource(*this).size; }
float Image::GetNaturalAspect() const {
    const Vec2 native = GetNativeSize();
    // Without a picture there is no height to divide by, so the widget's own answer counts.
    return native.y > 0 ? native.x / native.y : Widget::GetNaturalAspect();
}
void Image::UseNativeSize() {
    const Vec2 native = GetNativeSize();
    // Without a picture the size stays as it is.
    if (native.x > 0) SetSize(std::int32_t(std::lround(native.x)), std::int32_t(std::lround(native.y)));
}

Vec4 Image::GetBorder() const {
    // A border set on the image goes before the sprite's, and that before the texture's; all zeros
    // count as not set.
    if (border != Vec4{}) return border;
    if (const Sprite* s = sprite.Get()) return s->border;
    const Texture* t = texture.Get();
    return t ? t->border : Vec4{};
}

std::uint64_t Image::GetLook() const {
    const Texture* t = texture.Get();
    const Sprite* s = sprite.Get();
    const Material* m = material.Get();
    // The fill is clamped as in Draw, so 1.2 and 1.5, which look alike, give the same number.
    // Colour and rectangle are not part of it.
    return LookHash::Of(t ? t->Id() : 0, s ? s->Id() : 0, m ? m->Id() : 0, t ? t->GetWidth() : 0, t ? t->GetHeight() : 0, uv, GetBorder(),
                        kind, Clamp01(fill), fillFrom, shape, corner);
}

void Image::Draw(Drawing& d) {
    const Source s = GetSource(*this);
    const Rect r = GetRect();
    // The helpers divide by the width and height, so empty rectangles must end here.
    if (!s.texture || r.width <= 0 || r.height <= 0) return;
    d.Use(s.texture, material.Get());
    // Both outlines return before kind is looked at, so slices, tiles and fill have no effect on
    // them.
    if (shape == Shape::rounded) return d.Fill(Outline::Box(r, corner, d.GetStep()), r, s.uv, color);
    // Without a corner of its own, a hexagon 200 wide gets one of 24.
    if (shape == Shape::hexagon) return d.Fill(Outline::Hexagon(r, corner > 0 ? corner : r.width * 0.12f, 0, d.GetStep()), r, s.uv, color);
    switch (kind) {
    case Kind::plain: return d.Quad(r, s.uv, color);
    case Kind::sliced: return DrawSliced(d, r, s, GetBorder(), color);
    case Kind::tiled: return DrawTiled(d, r, s, color);
    case Kind::filled: return DrawFilled(d, r, s, Clamp01(fill), fillFrom, color);
    }
}

}  // namespace engine
