// Meshes under one camera: their shadows, then the lit models, then what is seen through.
// Equal models go to the graphics card in one call.
#pragma once
#include <memory>
#include <unordered_map>

#include "engine/draw/Camera.h"
#include "engine/draw/Figure.h"
#include "engine/draw/Particles.h"
#include "engine/draw/gl/Program.h"
#include "engine/draw/gl/Quality.h"
#include "engine/draw/gl/Store.h"

namespace engine::gl {

class SolidPass {
public:
    SolidPass(Store&, Quality, bool isEmbedded);
    ~SolidPass();

    // Draws nothing with one of the shaders. The graphics driver finishes a shader when it is first used, which takes too
    // long in the middle of a match.
    static constexpr int shaders = 8;
    void Prime(int shader);

    // In this order, for each camera.
    void Gather(const Camera&);
    void DrawShadows();
    void DrawSolid();
    void DrawSeenThrough();
    bool HasSeen() const { return !seen.empty(); }

private:
    enum Mode : std::uint8_t { solid, clear, glow, shadow, modes };
    struct Instance {
        Vec4 rows[3];
        Vec4 highlight, seat, tint;  // linear; the alpha of the seat's colour says how much all of it shines
    };
    struct Item {
        const Mesh* mesh = nullptr;
        const MeshRenderer* from = nullptr;
        const Figure* figure = nullptr;  // of bending ones
        Mode mode = solid;
        std::uint64_t palette = 0;  // equal for equal recolouring
        std::uint32_t hidden = 0;
        float away = 0;
        Instance instance;

        bool IsLike(const Item& o) const {
            return !figure && !o.figure && mesh == o.mesh && mode == o.mode && palette == o.palette && hidden == o.hidden;
        }
    };

    void Add(const MeshRenderer&);
    void Add(const Particles&);
    void AddDisc(const Figure&);
    bool IsSeen(Vec3 center, float radius) const;
    bool ThrowsIntoView(Vec3 center, float radius) const;
    void FitShadows();
    void SendInstances();

    void Draw(const std::vector<Item>&, Mode, std::size_t firstInstance);
    void DrawGroup(Program&, const Item&, std::size_t firstInstance, std::size_t count, Mode);
    void SetPalette(Program&, const Item&) const;
    void SetBones(Program&, const Figure&) const;
    Program& Prepare(Mode, bool bends);

    Store& store;
    const Quality quality;
    const bool isEmbedded;
    std::unique_ptr<Program> programs[modes][2];
    bool isPrepared[modes][2] = {};  // for this camera
    Program* inUse = nullptr;

    // Of the camera that is drawn.
    const Camera* camera = nullptr;
    Mat4 viewProjection, shadowView, shadowLookup;
    Vec4 sides[6];
    Vec3 eye, sun;
    Surroundings light;
    std::vector<Item> seen, casters;
    std::unordered_map<std::uint32_t, float> shadowReach;  // of each camera's last picture

    Mesh disc;
    std::uint32_t instances = 0, shadowMap = 0, shadowFrame = 0;
};

}  // namespace engine::gl
