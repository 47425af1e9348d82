// A recipe after reading: solids in parts, colours, skeleton. Here x points to the figure's left; the mesh that is made
// of it looks the same, in the engine's space.
#pragma once
#include <string>
#include <vector>

#include "builder/model/Solid.h"
#include "engine/draw/MeshData.h"

namespace builder {

// One ring of a turned shape; it colours the band below it.
struct Lap {
    float radius = 0, height = 0;
    int color = 0;
    float open = 1;  // light that reaches it from around
    float jag = 0;   // how uneven its corners are
    float x = 0, z = 0;
};

// A closed surface of its own: either solids or a turned shape.
struct Part {
    std::string name, type;  // type: the costume piece it belongs to, or none
    std::vector<Solid> solids;
    float cell = 0;  // fineness of the grid; 0 = by size
    int corners = 0;
    float corner = 0;  // radius of the corners of a turned shape
    std::vector<Lap> laps;
};

struct Model {
    std::string name;
    std::vector<Part> parts;
    std::vector<engine::MeshColor> palette;
    std::vector<engine::MeshBone> bones;
    std::vector<engine::MeshPoint> points;
    float coarse = 1;  // 2 keeps half as much detail
};

}  // namespace builder
