// Flies its node along an arc and calls back on arrival.
//
//     bullet->Letgo(block, [this] { Explode(); });
//     Projectile::AddProjectile(hero, block, 3, 1, false, done);     // for nodes without one of their own
//
// A flight lasts 1 / speed seconds, in physics steps. It ends up to one step short of its goal: callers that need the exact
// place set it in the callback.
#pragma once
#include <functional>
#include <string>

#include "engine/Node.h"

class Projectile : public engine::Behaviour {
public:
    using onCallback = std::function<void()>;

    float m_speed = 1;                   // share of the way in a second
    float m_height = 1;                  // of the arc's top over the straight line
    float startAngle = 0, endAngle = 0;  // pitch along the way, in degrees
    bool isRotateAngle = true;           // turns along the way
    bool isAutoDestory = true;           // this behaviour, not the node, is removed on arrival
    bool isPause = false;
    engine::OptionalRef<engine::Node> particle;  // a trail that ends with the flight

    static Projectile* AddProjectile(engine::Node* origin, const engine::Node* destination, float speed, float hight, bool isRotateAngle,
                                     onCallback);

    // Flies from where it is now. A flight under way starts over, and only the new callback runs.
    void Letgo(const engine::Node* target, onCallback callback) { Letgo(target->GetPosition(), std::move(callback)); }
    void Letgo(float x, float y, float z, onCallback callback) { Letgo(engine::Vec3{x, y, z}, std::move(callback)); }
    void Letgo(engine::Vec3 target, onCallback);
    void Pause(bool pause) { isPause = pause; }

    float Progress() const { return m_progress; }
    std::string status() const;  // as readable text, for inspectors
    engine::Vec3 ParametricPos(float t) const;

    void FixedStep() override;

    FIELDS_AFTER(engine::Behaviour, m_speed, m_height, startAngle, endAngle, isRotateAngle, isAutoDestory, particle);

private:
    void Arrive();
    void TurnAlongWay();

    engine::Vec3 m_origin_position, m_destination_position;
    float m_progress = 0;
    bool isFlying = false;
    onCallback m_callback;
};
