// Many small pictures or models that fly from a node: sparks, dust, clods, confetti, rain.
//
//     sparks->Play();
//     sparks->Stop();      // no new particles; existing ones live to their end
//     sparks->Restart();
#pragma once
#include "engine/Node.h"
#include "engine/draw/Flat.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"

namespace engine {

class Particles : public Behaviour {
public:
    bool playsAtStart = true;  // also whenever its node becomes active again
    bool isLooping = true;
    float delay = 0;        // seconds before the first round
    float duration = 1;     // seconds of one round
    float rate = 20;        // born in each second
    std::int32_t burst = 0; // born at once when a round begins
    std::int32_t most = 500;

    // Each particle draws its own value between the two.
    float lifeFrom = 0.6f, lifeTo = 1;
    float speedFrom = 1, speedTo = 2;
    float sizeFrom = 0.15f, sizeTo = 0.25f;  // its height; pictures keep their shape
    float turnFrom = 0, turnTo = 0;  // degrees a second
    float spreadFrom = 0, spread = 25;  // degrees off the node's up direction; 0 to 180 is a ball
    float radius = 0;                // born within this distance of the node
    bool isRing = false;             // born just at that distance, around its up direction, and fly away from the middle
    float gravity = 0;               // units a second, each second, downwards
    float drag = 0;                  // share of the speed lost in a second
    float grow = 0;                  // share of its life in which each grows to its size
    float hold = 0;                  // share of its life before it turns to its end size and colour
    float endSize = 0;               // share of the size that is left at the end
    float stretch = 0;               // pictures point along their flight, longer by the distance flown in this many seconds
    bool isInWorld = true;           // false: particles in flight move along with the node
    bool isRealTime = false;         // continues while the game is paused

    Color startColor, endColor{1, 1, 1, 0};
    Asset<Texture> texture;    // none: a soft dot
    Asset<Mesh> mesh;          // flies in place of a picture, its size times that of the particle; "glow" makes it a light
    Asset<Material> material;
    std::int32_t columns = 1, rows = 1;  // a picture of several; each particle takes one
    std::int32_t sortingLayer = 0, order = 0;

    void Play();
    void Stop() { isEmitting = false; }
    void Restart();
    void Clear() { alive.clear(); }
    bool IsPlaying() const { return isEmitting || !alive.empty(); }
    std::size_t GetCount() const { return alive.size(); }

    // Where the models fly.
    struct Piece {
        Mat4 place;
        Color color;
    };
    bool HasModel() const { return mesh || !mesh.GetName().empty(); }
    std::vector<Piece> GetPieces() const;

    void Enabled() override;
    void Disabled() override;

    FIELDS_AFTER(Behaviour, playsAtStart, isLooping, delay, duration, rate, burst, most, lifeFrom, lifeTo, speedFrom, speedTo, sizeFrom,
                 sizeTo, turnFrom, turnTo, spreadFrom, spread, radius, isRing, gravity, drag, grow, hold, endSize, stretch, isInWorld,
                 isRealTime, startColor, endColor, texture, mesh, material, columns, rows, sortingLayer, order);
    CALLS(Play, Stop, Restart, Clear);

private:
    friend class FlatScene;
    struct Particle {
        Vec3 position, speed, axis;  // turns about the axis, pictures in their plane
        float age, life, size, angle, turn;
        int picture;
    };
    Vec3 PlaceOf(const Particle&) const;
    float SizeOf(const Particle&) const;
    Color ColorOf(const Particle&) const;
    void Begin();
    void Advance(float seconds);
    void Give(int count);
    void Fill(const class Camera&, FlatBatch&) const;

    std::vector<Particle> alive;
    FlatBatch batch;
    float time = 0, owed = 0;
    bool isEmitting = false, owesBurst = false;
};

}  // namespace engine
