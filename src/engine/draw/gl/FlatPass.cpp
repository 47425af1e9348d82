/*
 * Collects flat pictures from their sources, sorts them, and turns them into one list of vertices
 * in world space, one of indices, and runs that each take one draw call. The order is Start, then
 * Add for each batch, then DrawAdded; Draw and Prime both follow it. Runs keep plain pointers to
 * textures, materials and masked batches, so these must live until DrawAdded returns. The lists
 * are members and keep their memory from one camera to the next.
 */
#include "engine/draw/gl/FlatPass.h"

#include <epoxy/gl.h>

#include <cstddef>
#include <tuple>

#include "engine/Log.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/Material.h"
#include "engine/draw/gl/ShaderText.h"

namespace engine::gl {
namespace {

FlatVertex Between(const FlatVertex& a, const FlatVertex& b, float t) {
    FlatVertex v{.position = Mix(a.position, b.position, t), .uv = a.uv + (b.uv - a.uv) * t, .color = 0};
    // Each of the four bytes is blended by itself; blending the packed number would let one
    // channel spill into the next.
    for (int shift = 0; shift < 32; shift += 8) {
        const float from = float(a.color >> shift & 255), to = float(b.color >> shift & 255);
        v.color |= std::uint32_t(std::lround(Mix(from, to, t))) << shift;
    }
    return v;
}

// Cuts away what lies outside one side of the rectangle; inside is where distance(vertex) >= 0.
template <class F> void Cut(std::vector<FlatVertex>& shape, F distance) {
    // Walks around the shape and keeps the corners inside, plus a new one wherever an edge crosses
    // the side. An empty shape stays empty. Cutting a convex shape adds at most one corner, so a
    // triangle has at most seven after four sides.
    std::vector<FlatVertex> kept;
    for (std::size_t i = 0; i < shape.size(); ++i) {
        const FlatVertex &a = shape[i], &b = shape[(i + 1) % shape.size()];
        const float da = distance(a.position), db = distance(b.position);
        if (da >= 0) kept.push_back(a);
        // The signs differ here, so da - db cannot be zero. With da = 1 and db = -3 the new corner
        // lies at 1 / 4 of the way from a to b.
        if ((da >= 0) != (db >= 0)) kept.push_back(Between(a, b, da / (da - db)));
    }
    shape.swap(kept);
}

}  // namespace

FlatPass::FlatPass(Store& s, bool e) : store(s), isEmbedded(e) {
    glGenVertexArrays(1, &arrays);
    glGenBuffers(1, &vertexBuffer);
    glGenBuffers(1, &indexBuffer);
    // The vertex array remembers the index buffer and the attribute layout, so it must be bound
    // before both are set. It doesn't remember the GL_ARRAY_BUFFER binding, which is why DrawAdded
    // binds that again.
    glBindVertexArray(arrays);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    for (const std::uint32_t i : {0, 1, 2}) glEnableVertexAttribArray(i);
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(FlatVertex), at(offsetof(FlatVertex, position)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(FlatVertex), at(offsetof(FlatVertex, uv)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(FlatVertex), at(offsetof(FlatVertex, color)));
}

FlatPass::~FlatPass() {
    const std::uint32_t buffers[] = {vertexBuffer, indexBuffer};
    glDeleteBuffers(2, buffers);
    glDeleteVertexArrays(1, &arrays);
}

void FlatPass::Start() {
    vertices.clear();
    indices.clear();
    runs.clear();
}

// Draws three equal vertices, which cover no pixel but make the driver prepare the shader. 0 is
// the plain picture, 1 and 2 are the named materials, 3 is the plain picture with a mask.
// Afterwards the runs still point to locals of this method, so the next drawing must begin with
// Start.
void FlatPass::Prime(int shader) {
    Material material(shader == 1 ? "add" : shader == 2 ? "grey" : "picture");
    Texture picture(4, 4);  // some drivers treat smaller ones differently
    FlatBatch nothing;
    nothing.texture = &picture;
    nothing.material = &material;
    nothing.vertices.resize(3);
    nothing.indices = {0, 1, 2};
    if (shader == 3) nothing.mask = FlatMask{};
    Start();
    Add(nothing);
    DrawAdded({});
}

void FlatPass::Draw(const Camera& camera) {
    items.clear();
    for (const FlatSource& source : GetFlatSources()) source(camera, items);
    // The layer counts before the order: layer 0, order 9 comes before layer 1, order 0. A stable
    // sort keeps equal items in the order in which their sources gave them.
    std::stable_sort(items.begin(), items.end(), [](const FlatItem& a, const FlatItem& b) {
        return std::tie(a.sortingLayer, a.order) < std::tie(b.sortingLayer, b.order);
    });
    Start();
    for (const FlatItem& item : items)
        if (item.batch) Add(*item.batch);
    DrawAdded(camera.GetProjection() * camera.GetView());
}

void FlatPass::DrawAdded(const Mat4& viewProjection) {
    if (indices.empty()) return;
    glBindVertexArray(arrays);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(FlatVertex)), vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(std::uint32_t)), indices.data(), GL_STREAM_DRAW);
    // Pictures blend in sorted order, so they must not write depth and hide each other. Culling is
    // off because a mirroring matrix turns triangles around. The end of the method restores what
    // Painter sets only once.
    glEnable(GL_BLEND);
    glDepthMask(GL_FALSE);
    glDisable(GL_CULL_FACE);
    for (const Run& run : runs) {
        Program& program = GetProgram(run.material, run.masked);
        const std::uint32_t picture = store.Get(run.texture);  // before the next bind: it may upload the picture
        program.Use();
        if (run.masked) SetMask(program, *run.masked);
        program.Set("viewProjection", viewProjection);
        program.Set("offset", run.material ? run.material->GetOffset() : Vec2{});
        glBindTexture(GL_TEXTURE_2D, picture);
        glBindVertexArray(arrays);
        const bool isLight = run.material && run.material->shader == "add";  // also shines over objects in front of it
        (isLight ? glDisable : glEnable)(GL_DEPTH_TEST);
        // The last argument is an offset in bytes: a run that starts at index 6 starts at byte 24.
        glDrawElements(GL_TRIANGLES, GLsizei(run.count), GL_UNSIGNED_INT, reinterpret_cast<const void*>(run.first * sizeof(std::uint32_t)));
        ++GetDrawCost().calls;
    }
    GetDrawCost().triangles += int(indices.size() / 3);
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
}

void FlatPass::Add(const FlatBatch& batch) {
    const Material* material = batch.material.Get();
    Texture* texture = batch.texture.Get();
    // A texture of the batch itself wins over that of its material.
    if (!texture && material) texture = material->GetTexture();
    const std::size_t before = indices.size();
    if (batch.clip) {
        AddClipped(batch);
    } else {
        const auto first = std::uint32_t(vertices.size());
        for (const FlatVertex& v : batch.vertices) vertices.push_back({batch.matrix.Point(v.position), v.uv, v.color});
        for (const std::uint32_t index : batch.indices) indices.push_back(first + index);
    }
    const std::size_t added = indices.size() - before;
    if (!added) return;
    const FlatBatch* masked = batch.mask ? &batch : nullptr;
    // Only the last run can grow, since joining across another one would change the order. Two
    // like batches of 6 indices become one run of 12. A masked batch stays alone because its mask
    // is set through uniforms, which hold for a whole draw call.
    if (!masked && !runs.empty() && !runs.back().masked && runs.back().texture == texture && runs.back().material == material)
        runs.back().count += added;
    else runs.push_back({texture, material, masked, before, added});
}

void FlatPass::SetMask(Program& program, const FlatBatch& batch) {
    const FlatMask& mask = *batch.mask;
    // The lower limit keeps an empty area from dividing by zero.
    const Vec2 whole{std::max(mask.area.width, 1e-3f), std::max(mask.area.height, 1e-3f)};
    // Maps the area to 0 to 1: with x = 10 and width = 20, 10 becomes 0 and 30 becomes 1. As the
    // area is in the batch's own space, world positions first go through the inverse of its
    // matrix.
    const Mat4 toArea = Mat4::Place({-mask.area.x / whole.x, -mask.area.y / whole.y, 0}, {}, {1 / whole.x, 1 / whole.y, 1});
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, store.Get(mask.picture.Get()));
    // The other passes bind their pictures without choosing a unit, so unit 0 must be active
    // again.
    glActiveTexture(GL_TEXTURE0);
    program.Set("mask", 1);
    program.Set("toMask", toArea * batch.matrix.Inverse());
    program.Set("sharpness", Vec2{whole.x / std::max(mask.softness.x, 1e-3f), whole.y / std::max(mask.softness.y, 1e-3f)});
}

// Most triangles lie wholly inside or outside; only those on the edge are cut.
void FlatPass::AddClipped(const FlatBatch& batch) {
    // The rectangle is in the batch's own space, so corners are tested and cut before the matrix
    // is applied.
    const Rect& clip = *batch.clip;
    const float right = clip.x + clip.width, top = clip.y + clip.height;
    const auto start = std::uint32_t(vertices.size());
    outside.clear();
    for (const FlatVertex& v : batch.vertices) {
        const Vec3 p = v.position;
        // One bit for each side: 1 left, 2 right, 4 below, 8 above. A corner to the left and above
        // gets 9.
        outside.push_back(std::uint8_t((p.x < clip.x) | (p.x > right) << 1 | (p.y < clip.y) << 2 | (p.y > top) << 3));
        vertices.push_back({batch.matrix.Point(p), v.uv, v.color});
    }
    for (std::size_t i = 0; i + 2 < batch.indices.size(); i += 3) {
        const std::uint32_t corners[] = {batch.indices[i], batch.indices[i + 1], batch.indices[i + 2]};
        const std::uint8_t a = outside[corners[0]], b = outside[corners[1]], c = outside[corners[2]];
        // A shared bit means that all three corners lie beyond the same side, so nothing can be
        // visible. Corners with 1, 2 and 4 share none and are cut, even if nothing remains.
        if (a & b & c) continue;
        if (!(a | b | c)) {
            for (const std::uint32_t corner : corners) indices.push_back(start + corner);
            continue;
        }
        shape = {batch.vertices[corners[0]], batch.vertices[corners[1]], batch.vertices[corners[2]]};
        Cut(shape, [&](Vec3 p) { return p.x - clip.x; });
        Cut(shape, [&](Vec3 p) { return right - p.x; });
        Cut(shape, [&](Vec3 p) { return p.y - clip.y; });
        Cut(shape, [&](Vec3 p) { return top - p.y; });
        const auto first = std::uint32_t(vertices.size());
        for (const FlatVertex& v : shape) vertices.push_back({batch.matrix.Point(v.position), v.uv, v.color});
        // Fans out from corner 0: five corners give 0-1-2, 0-2-3 and 0-3-4. Fewer than three give
        // no triangle.
        for (std::uint32_t corner = 2; corner < shape.size(); ++corner)
            for (const std::uint32_t index : {0u, corner - 1, corner}) indices.push_back(first + index);
    }
}

Program& FlatPass::GetProgram(const Material* material, bool isMasked) {
    const std::string_view shader = material ? std::string_view(material->shader) : "picture";
    auto& variants = programs[isMasked];
    if (const auto found = variants.find(shader); found != variants.end()) return *found->second;
    std::vector<std::string> defines;
    if (isMasked) defines.push_back("MASKED");
    if (shader == "add") defines.push_back("BRIGHTENS");
    else if (shader == "grey") defines.push_back("GREY");
    else if (shader != "picture") LogWarning("no shader for flat pictures is called " + std::string(shader));
    auto& program = variants[std::string(shader)];
    program = std::make_unique<Program>(text::flatVertex, text::flatFragment, defines, isEmbedded);
    return *program;
}

}  // namespace engine::gl
