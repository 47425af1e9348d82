// The surface of a part as triangles, an intermediate step between the field and the finished mesh.
#pragma once
#include <array>
#include <cstdint>

#include "builder/model/Field.h"

namespace builder {

struct Surface {
    struct Face {
        std::array<int, 3> at;    // counter-clockwise seen from outside
        int color = 0;
        std::uint32_t under = 0;  // bits of the piece types that bury it
        bool IsLike(const Face& o) const { return color == o.color && under == o.under; }
    };

    std::vector<Vec3> points;
    std::vector<Face> faces;
};

// Surface nets: one point in each cell of a grid that the surface crosses. Hard edges stay sharp.
Surface NetAround(const Field&, float cell);

// Gives each face one colour; faces that a colour border crosses are cut along it.
void CutAtColors(Surface&, const Field&, float step);

}  // namespace builder
