// Flies in an arc and bursts where it lands: bullets, bombs and anything thrown.
#pragma once
#include "arena/action/ActionObj.h"
#include "arena/action/Projectile.h"

class BulletObj : public ActionObj {
public:
    engine::OptionalRef<engine::Node> t_tail;     // a trail that fades after the impact
    std::vector<StoreObject> EndEffects;  // one is picked at random
    float EndDesTime = 0;                 // seconds that it, or its trail, stays after the impact
    bool isCalEndAngle = false;           // dives more steeply the farther it flies
    bool isIgnoreSheck = false;           // doesn't shake the camera

    Projectile* projectile();

    void LockStartRotate(engine::Node* origin, engine::Node* parent);  // places it at the muzzle
    void Shoot(engine::Node* target, callback);
    bool Launch(engine::Node* muzzle, engine::Node* target, callback landed) override;

    FIELDS_AFTER(ActionObj, t_tail, EndEffects, EndDesTime, isCalEndAngle, isIgnoreSheck);

private:
    void Hit(const engine::Node* target, const callback&);
    engine::Ref<Projectile> p;
};
