// Flat pictures under one camera, in order. Neighbours with the same picture go to the graphics card in one call.
#pragma once
#include <map>
#include <memory>

#include "engine/draw/Camera.h"
#include "engine/draw/Flat.h"
#include "engine/draw/gl/Program.h"
#include "engine/draw/gl/Store.h"

namespace engine::gl {

class FlatPass {
public:
    FlatPass(Store&, bool isEmbedded);
    ~FlatPass();
    FlatPass(const FlatPass&) = delete;

    void Draw(const Camera&);
    // As for SolidPass.
    static constexpr int shaders = 4;
    void Prime(int shader);

private:
    struct Run {  // of triangles with one picture and material
        Texture* texture;
        const Material* material;
        const FlatBatch* masked;  // the batch whose mask applies; none: no mask
        std::size_t first, count;
    };
    void Start();
    void Add(const FlatBatch&);
    void DrawAdded(const Mat4& viewProjection);
    void AddClipped(const FlatBatch&);
    Program& GetProgram(const Material*, bool isMasked);
    void SetMask(Program&, const FlatBatch&);

    Store& store;
    const bool isEmbedded;
    std::map<std::string, std::unique_ptr<Program>, std::less<>> programs[2];  // by shader; the second ones have masks
    std::vector<FlatItem> items;
    std::vector<FlatVertex> vertices;  // in the world
    std::vector<FlatVertex> shape;     // a triangle that is being cut
    std::vector<std::uint8_t> outside; // for each corner of a clipped batch, the sides that it lies beyond
    std::vector<std::uint32_t> indices;
    std::vector<Run> runs;
    std::uint32_t arrays = 0, vertexBuffer = 0, indexBuffer = 0;
};

}  // namespace engine::gl
