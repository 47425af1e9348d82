/*
 * Gives birth to particles, moves them and prepares them for drawing. Enabled(), Play() and
 * Restart() start a round through Begin(); Advance() then moves what is alive, runs the clock and
 * has Give() add new ones. Fill() turns the living into quads that face the camera, GetPieces()
 * into placements for models, both through PlaceOf(), SizeOf() and ColorOf(). With isInWorld a
 * particle is converted to world space once, at birth; otherwise it stays in the node's space and
 * is converted at each drawing.
 */
#include "engine/draw/Particles.h"

#include "engine/Random.h"
#include "engine/draw/Camera.h"
#include "engine/draw/FlatShape.h"
#include "engine/draw/RunningList.h"

namespace engine {
namespace {

// What particles without a picture look like.
Texture* SoftDot() {
    static Texture* const dot = [] {
        auto* t = new Texture(32, 32);
        for (int y = 0; y < 32; ++y)
            for (int x = 0; x < 32; ++x) {
                // Opaque up to 0.6 of the radius, then fading to nothing at the rim: at 0.8, (1 -
                // 0.8) * 2.5 gives half.
                const float from = Vec2{float(x) - 15.5f, float(y) - 15.5f}.Length() / 16;
                t->Set(x, y, {255, 255, 255, std::uint8_t(255 * Clamp01((1 - from) * 2.5f))});
            }
        return t;
    }();
    return dot;
}

}  // namespace

void Particles::Enabled() {
    RunningList<Particles>::Add(this);
    if (!playsAtStart) return;
    alive.clear();
    Begin();  // no particle is born yet: the caller still has to place the node
}
void Particles::Disabled() { RunningList<Particles>::Remove(this); }

void Particles::Begin() {
    isEmitting = owesBurst = true;
    // The clock starts below zero and Advance() gives birth to nothing until it reaches zero.
    time = -delay;
    owed = 0;
}
void Particles::Play() {
    if (isEmitting) return;
    Begin();
    // Taking owesBurst here keeps Advance() from giving the same burst again.
    if (delay <= 0 && std::exchange(owesBurst, false)) Give(burst);
}
void Particles::Restart() {
    alive.clear();
    // Otherwise Play() would return at once during a running round.
    isEmitting = false;
    Play();
}

void Particles::Advance(float seconds) {
    for (Particle& p : alive) {
        p.age += seconds;
        p.speed.y -= gravity * seconds;
        // Held at zero, since a long step with strong drag would turn the flight round: drag 3
        // over 0.5 s gives -0.5.
        p.speed = p.speed * std::max(0.f, 1 - drag * seconds);
        p.position += p.speed * seconds;
        p.angle += p.turn * seconds;
    }
    // Comes before the test of isEmitting, so that particles still age and die after Stop().
    std::erase_if(alive, [](const Particle& p) { return p.age >= p.life; });
    if (!isEmitting) return;
    time += seconds;
    if (time < 0) return;
    // Before the end of the round is tested, so even a round shorter than this step gives its
    // burst.
    if (std::exchange(owesBurst, false)) Give(burst);
    if (time >= duration && !isLooping) {
        isEmitting = false;
        return;
    }
    // One burst for each round begun in this step: with duration 1, a time of 2.3 gives two and
    // leaves 0.3. A duration of 0 would never end the loop.
    for (; duration > 0 && time >= duration; time -= duration) Give(burst);
    // Fractions carry over: at rate 20 and steps of 0.016 s, 0.32 is owed each time, so the fourth
    // step bears one and keeps 0.28.
    owed += rate * seconds;
    const int born = int(owed);
    owed -= float(born);
    Give(born);
}

void Particles::Give(int count) {
    const Node& node = *GetNode();
    // When `most` is reached or exceeded the count is zero or negative, and none is born.
    for (int i = std::min(count, most - int(alive.size())); i > 0; --i) {
        const float around = RandomReal(0, 2 * pi), off = RandomReal(spreadFrom, spread) * pi / 180;
        // `off` tilts the flight from straight up (0) through level (90) to straight down (180),
        // towards `aside`. A ring uses the same `aside` for the birthplace, so its particles fly
        // outwards.
        const Vec3 aside{std::cos(around), 0, std::sin(around)}, way = aside * std::sin(off) + Vec3{0, std::cos(off), 0};
        const auto any = [] { return Vec3{RandomReal(-1, 1), RandomReal(-1, 1), RandomReal(-1, 1)}.Unit(); };
        const Vec3 from = isRing ? aside * radius : any() * (radius * RandomReal(0, 1));
        Particle p{from,
                   way * RandomReal(speedFrom, speedTo),
                   {},
                   0,
                   RandomReal(lifeFrom, lifeTo),
                   RandomReal(sizeFrom, sizeTo),
                   RandomReal(0, 360),
                   RandomReal(turnFrom, turnTo),
                   0};
        if (turnFrom == 0 && turnTo == 0) p.angle = 0;
        else if (HasModel()) p.axis = any();
        p.picture = columns * rows > 1 ? RandomWhole(0, columns * rows) : 0;
        if (isInWorld) {
            p.position = node.ToWorld(p.position);
            p.speed = node.GetMatrix().Direction(p.speed);
            p.size *= node.GetScale().x;
        }
        alive.push_back(p);
    }
}

Vec3 Particles::PlaceOf(const Particle& p) const { return isInWorld ? p.position : GetNode()->ToWorld(p.position); }

float Particles::SizeOf(const Particle& p) const {
    // Growth slows towards the full size: halfway through `grow`, 0.5 * 1.5 gives 0.75 of it.
    const float t = p.age / p.life, born = grow > 0 ? Clamp01(t / grow) : 1;
    // The change to endSize runs from 0 at `hold` to 1 at death; the lower bound avoids a division
    // by zero when hold is 1.
    return p.size * born * (2 - born) * Mix(1, endSize, Clamp01((t - hold) / std::max(1 - hold, 1e-3f))) *
           (isInWorld ? 1 : GetNode()->GetScale().x);
}

Color Particles::ColorOf(const Particle& p) const {
    return Mix(startColor, endColor, Clamp01((p.age / p.life - hold) / std::max(1 - hold, 1e-3f)));
}

std::vector<Particles::Piece> Particles::GetPieces() const {
    std::vector<Piece> pieces;
    for (const Particle& p : alive) {
        const float size = SizeOf(p);
        pieces.push_back({Mat4::Place(PlaceOf(p), Quat::About(p.axis, p.angle), {size, size, size}), ColorOf(p)});
    }
    return pieces;
}

void Particles::Fill(const Camera& camera, FlatBatch& out) const {
    out.vertices.clear();
    out.indices.clear();
    // The batch is emptied first, so a model leaves no old quads behind.
    if (HasModel()) return;
    out.texture = texture ? texture.Get() : SoftDot();
    out.material = material.Get();
    // Width to height of one cell, not of the whole picture: 256 x 128 in 4 columns and 1 row
    // gives 0.5.
    const float aspect = float(out.texture->GetWidth() * rows) / float(out.texture->GetHeight() * columns);
    const Quat turn = camera.GetNode()->GetRotation();
    const Vec3 right = turn * Vec3{1, 0, 0}, up = turn * Vec3{0, 1, 0};
    for (const Particle& p : alive) {
        const float half = SizeOf(p) / 2;
        const Vec3 speed = isInWorld ? p.speed : GetNode()->GetMatrix().Direction(p.speed);
        const Vec2 flight{Dot(speed, right), Dot(speed, up)};
        // Turns the quad's y axis along the flight as the camera sees it; flight to the right
        // gives -90 degrees, which makes y point right.
        const float angle = stretch > 0 ? std::atan2(-flight.x, flight.y) : p.angle * pi / 180;
        const Vec3 x = (right * std::cos(angle) + up * std::sin(angle)) * (half * aspect),
                   y = (up * std::cos(angle) - right * std::sin(angle)) * (half + flight.Length() * stretch / 2);
        const Rect part{float(p.picture % columns) / float(columns), float(p.picture / columns) / float(rows), 1.f / float(columns),
                        1.f / float(rows)};
        AddQuad(out, PlaceOf(p), x, y, part, PackColor(ColorOf(p)));
    }
}

}  // namespace engine
