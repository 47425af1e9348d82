// What one widget shows, as flat triangles. A widget fills it in its own units, with (0, 0) at its node:
//
//     void Dot::Draw(Drawing& d) { d.Fill(Outline::Box(GetRect(), 99, d.GetStep()), color); }
//
// Edges are softened by one pixel, so shapes stay smooth at every size.
#pragma once
#include <vector>

#include "engine/draw/Flat.h"
#include "engine/draw/Material.h"
#include "engine/widgets/inside/Outline.h"

namespace engine {

class Drawing {
public:
    struct Run {  // triangles with one picture
        Ref<Texture> texture;
        Ref<Material> material;
        bool isPlain;  // without a picture
        std::vector<FlatVertex> vertices;
        std::vector<std::uint32_t> indices;
    };

    void Start(const Mat4& toPanel, float pixelsPerUnit);
    const std::vector<Run>& GetRuns() const { return runs; }

    float GetPixelsPerUnit() const { return pixelsPerUnit; }
    float GetPixel() const { return 1 / pixelsPerUnit; }
    float GetStep() const { return 0.35f / pixelsPerUnit; }  // for outlines
    // The nearest place that lies on the raster of the screen, when the panel does.
    Vec2 Snap(Vec2) const;

    // Sets the picture of the following shapes; none for plain colour.
    void Use(Texture*, Material* = nullptr);
    // Pictures: a rectangle, or cut out by an outline; `uv` lies over `over`.
    void Quad(Rect r, Rect uv, Color c) { Quad(r, uv, c, c); }
    void Quad(Rect, Rect uv, Color lower, Color upper);
    void Fill(const Outline&, Rect over, Rect uv, Color);

    // Plain shapes; they don't change the picture in use.
    void Fill(const Outline&, Color);
    void FillLight(const Outline&, Color edge, Color middle);
    // Brightest at the top, gone at a share of the height.
    void Sheen(const Outline&, Color, float gone);
    // A band from one distance to another, outwards.
    void Band(const Outline&, float from, float to, Color);
    // The part that would stay visible if the same shape covered it, moved down.
    void TopLine(const Outline&, float height, Color);
    void Shadow(const Outline&, float down, float blur, Color);

    std::uint32_t Add(Vec2, Vec2 uv, Color);
    void Triangle(std::uint32_t, std::uint32_t, std::uint32_t);

private:
    void UsePlain();
    void Strip(std::uint32_t inner, std::uint32_t outer, std::uint32_t count, bool isClosed);

    std::vector<Run> runs;
    Mat4 toPanel;
    float pixelsPerUnit = 1;
};

}  // namespace engine
