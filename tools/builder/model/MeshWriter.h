// Collects corners and triangles, turns them into the engine's space and sorts them into ranges by the costume pieces
// they belong to.
#pragma once
#include "builder/model/Model.h"

namespace builder {

struct Corner {
    Vec3 position, normal;
    int color = 0;
    float open = 1;
    int firstBone = 0, secondBone = 0;
    float secondShare = 0;
};

class MeshWriter {
public:
    explicit MeshWriter(const Model&);

    int AddCorner(const Corner&);
    // `pieces` and `under` as in engine::MeshRange.
    void AddFace(int a, int b, int c, std::uint32_t pieces = 0, std::uint32_t under = 0);
    int AddShadowCorner(const Corner&);
    void AddShadowFace(int a, int b, int c);

    std::uint32_t PieceBit(const std::string& type) const { return mesh.PieceBit(type); }
    engine::MeshData Finish();  // throws std::runtime_error when it became too large

private:
    struct Face {
        std::uint32_t pieces, under;
        std::array<int, 3> at;
    };

    engine::MeshData mesh;
    std::vector<Face> faces;
};

}  // namespace builder
