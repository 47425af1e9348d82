// Shows a picture, or a sprite of an atlas: whole, sliced (its border keeps its size), tiled, or filled up to a share.
//
//     image->texture = engine::Load<Texture>("icons/bomb");
//     image->UseNativeSize();
//     image->kind = Image::Kind::filled;
//     image->fill = 0.4f;
//
// A picture that is gone, like a freed render target, draws nothing.
#pragma once
#include "engine/draw/Material.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Widget.h"

namespace engine {

class Image : public Widget {
public:
    ENUM_IN_CLASS(Kind, plain, sliced, tiled, filled)
    ENUM_IN_CLASS(FillFrom, left, right, bottom, top, clockwise, counterClockwise)
    ENUM_IN_CLASS(Shape, rectangle, rounded, hexagon)

    Asset<Texture> texture;
    Asset<Sprite> sprite;     // instead of a texture
    Asset<Material> material; // none: picture times colour
    Rect uv{0, 0, 1, 1};      // the part of the picture that is shown
    Vec4 border;              // left, bottom, right, top, in pixels; none: that of the picture
    Kind kind = Kind::plain;
    float fill = 1;
    FillFrom fillFrom = FillFrom::left;
    Shape shape = Shape::rectangle;  // what the picture is cut to
    float corner = 0;                // radius of a rounded shape

    void UseNativeSize();  // that of the picture
    Vec2 GetNativeSize() const;
    Vec4 GetBorder() const;

    void Draw(Drawing&) override;
    std::uint64_t GetLook() const override;
    FIELDS_AFTER(Widget, texture, sprite, material, uv, border, kind, fill, fillFrom, shape, corner);

protected:
    float GetNaturalAspect() const override;
};

}  // namespace engine
