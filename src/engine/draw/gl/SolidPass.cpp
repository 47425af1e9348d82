/*
 * Turns the renderers and particles that one camera sees into instanced OpenGL calls. Gather fills
 * two lists, what is visible and what throws shadows, sorts them so that equal models stand side
 * by side, fits the sun's view around the casters and sends both lists into one instance buffer.
 * The drawing methods walk the same lists and find their instances by position, so Gather must
 * come first and the lists must stay as they are until drawing ends. Shader programs are made at
 * first use, and what depends on the camera is set once per program after each Gather.
 */
#include "engine/draw/gl/SolidPass.h"

#include <epoxy/gl.h>

#include <tuple>

#include "engine/draw/Drawing.h"
#include "engine/draw/RunningList.h"
#include "engine/draw/gl/Context.h"
#include "engine/draw/gl/ShaderText.h"

namespace engine::gl {
namespace {

// Must agree with the arrays in ShaderText.h: palette[48] and paletteKind[48], and bones[96],
// which is 32 bones of three rows.
constexpr int largestPalette = 48, largestSkeleton = 32;

// Raises a screen colour to the power 2.2, so .5 becomes about .22; alpha stays as it is. White,
// which pow would not change, skips the three calls. Negative parts are clamped because pow gives
// no number for them.
Vec4 Linear(Color c) {
    if (c.r == 1 && c.g == 1 && c.b == 1) return {1, 1, 1, c.a};
    return {std::pow(std::max(c.r, 0.f), 2.2f), std::pow(std::max(c.g, 0.f), 2.2f), std::pow(std::max(c.b, 0.f), 2.2f), c.a};
}

// The matrix lies in columns, so row r is every fourth value from r on, and its w is the shift.
// The shader takes the dot product of each row with (p, 1); the fourth row is dropped, so the
// matrix must not hold a perspective.
void SetRows(Vec4 (&rows)[3], const Mat4& m) {
    for (int r = 0; r < 3; ++r) rows[r] = {m.m[r], m.m[4 + r], m.m[8 + r], m.m[12 + r]};
}

// A soft dark spot: its middle is the darkest.
MeshData MakeDisc() {
    constexpr int corners = 16;
    MeshData data;
    data.palette = {{"shadow", {0, 0, 0}}};
    data.bones = {{"root"}};
    // Corner 0 is the middle. glowVertex reads open as alpha: 128 / 255 is about .5 here, 97 / 255
    // about .38 on the inner ring, and 0 on the outer one, so the rim fades into the ground.
    data.vertices.push_back({.normal = {0, 127, 0}, .open = 128});
    for (const auto& [radius, open] : {std::pair{0.2f, 97}, {0.42f, 0}})
        for (int i = 0; i < corners; ++i) {
            // Going round backwards makes the triangles counterclockwise when seen from above.
            const float angle = -2 * pi * float(i) / corners;
            data.vertices.push_back(
                {.position = {std::cos(angle) * radius, 0, std::sin(angle) * radius}, .normal = {0, 127, 0}, .open = std::uint8_t(open)});
        }
    for (int i = 0; i < corners; ++i) {
        const int next = (i + 1) % corners;
        // One triangle from the middle to the inner ring, then two between the rings. The inner
        // ring has the corners 1 to 16, the outer 17 to 32. For i = 15, next wraps to 0 and the
        // triangles are 0 16 1, 16 32 1 and 1 32 17.
        for (const int corner : {0, 1 + i, 1 + next, 1 + i, 1 + corners + i, 1 + next, 1 + next, 1 + corners + i, 1 + corners + next})
            data.indices.push_back(std::uint16_t(corner));
    }
    data.ranges = {{0, std::uint32_t(data.indices.size()), 0, 0}};
    return data;
}

}  // namespace

SolidPass::SolidPass(Store& s, Quality q, bool e) : store(s), quality(q), isEmbedded(e), disc(MakeDisc()) {
    glGenBuffers(1, &instances);
    // Without shadows both names stay 0, which OpenGL takes as no texture when binding and ignores
    // when deleting.
    if (!quality.shadowSize) return;
    glGenTextures(1, &shadowMap);
    glBindTexture(GL_TEXTURE_2D, shadowMap);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, quality.shadowSize, quality.shadowSize, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT,
                 nullptr);
    // The compare mode is what lets the shader read the map through sampler2DShadow: a lookup
    // gives the result of the test, 1 where the pixel is no farther from the sun than the stored
    // depth.
    for (const auto& [what, value] : {std::pair{GL_TEXTURE_MIN_FILTER, GL_LINEAR},
                                      {GL_TEXTURE_MAG_FILTER, GL_LINEAR},
                                      {GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE},
                                      {GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL},
                                      {GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE},
                                      {GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE}})
        glTexParameteri(GL_TEXTURE_2D, GLenum(what), value);
    glGenFramebuffers(1, &shadowFrame);
    BindFrame(GL_FRAMEBUFFER, shadowFrame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, shadowMap, 0);
    // There is no colour attachment, so drawing and reading of colours are switched off for this
    // frame.
    const GLenum none = GL_NONE;
    glDrawBuffers(1, &none);
    glReadBuffer(GL_NONE);
}

SolidPass::~SolidPass() {
    glDeleteBuffers(1, &instances);
    glDeleteTextures(1, &shadowMap);
    glDeleteFramebuffers(1, &shadowFrame);
}

// The number holds the mode in shader / 2 and the bending in its lowest bit: 5 is glow with BENDS.
// The instance is all zeros, so every corner lands on the same point and no pixel is covered, yet
// the real drawing path runs.
void SolidPass::Prime(int shader) {
    // Fails to compile when a mode is added without raising the public number of shaders.
    static_assert(shaders == 2 * modes);
    Figure figure;
    figure.mesh = &disc;
    const Item nothing{.mesh = &disc, .from = &figure, .figure = shader % 2 ? &figure : nullptr, .mode = Mode(shader / 2), .instance = {}};
    seen = {nothing};
    casters.clear();
    SendInstances();
    if (nothing.mode == solid) return DrawSolid();
    if (nothing.mode != shadow) return DrawSeenThrough();
    // DrawShadows reads casters. The single instance lies at index 0 of the buffer whichever list
    // holds it, so nothing has to be sent again.
    casters.swap(seen);
    DrawShadows();
}

// What the camera sees.

void SolidPass::Gather(const Camera& c) {
    camera = &c;
    light = c.surroundings ? *c.surroundings : GetSurroundings();
    viewProjection = c.GetProjection() * c.GetView();
    eye = c.GetNode()->GetPosition();
    sun = light.sun.Unit();
    // The six sides of the view are the fourth row of the matrix plus or minus one of the others:
    // i = 0 gives w + x, i = 1 gives w - x. A point is inside where all six are at least 0.
    for (int i = 0; i < 6; ++i) {
        const float* m = viewProjection.m;
        const int row = i / 2;
        const float sign = i % 2 ? -1.f : 1.f;
        const Vec4 side{m[3] + sign * m[row], m[7] + sign * m[4 + row], m[11] + sign * m[8 + row], m[15] + sign * m[12 + row]};
        // With a normal of length 1 the side gives distances in world units, which IsSeen compares
        // with a radius.
        const float length = std::max(Vec3{side.x, side.y, side.z}.Length(), 1e-9f);
        sides[i] = {side.x / length, side.y / length, side.z / length, side.w / length};
    }
    seen.clear();
    casters.clear();
    // Programs keep their values from the last camera, so Prepare has to set them again for this
    // one.
    for (auto& programsOfMode : isPrepared) std::fill(std::begin(programsOfMode), std::end(programsOfMode), false);
    inUse = nullptr;
    for (const MeshRenderer* renderer : RunningList<MeshRenderer>::Get())
        if (c.Sees(*renderer->GetNode())) Add(*renderer);
    for (const Particles* particles : RunningList<Particles>::Get())
        if (c.Sees(*particles->GetNode())) Add(*particles);
    // Clear models go from far to near, because blending depends on the order. The others are
    // sorted by all that IsLike compares, which brings equal ones together for a single call.
    const auto order = [](const Item& a, const Item& b) {
        if (a.mode == clear && b.mode == clear) return a.away > b.away;
        return std::tuple(a.mode, !a.figure, a.mesh->Id(), a.palette, a.hidden) <
               std::tuple(b.mode, !b.figure, b.mesh->Id(), b.palette, b.hidden);
    };
    std::stable_sort(seen.begin(), seen.end(), order);
    std::stable_sort(casters.begin(), casters.end(), order);
    // The order matters: fitting needs the complete casters, and the instances must be sent after
    // sorting, because groups are found by their index.
    FitShadows();
    SendInstances();
}

void SolidPass::Add(const MeshRenderer& renderer) {
    const Mesh* mesh = renderer.mesh.Get();
    if (!mesh && !renderer.mesh.GetName().empty()) mesh = Mesh::Missing();
    if (!mesh || mesh->data.indices.empty()) return;

    const Mat4& place = renderer.GetNode()->GetMatrix();
    // The longest axis counts, so that the sphere still encloses a model that is stretched in one
    // direction.
    const float scale =
        std::max({place.Direction({1, 0, 0}).Length(), place.Direction({0, 1, 0}).Length(), place.Direction({0, 0, 1}).Length()});
    const auto* figure = dynamic_cast<const Figure*>(&renderer);
    const bool bends = figure && !mesh->data.bones.empty() && !figure->GetPose().empty();
    const Vec3 center = place.Point(mesh->center);
    const float radius = mesh->radius * scale * (bends ? 1.7f : 1);  // limbs reach further than at rest
    const bool isSeen = IsSeen(center, radius);
    // Tested apart from isSeen: a model outside the view can still throw its shadow into it and
    // then goes to casters alone.
    const bool throws = quality.shadowSize && camera->castsShadows && renderer.castsShadow && ThrowsIntoView(center, radius);
    if (!isSeen && !throws) return;

    Item item{.mesh = mesh,
              .from = &renderer,
              .figure = bends ? figure : nullptr,
              .hidden = renderer.hiddenPieces,
              .away = Distance(center, eye)};
    Color tint = renderer.color;
    float shine = 0;
    for (const auto& used : renderer.materials)
        if (const Material* material = used.Get()) {
            tint = tint * material->GetColor();
            // Mixes the keys in their order: 5 then 7 gives 5 * 31 + 7 = 162, while 7 then 5 gives
            // 222. Without materials it stays 0, and SetPalette then looks for no recolouring.
            item.palette = item.palette * 31 + material->GetPaletteKey();
            shine = std::max(shine, material->GetFloat("glow"));
            if (material->shader == "glow") item.mode = glow;
            if (material->shader == "clear") item.mode = clear;
        }
    // A see-through tint turns solid models into clear ones; glowing ones blend anyway and keep
    // their mode.
    if (tint.a < 1 && item.mode == solid) item.mode = clear;
    SetRows(item.instance.rows, place);
    item.instance.highlight = Linear(renderer.highlight);
    item.instance.seat = Linear(renderer.seat);
    // Must follow the line above, which fills w with the alpha of the seat's colour.
    item.instance.seat.w = shine;
    item.instance.tint = Linear(tint);

    if (isSeen) {
        seen.push_back(item);
        if (figure && renderer.castsShadow) AddDisc(*figure);
    }
    if (throws && item.mode != glow) {
        // Changed after the copy for seen was made. Shadows use neither colours nor hidden pieces,
        // so clearing both lets differently coloured models share one call.
        item.mode = shadow;
        item.palette = 0;
        item.hidden = 0;
        casters.push_back(item);
    }
}

// Particles cast no shadow: the shadow map would have to stretch over their whole flight.
void SolidPass::Add(const Particles& particles) {
    if (!particles.HasModel()) return;
    const Mesh* mesh = particles.mesh ? particles.mesh.Get() : Mesh::Missing();
    const Material* material = particles.material.Get();
    for (const Particles::Piece& piece : particles.GetPieces()) {
        const Vec3 center = piece.place.Point(mesh->center);
        // Takes the scale from the x axis alone, so a piece is expected to be scaled evenly.
        if (!IsSeen(center, mesh->radius * piece.place.Direction({1, 0, 0}).Length())) continue;
        // from stays null, which works because palette stays 0: SetPalette looks at the materials
        // just when it is not.
        Item item{.mesh = mesh,
                  .mode = material && material->shader == "glow" ? glow
                          : piece.color.a < 1                    ? clear
                                                                 : solid,
                  .away = Distance(center, eye)};
        SetRows(item.instance.rows, piece.place);
        item.instance.seat.w = material ? material->GetFloat("glow") : 0;
        item.instance.tint = Linear(piece.color);
        seen.push_back(item);
    }
}

// Higher figures have a smaller, paler disc below them.
void SolidPass::AddDisc(const Figure& figure) {
    const Node& node = *figure.GetNode();
    const Vec3 place = node.GetPosition();
    const float scale = node.GetScale().y;
    const float ground = figure.ground.value_or(place.y);
    // The height above the ground, with that of the first bone added so that a jump inside the
    // animation counts too.
    const float lift = std::max(0.f, place.y - ground + (figure.GetPose().empty() ? 0 : figure.GetPose()[0].Position().y * scale));
    // At scale 1 and a lift of 1 the size is .8 * .7 = .56 and, with a shadow map, the alpha .62 *
    // .6 = .37. The size stops shrinking at a lift of 2, the alpha reaches 0 at 2.5.
    const float size = scale * 0.8f * std::clamp(1 - lift * 0.3f, 0.4f, 1.f);
    Item item{.mesh = &disc, .mode = glow};
    // Slightly above the ground, or the two surfaces would flicker through each other.
    SetRows(item.instance.rows, Mat4::Place({place.x, ground + 0.012f, place.z}, {}, {size, size, size}));
    item.instance.tint = {0, 0.008f, 0.02f, (quality.shadowSize ? 0.62f : 0.95f) * std::clamp(1 - lift * 0.4f, 0.f, 1.f)};
    seen.push_back(item);
}

// A sphere is out when it lies wholly behind one side. Near the corners of the view it may pass
// though it is outside, which costs a needless draw but loses nothing.
bool SolidPass::IsSeen(Vec3 c, float radius) const {
    for (const Vec4& s : sides)
        if (c.x * s.x + c.y * s.y + c.z * s.z + s.w < -radius) return false;
    return true;
}

// Follows the shadow away from the sun in four steps. The sphere grows on the way to cover the
// gaps: at 9 its radius is 2.25 larger.
bool SolidPass::ThrowsIntoView(Vec3 center, float radius) const {
    for (const float reach : {0.f, 2.f, 5.f, 9.f})
        if (IsSeen(center - sun * reach, radius + reach / 4)) return true;
    return false;
}

// The shadow map covers just what throws shadows into the view. It moves by whole pixels and changes its size only when it
// must, so that edges do not swim when things move.
void SolidPass::FitShadows() {
    // The old matrices may stay: DrawShadows still clears the map, so nothing in it can darken a
    // pixel.
    if (casters.empty()) return;
    const Mat4 view = Mat4::Place({}, Quat::Look(-sun), {1, 1, 1}).Inverse();
    Vec3 low{1e9f, 1e9f, 1e9f}, high = -low;
    for (const Item& item : casters) {
        const Vec4* r = item.instance.rows;
        const Vec3 c = item.mesh->center;
        const Vec3 p = view.Point({r[0].x * c.x + r[0].y * c.y + r[0].z * c.z + r[0].w, r[1].x * c.x + r[1].y * c.y + r[1].z * c.z + r[1].w,
                                   r[2].x * c.x + r[2].y * c.y + r[2].z * c.z + r[2].w});
        const float radius = item.mesh->radius * Vec3{r[0].y, r[1].y, r[2].y}.Length() * (item.figure ? 1.4f : 1);
        low = {std::min(low.x, p.x - radius), std::min(low.y, p.y - radius), std::min(low.z, p.z - radius)};
        high = {std::max(high.x, p.x + radius), std::max(high.y, p.y + radius), std::max(high.z, p.z + radius)};
    }
    // Half the side of the square, in whole units: an extent of 12.4 gives 6.2 + .1, rounded up to
    // 7.
    const float needed = std::ceil(std::max({high.x - low.x, high.y - low.y, 1.f}) / 2 + 0.1f);
    if (shadowReach.size() > 100) shadowReach.clear();  // most of these cameras no longer exist
    // A new camera starts at 0 and so takes what is needed. With half at 10, a need of 8 changes
    // nothing, 11 widens it and 6 shrinks it.
    float& half = shadowReach[camera->Id()];
    if (needed > half || needed < half * 0.7f) half = needed;
    const float pixel = 2 * half / float(quality.shadowSize);
    // With half = 8 and 1024 pixels, one pixel is 16 / 1024 = .0156 units, and the middle moves in
    // multiples of that.
    const Vec3 middle{std::round((low.x + high.x) / 2 / pixel) * pixel, std::round((low.y + high.y) / 2 / pixel) * pixel, 0};
    const float near = std::floor(low.z) - 1, far = std::ceil(high.z) + 15;
    const Mat4 moved = Mat4::Place(-middle, {}, {1, 1, 1}) * view;
    shadowView = Mat4::Orthographic(half, half, near, far) * moved;
    // Brings -1 to 1 into the 0 to 1 of a texture. The depth is drawn .05 world units towards the
    // sun, divided by the whole depth to fit its scale, so that surfaces do not shade themselves.
    shadowLookup = Mat4::Place({0.5f, 0.5f, 0.5f - 0.05f / (far - near)}, {}, {0.5f, 0.5f, 0.5f}) * shadowView;
}

void SolidPass::SendInstances() {
    std::vector<Instance> all;
    all.reserve(casters.size() + seen.size());
    // Casters come first: DrawShadows counts from 0, the other passes from casters.size().
    for (const auto* list : {&casters, &seen})
        for (const Item& item : *list) all.push_back(item.instance);
    glBindBuffer(GL_ARRAY_BUFFER, instances);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(all.size() * sizeof(Instance)), all.data(), GL_STREAM_DRAW);
}

// Drawing.

void SolidPass::DrawShadows() {
    if (!quality.shadowSize) return;
    // The map must not be bound for reading while it is drawn into.
    glBindTexture(GL_TEXTURE_2D, 0);
    BindFrame(GL_FRAMEBUFFER, shadowFrame);
    glViewport(0, 0, quality.shadowSize, quality.shadowSize);
    // glClear leaves the depth alone while the mask is off.
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
    Draw(casters, shadow, 0);
}

void SolidPass::DrawSolid() {
    glBindTexture(GL_TEXTURE_2D, shadowMap);
    Draw(seen, solid, casters.size());
}

void SolidPass::DrawSeenThrough() {
    glEnable(GL_BLEND);
    glBindTexture(GL_TEXTURE_2D, shadowMap);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);  // first only the depth, so that a figure's inside stays hidden
    Draw(seen, clear, casters.size());
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    // Relies on a depth test that lets equal depth pass, since the first round has already written
    // the nearest surface.
    Draw(seen, clear, casters.size());
    // Glowing things are hidden by what stands before them but write no depth themselves, so they
    // do not cut holes into each other. Culling is off to show both sides of thin walls.
    glDepthMask(GL_FALSE);
    glDisable(GL_CULL_FACE);
    Draw(seen, glow, casters.size());
    glEnable(GL_CULL_FACE);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
}

void SolidPass::Draw(const std::vector<Item>& items, Mode mode, std::size_t firstInstance) {
    inUse = nullptr;
    for (std::size_t i = 0, next; i < items.size(); i = next) {
        // Bending figures are never alike, so each is a group of its own with its own bones.
        for (next = i + 1; next < items.size() && items[i].IsLike(items[next]);) ++next;
        if (items[i].mode == mode) DrawGroup(Prepare(mode, items[i].figure), items[i], firstInstance + i, next - i, mode);
    }
}

void SolidPass::DrawGroup(Program& program, const Item& item, std::size_t firstInstance, std::size_t count, Mode mode) {
    const CardMesh& mesh = mode == shadow ? store.GetShadow(*item.mesh) : store.Get(*item.mesh);
    glBindVertexArray(mesh.arrays);
    // The pointers below refer to the buffer bound at that moment, so it must be bound before
    // them. The call always counts from instance 0; the group's start is therefore added to the
    // byte offsets, and the pointers are set anew for each group.
    glBindBuffer(GL_ARRAY_BUFFER, instances);
    const std::uint32_t used = mode == shadow ? 3 : 6;
    for (std::uint32_t i = 0; i < used; ++i) {
        glEnableVertexAttribArray(3 + i);
        glVertexAttribPointer(3 + i, 4, GL_FLOAT, GL_FALSE, sizeof(Instance),
                              reinterpret_cast<const void*>(firstInstance * sizeof(Instance) + i * sizeof(Vec4)));
        glVertexAttribDivisor(3 + i, 1);
    }
    if (item.figure) SetBones(program, *item.figure);
    if (mode == solid || mode == clear) SetPalette(program, item);

    const auto draw = [&](std::uint32_t first, std::uint32_t length) {
        glDrawElementsInstanced(GL_TRIANGLES, GLsizei(length), GL_UNSIGNED_SHORT,
                                reinterpret_cast<const void*>(std::size_t(first) * sizeof(std::uint16_t)), GLsizei(count));
        ++GetDrawCost().calls;
        GetDrawCost().triangles += int(length / 3 * count);
    };
    GetDrawCost().meshes += int(count);
    // A shadow mesh may have its own triangles, for which the ranges of the drawn mesh would not
    // hold.
    if (mode == shadow || item.mesh->data.ranges.empty()) return draw(0, std::uint32_t(mesh.count));
    std::uint32_t first = 0, length = 0;  // neighbouring ranges go together
    for (const MeshRange& range : item.mesh->data.ranges) {
        if (!range.IsDrawn(item.hidden)) continue;
        // Ranges 0+30 and 30+60 become one call of 90 indices. If the second is hidden and the
        // next begins at 90, the first 30 are drawn here, the length returns to 0 and a new run
        // starts.
        if (length && first + length != range.first) draw(first, std::exchange(length, 0));
        if (!length) first = range.first;
        length += range.count;
    }
    if (length) draw(first, length);
}

void SolidPass::SetPalette(Program& program, const Item& item) const {
    Vec4 colors[largestPalette], kinds[largestPalette];
    const std::size_t count = std::min<std::size_t>(item.mesh->data.palette.size(), largestPalette);
    for (std::size_t i = 0; i < count; ++i) {
        const MeshColor& entry = item.mesh->data.palette[i];
        std::optional<Color> own;
        // The last material that knows the colour wins.
        if (item.palette)
            for (const auto& used : item.from->materials)
                if (const Material* material = used.Get())
                    if (const auto found = material->FindPaletteColor(entry.name, i)) own = found;
        colors[i] = Linear(own.value_or(entry.color));
        colors[i].w = entry.gloss;
        // A seat's entry that a material has recoloured loses mark 1, as the shader would
        // otherwise replace the new colour with that of the seat.
        kinds[i] = {entry.glow, entry.isSeat && !own ? 1.f : entry.name == "top" ? 2.f : entry.name == "rim" ? 3.f : 0.f};
    }
    program.Set("palette", std::span(colors, count));
    program.Set("paletteKind", std::span(kinds, count));
}

void SolidPass::SetBones(Program& program, const Figure& figure) const {
    Vec4 bones[largestSkeleton][3];
    const std::size_t count = std::min<std::size_t>(figure.mesh->data.bones.size(), largestSkeleton);
    // Three rows per bone, as bend() reads them: bone 2 begins at 6. Bones beyond the end of the
    // pose get a default matrix.
    for (std::size_t i = 0; i < count; ++i) SetRows(bones[i], i < figure.GetPose().size() ? figure.GetPose()[i] : Mat4{});
    program.Set("bones", std::span(&bones[0][0], count * 3));
}

Program& SolidPass::Prepare(Mode mode, bool bends) {
    auto& program = programs[mode][bends];
    if (!program) {
        std::vector<std::string> defines;
        if (bends) defines.push_back("BENDS");
        if (mode == clear) defines.push_back("CLEAR");
        if (quality.hasPixelLight) defines.push_back("PIXEL_LIGHT");
        if (quality.shadowSize) defines.push_back("SHADOWS");
        if (quality.hasSoftShadows) defines.push_back("SOFT_SHADOWS");
        using namespace text;
        const std::string place = placing, lights = lighting;
        if (mode == shadow) program = std::make_unique<Program>(place + shadowVertex, shadowFragment, defines, isEmbedded);
        else if (mode == glow) program = std::make_unique<Program>(place + glowVertex, plainFragment, defines, isEmbedded);
        else program = std::make_unique<Program>(place + lights + solidVertex, lights + solidFragment, defines, isEmbedded);
    }
    // Comes before the values are set, since uniforms go to the program in use.
    if (inUse != program.get()) program->Use();
    inUse = program.get();
    if (std::exchange(isPrepared[mode][bends], true)) return *program;

    program->Set("viewProjection", mode == shadow ? shadowView : viewProjection);
    if (mode == shadow || mode == glow) return *program;
    program->Set("shadowProjection", shadowLookup);
    program->Set("eye", eye);
    program->Set("sun", sun);
    program->Set("sunLight", light.sunLight);
    program->Set("skyLight", light.skyLight);
    program->Set("groundLight", light.groundLight);
    program->Set("haze", light.haze);
    // A depth near 0 is raised to .01 to keep the division finite. With haze from 40 and a depth
    // of 20, a place 50 away gets 10 / 20 = .5, squared to .25.
    program->Set("hazeRange", Vec2{light.hazeFrom, 1 / std::max(light.hazeDepth, 0.01f)});
    return *program;
}

}  // namespace engine::gl
