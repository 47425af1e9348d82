// A line through points, always as wide as seen from the front. Colours and widths run from its start to its end.
//
//     line->SetPoints({hand, top, target});
#pragma once
#include "engine/Node.h"
#include "engine/draw/Flat.h"
#include "engine/draw/Material.h"

namespace engine {

class FlatLine : public Behaviour {
public:
    Asset<Texture> texture;
    Asset<Material> material;
    Color startColor, endColor;
    float startWidth = 0.1f, endWidth = 0.1f;
    bool isInWorld = true;  // false: the points are relative to the node
    std::int32_t sortingLayer = 0, order = 0;

    void SetPoints(std::vector<Vec3> p) { points = std::move(p); }
    const std::vector<Vec3>& GetPoints() const { return points; }

    void Enabled() override;
    void Disabled() override;

    FIELDS_AFTER(Behaviour, texture, material, startColor, endColor, startWidth, endWidth, isInWorld, sortingLayer, order);

private:
    friend class FlatScene;
    void Fill(const class Camera&, FlatBatch&) const;
    std::vector<Vec3> points;
    FlatBatch batch;
};

}  // namespace engine
