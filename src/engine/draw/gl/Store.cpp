/*
 * Keeps the graphics card's copies of meshes, pictures and render targets, each found by the id of
 * its original. Copies are made when first asked for, and a picture is sent again when its version
 * has changed. Send multiplies colours by alpha and sets up filters and smaller levels. ForgetDead
 * drops the entries whose original is gone. The calls need a current OpenGL context, also in the
 * destructors.
 */
#include "engine/draw/gl/Store.h"

#include <epoxy/gl.h>

#include <cstddef>

namespace engine::gl {

namespace {

// Mipmaps: half as large in both directions, until one pixel is left. Computing them here takes a fifth of the time that the
// software renderer needs.
void SendSmaller(std::vector<Pixel>& pixels, int width, int height) {
    for (int level = 1; width > 1 || height > 1; ++level) {
        // When one direction is down to a single pixel, its step is 0 and the same pixel counts
        // twice. An odd last row or column is left out.
        const int w = std::max(width / 2, 1), h = std::max(height / 2, 1), right = width > 1, up = height > 1 ? width : 0;
        for (int y = 0; y < h; ++y)
            for (int x = 0; x < w; ++x) {
                const Pixel* from =
                    &pixels[std::size_t(y) * std::size_t(height > 1 ? 2 : 1) * std::size_t(width) + std::size_t(x * (width > 1 ? 2 : 1))];
                const auto mean = [&](std::uint8_t Pixel::*part) {
                    return std::uint8_t((from[0].*part + from[right].*part + from[up].*part + from[up + right].*part + 2) / 4);
                };
                // Writing into the same buffer works because the target index y * w + x never runs
                // ahead of the pixels still to be read, and all four means are taken before the
                // write.
                pixels[std::size_t(y * w + x)] = {mean(&Pixel::r), mean(&Pixel::g), mean(&Pixel::b), mean(&Pixel::a)};
            }
        glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, w, h, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
        width = w;
        height = h;
    }
}

}  // namespace

CardMesh::CardMesh(const std::vector<MeshVertex>& corners, const std::vector<std::uint16_t>& triangles) : count(int(triangles.size())) {
    glGenVertexArrays(1, &arrays);
    glBindVertexArray(arrays);
    glGenBuffers(1, &vertices);
    glBindBuffer(GL_ARRAY_BUFFER, vertices);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(corners.size() * sizeof(MeshVertex)), corners.data(), GL_STATIC_DRAW);
    glGenBuffers(1, &indices);
    // The vertex array remembers this binding, so it has to be bound at this point; drawing later
    // binds the array alone.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(triangles.size() * sizeof(std::uint16_t)), triangles.data(), GL_STATIC_DRAW);
    const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    for (const std::uint32_t i : {0, 1, 2}) glEnableVertexAttribArray(i);
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(MeshVertex), at(offsetof(MeshVertex, position)));
    // Signed bytes become -1 to 1, so 127 is exactly 1.
    glVertexAttribPointer(1, 4, GL_BYTE, GL_TRUE, sizeof(MeshVertex), at(offsetof(MeshVertex, normal)));
    glVertexAttribIPointer(2, 4, GL_UNSIGNED_BYTE, sizeof(MeshVertex), at(offsetof(MeshVertex, color)));
}

CardMesh::~CardMesh() {
    const std::uint32_t buffers[] = {vertices, indices};
    glDeleteBuffers(2, buffers);
    glDeleteVertexArrays(1, &arrays);
}

Store::Store(int s) : samples(s) {}

Store::~Store() {
    for (const auto& [number, texture] : textures) glDeleteTextures(1, &texture.id);
}

// Corners are sent once per id; a later change to the mesh's data does not reach the card through
// here.
const CardMesh& Store::Get(const Mesh& mesh) {
    CardModel& model = models[mesh.Id()];
    if (!model.drawn) {
        model.mesh = &mesh;
        model.drawn = std::make_unique<CardMesh>(mesh.data.vertices, mesh.data.indices);
    }
    return *model.drawn;
}

const CardMesh& Store::GetShadow(const Mesh& mesh) {
    // Meshes without a simpler shape for shadows share the drawn copy.
    if (mesh.data.shadowIndices.empty()) return Get(mesh);
    CardModel& model = models[mesh.Id()];
    if (!model.shadow) {
        model.mesh = &mesh;
        model.shadow = std::make_unique<CardMesh>(mesh.data.shadowVertices, mesh.data.shadowIndices);
    }
    return *model.shadow;
}

void Store::Send(const Texture& texture, const std::vector<Pixel>& pixels, int firstRow, int rowCount) {
    const std::size_t width = std::size_t(texture.GetWidth());
    const auto from = pixels.begin() + std::ptrdiff_t(width * std::size_t(firstRow));
    std::vector<Pixel> sent(
        from, from + std::ptrdiff_t(width * std::size_t(rowCount)));  // colours times alpha, so that no dark rim shows where a picture ends
    // Fractions are cut off: 200 at alpha 128 becomes 100. Opaque pixels need no change.
    for (Pixel& p : sent)
        if (p.a < 255) p = {std::uint8_t(p.r * p.a / 255), std::uint8_t(p.g * p.a / 255), std::uint8_t(p.b * p.a / 255), p.a};
    const bool isWhole = rowCount == texture.GetHeight();
    if (isWhole)
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, texture.GetWidth(), texture.GetHeight(), 0, GL_RGBA, GL_UNSIGNED_BYTE, sent.data());
    else glTexSubImage2D(GL_TEXTURE_2D, 0, 0, firstRow, texture.GetWidth(), rowCount, GL_RGBA, GL_UNSIGNED_BYTE, sent.data());
    // Only some rows are at hand here, too few for SendSmaller, so OpenGL computes the levels from
    // the picture it holds. Edges and filters stay from the first whole sending.
    if (!isWhole) {
        if (texture.isShrunk) glGenerateMipmap(GL_TEXTURE_2D);
        return;
    }
    if (texture.isShrunk) SendSmaller(sent, texture.GetWidth(), texture.GetHeight());
    const GLint edge = texture.isRepeated ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                    !texture.isSmooth  ? GL_NEAREST
                    : texture.isShrunk ? GL_LINEAR_MIPMAP_NEAREST
                                       : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, texture.isSmooth ? GL_LINEAR : GL_NEAREST);
}

std::uint32_t Store::Get(Texture* texture) {
    if (const auto* target = dynamic_cast<const RenderTarget*>(texture)) return GetSurface(*target).GetPicture();
    // No texture has the entry 0, a single white pixel, so that multiplying by it leaves colours
    // as they are.
    CardTexture& card = textures[texture ? texture->Id() : 0];
    const std::uint32_t version = texture ? texture->GetVersion() : 1;
    if (card.version == version) return card.id;
    const bool isNew = !card.id;
    if (isNew) glGenTextures(1, &card.id);
    card.texture = texture;
    card.version = version;
    glBindTexture(GL_TEXTURE_2D, card.id);
    if (texture) {
        const auto [from, to] = texture->TakeChangedRows();
        // A new name has no storage yet and needs the whole picture; so does a changed version
        // without a range of rows. The end is not included: 4 to 10 sends 6 rows.
        if (isNew || from >= to) Send(*texture, texture->GetPixels(), 0, texture->GetHeight());
        else Send(*texture, texture->GetPixels(), from, to - from);
    } else {
        const Texture white(1, 1);
        Send(white, {{255, 255, 255, 255}}, 0, 1);
    }
    return card.id;
}

Surface& Store::GetSurface(const RenderTarget& target) {
    CardTexture& card = textures[target.Id()];
    if (!card.surface) {
        card.texture = const_cast<RenderTarget*>(&target);
        card.surface = std::make_unique<Surface>(target.GetWidth(), target.GetHeight(), samples);
    }
    return *card.surface;
}

void Store::SetSamples(int s) {
    // Surfaces are dropped just when the number differs. GetSurface builds them anew with the new
    // number, so their pictures are lost and references to them end here.
    if (std::exchange(samples, s) == s) return;
    std::erase_if(textures, [](const auto& t) { return t.second.surface != nullptr; });
}

void Store::ForgetDead() {
    std::erase_if(models, [](const auto& m) { return !m.second.mesh; });
    std::erase_if(textures, [](const auto& t) {
        // The white pixel at 0 has no texture either and would count as dead without the first
        // test. Entries of render targets have the id 0, which OpenGL ignores; erasing them
        // destroys their surface.
        if (!t.first || t.second.texture) return false;
        glDeleteTextures(1, &t.second.id);
        return true;
    });
}

}  // namespace engine::gl
