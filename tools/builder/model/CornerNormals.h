// The normals that a mesh is shaded with: smooth over round shapes, flat over flat faces with rounded rims, and apart on
// both sides of a hard edge.
#pragma once
#include "builder/model/Surface.h"

namespace builder {

struct CornerNormal {
    Vec3 normal;
    int side = 0;  // identifies the side of a hard edge; 0 when all faces share the normal
};

class CornerNormals {
public:
    CornerNormals(const Surface&, const Field&, float cell);

    CornerNormal At(const Surface::Face&, int corner) const;  // corner 0 to 2

private:
    void FlattenAround(const Surface::Face&);
    Vec3 FlatNormal(const Surface::Face&) const;  // as long as twice the area
    Vec3 Inside(const Surface::Face&, int corner) const;

    const Surface& surface;
    const Field& field;
    const float cell;
    std::vector<Vec3> smooth;
    std::vector<float> flatArea;  // of the largest flat face at each point
};

}  // namespace builder
