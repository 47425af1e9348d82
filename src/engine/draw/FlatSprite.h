// A picture in the world, drawn in its node's x-y plane and sorted with widgets, lines and particles.
#pragma once
#include "engine/Node.h"
#include "engine/draw/Flat.h"
#include "engine/draw/Material.h"

namespace engine {

class FlatSprite : public Behaviour {
public:
    Asset<Texture> texture;
    Asset<Material> material;
    Rect part{0, 0, 1, 1};  // of the picture
    Vec2 size;              // in the world; zero: one unit for each 100 pixels
    Color color;
    bool isFacingCamera = false;
    std::int32_t sortingLayer = 0, order = 0;

    void Enabled() override;
    void Disabled() override;

    FIELDS_AFTER(Behaviour, texture, material, part, size, color, isFacingCamera, sortingLayer, order);

private:
    friend class FlatScene;
    void Fill(const class Camera&, FlatBatch&) const;
    FlatBatch batch;
};

}  // namespace engine
