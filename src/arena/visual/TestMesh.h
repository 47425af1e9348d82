// Draws a mesh many times around its node, to measure the cost.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/draw/MeshRenderer.h"

class TestMesh : public engine::Behaviour {
public:
    std::int32_t count = 20;
    engine::Vec2 range{-5, 5};  // range of the random offset on each axis
    engine::Asset<engine::Mesh> mesh;
    engine::Asset<engine::Material> mat;

    void Start() override {
        for (std::int32_t i = 0; i < count; ++i) {
            engine::Node* copy = engine::CreateNode("copy", GetNode());
            const auto any = [this] { return engine::RandomReal(range.x, range.y); };
            copy->SetLocalPosition({any(), any(), any()});
            auto* shown = copy->Add<engine::MeshRenderer>();
            shown->mesh = mesh;
            if (mat) shown->SetMaterial(mat.Get());
        }
    }
    FIELDS_AFTER(engine::Behaviour, count, range, mesh, mat);
};
