// A model that is ready to be drawn.
#pragma once
#include "engine/Asset.h"
#include "engine/draw/MeshData.h"

namespace engine {

class Mesh : public Resource {
public:
    explicit Mesh(MeshData);
    // Shown in place of a missing model: a striped box that is hard to overlook.
    static Mesh* Missing();

    const MeshData data;
    Vec3 low, high;  // corners of the box around it
    Vec3 center;     // of the ball around it
    float radius = 0;
};

}  // namespace engine
