#include "arena/action/Projectile.h"

#include <utility>

#include "core/NumberText.h"
#include "engine/Scene.h"

using engine::Vec3;

namespace {

constexpr float physicsStep = 0.02f;

Vec3 OnGround(Vec3 v) { return {v.x, 0, v.z}; }

}  // namespace

Projectile* Projectile::AddProjectile(engine::Node* origin, const engine::Node* destination, float speed, float hight, bool isRotateAngle,
                                      onCallback callback) {
    auto* flight = origin->Add<Projectile>();
    flight->m_speed = speed;
    flight->m_height = hight;
    flight->isRotateAngle = isRotateAngle;
    flight->Letgo(destination, std::move(callback));
    return flight;
}

void Projectile::Letgo(Vec3 target, onCallback callback) {
    m_progress = 0;
    isFlying = true;
    m_origin_position = GetNode()->GetPosition();
    m_destination_position = target;
    m_callback = std::move(callback);
    SetEnabled(true);
}

std::string Projectile::status() const {
    return "Progress: " + (m_progress > 1 ? "FINISHED!!" : core::NumberText(std::round(m_progress * 100) / 100));
}

Vec3 Projectile::ParametricPos(float t) const {
    Vec3 place = engine::Mix(m_origin_position, m_destination_position, engine::Clamp01(t));
    place.y = engine::Mix(m_origin_position.y, m_destination_position.y, t) + 4 * m_height * (t - t * t);
    return place;
}

void Projectile::FixedStep() {
    if (!isFlying || isPause) return;
    if (m_progress > 1) return Arrive();
    GetNode()->SetPosition(ParametricPos(m_progress));
    m_progress += m_speed * physicsStep;
    if (isRotateAngle) TurnAlongWay();
}

// All is settled before the call: it may let this one fly again, or destroy everything.
void Projectile::Arrive() {
    isFlying = false;
    if (isRotateAngle) TurnAlongWay();
    engine::Destroy(particle);
    SetEnabled(false);
    const onCallback callback = std::exchange(m_callback, {});
    if (isAutoDestory) engine::Destroy(this);
    if (callback) callback();
}

void Projectile::TurnAlongWay() {
    const Vec3 from = OnGround(m_origin_position), to = OnGround(m_destination_position), way = (to - from).Unit();
    const Vec3 now = GetNode()->GetPosition();
    const Vec3 onWay = from + way * engine::Dot(OnGround(now) - from, way);
    const float passed = engine::Distance(from, onWay), left = engine::Distance(onWay, to);
    const float share = passed + left > 0 ? passed / (passed + left) : 0;
    GetNode()->SetRotation(engine::Quat::Look(to - from) * engine::Quat::FromEuler({engine::Mix(startAngle, endAngle, share), 0, 0}));
}
