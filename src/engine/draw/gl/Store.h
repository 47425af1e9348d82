// The pictures and models on the graphics card. They are uploaded when first drawn and after each change, and deleted
// together with the picture or model.
#pragma once
#include <memory>
#include <unordered_map>

#include "engine/draw/Mesh.h"
#include "engine/draw/RenderTarget.h"
#include "engine/draw/gl/Surface.h"

namespace engine::gl {

// A model's corners and triangles.
struct CardMesh {
    CardMesh(const std::vector<MeshVertex>&, const std::vector<std::uint16_t>&);
    ~CardMesh();
    CardMesh(const CardMesh&) = delete;
    std::uint32_t arrays = 0, vertices = 0, indices = 0;
    int count = 0;  // of indices
};

class Store {
public:
    explicit Store(int samples);
    ~Store();

    const CardMesh& Get(const Mesh&);
    const CardMesh& GetShadow(const Mesh&);
    std::uint32_t Get(Texture*);  // none: plain white
    Surface& GetSurface(const RenderTarget&);

    void SetSamples(int);
    void ForgetDead();

private:
    struct CardTexture {
        Ref<Texture> texture;
        std::uint32_t id = 0, version = 0;
        std::unique_ptr<Surface> surface;
    };
    struct CardModel {
        Ref<const Mesh> mesh;
        std::unique_ptr<CardMesh> drawn, shadow;
    };
    static void Send(const Texture&, const std::vector<Pixel>&, int firstRow, int rowCount);

    std::unordered_map<std::uint32_t, CardTexture> textures;  // by the number of the object
    std::unordered_map<std::uint32_t, CardModel> models;
    int samples;
};

}  // namespace engine::gl
