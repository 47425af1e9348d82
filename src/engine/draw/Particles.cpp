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
    if (playsAtStart) Restart();
}
void Particles::Disabled() { RunningList<Particles>::Remove(this); }

void Particles::Play() {
    if (isEmitting) return;
    isEmitting = true;
    time = owed = 0;
    Give(burst);
}
void Particles::Restart() {
    alive.clear();
    isEmitting = false;
    Play();
}

void Particles::Advance(float seconds) {
    for (Particle& p : alive) {
        p.age += seconds;
        p.speed.y -= gravity * seconds;
        p.speed = p.speed * std::max(0.f, 1 - drag * seconds);
        p.position += p.speed * seconds;
        p.angle += p.turn * seconds;
    }
    std::erase_if(alive, [](const Particle& p) { return p.age >= p.life; });
    if (!isEmitting) return;
    time += seconds;
    if (time >= duration && !isLooping) {
        isEmitting = false;
        return;
    }
    for (; duration > 0 && time >= duration; time -= duration) Give(burst);
    owed += rate * seconds;
    const int born = int(owed);
    owed -= float(born);
    Give(born);
}

void Particles::Give(int count) {
    const Node& node = *GetNode();
    for (int i = std::min(count, most - int(alive.size())); i > 0; --i) {
        const float around = RandomReal(0, 2 * pi), off = std::cos(spread * pi / 180 * RandomReal(0, 1));
        const float aside = std::sqrt(std::max(0.f, 1 - off * off));
        const Vec3 way{std::cos(around) * aside, off, std::sin(around) * aside};
        const Vec3 from = Vec3{RandomReal(-1, 1), RandomReal(-1, 1), RandomReal(-1, 1)}.Unit() * (radius * RandomReal(0, 1));
        Particle p{from, way * RandomReal(speedFrom, speedTo), 0, RandomReal(lifeFrom, lifeTo), RandomReal(sizeFrom, sizeTo), RandomReal(0, 360), RandomReal(turnFrom, turnTo), 0};
        if (turnFrom == 0 && turnTo == 0) p.angle = 0;
        p.picture = columns * rows > 1 ? RandomWhole(0, columns * rows) : 0;
        if (isInWorld) p.position = node.ToWorld(p.position), p.speed = node.GetMatrix().Direction(p.speed);
        alive.push_back(p);
    }
}

void Particles::Fill(const Camera& camera, FlatBatch& out) const {
    out.vertices.clear(), out.indices.clear();
    out.texture = texture ? texture.Get() : SoftDot();
    out.material = material.Get();
    const Quat turn = camera.GetNode()->GetRotation();
    const Vec3 right = turn * Vec3{1, 0, 0}, up = turn * Vec3{0, 1, 0};
    const float scale = isInWorld ? 1 : GetNode()->GetScale().x;
    for (const Particle& p : alive) {
        const float t = p.age / p.life, half = p.size * Mix(1, endSize, t) / 2 * scale, angle = p.angle * pi / 180;
        const Vec3 x = (right * std::cos(angle) + up * std::sin(angle)) * half, y = (up * std::cos(angle) - right * std::sin(angle)) * half;
        const Rect part{float(p.picture % columns) / float(columns), float(p.picture / columns) / float(rows), 1.f / float(columns), 1.f / float(rows)};
        AddQuad(out, isInWorld ? p.position : GetNode()->ToWorld(p.position), x, y, part, PackColor(Mix(startColor, endColor, t)));
    }
}

}  // namespace engine
