/*
 * Moves a node along a parabola in fixed steps. Letgo records both ends and resets the progress,
 * FixedStep advances it, and Arrive closes the flight and runs the callback.
 */
#include "arena/action/Projectile.h"

#include <utility>

#include "arena/follow/RotaionManager.h"
#include "core/NumberText.h"
#include "engine/Scene.h"

using engine::Vec3;

namespace {

// Seconds that one FixedStep stands for; a flight lasts 1 / speed seconds only if the engine steps
// at this rate.
constexpr float physicsStep = 0.02f;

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
    // The added term is zero at both ends and highest halfway: at t = 0.5 it is 4 * m_height *
    // 0.25, which is m_height.
    place.y = engine::Mix(m_origin_position.y, m_destination_position.y, t) + 4 * m_height * (t - t * t);
    return place;
}

void Projectile::FixedStep() {
    if (!isFlying || isPause) return;
    // Tested before moving. At speed 3 a step adds 0.06, so the last place set is at 0.96, and the
    // next step finds 1.02 and arrives.
    if (m_progress > 1) return Arrive();
    GetNode()->SetPosition(ParametricPos(m_progress));
    m_progress += m_speed * physicsStep;
    if (isRotateAngle) TurnAlongWay();
}

// All state is updated before the callback, which may launch this projectile again or destroy everything.
void Projectile::Arrive() {
    isFlying = false;
    if (isRotateAngle) TurnAlongWay();
    engine::Destroy(particle);
    SetEnabled(false);
    // Emptied before the call, so a callback that launches again can store its own successor.
    const onCallback callback = std::exchange(m_callback, {});
    if (isAutoDestory) engine::Destroy(this);
    if (callback) callback();
}

void Projectile::TurnAlongWay() {
    GetNode()->SetRotation(
        RotaionManager::OnWay(m_origin_position, m_destination_position, GetNode()->GetPosition(), startAngle, endAngle));
}
