// Flies in a straight line. The tween in its template carries it, and calls OnFinish when it ends.
#pragma once
#include "arena/action/ActionObj.h"
#include "engine/motion/Tweens.h"

class StraightMissile : public ActionObj {
public:
    engine::Ref<engine::TweenPosition> tweenPosition;
    StoreObject OnHitEffect;
    float deltaSpeed = 1;  // seconds for ten units
    SoundData sfx_onhitcount;

    void LockStartRotate(engine::Node* origin, engine::Node* parent) { LeaveFrom(origin, parent); }
    void Init(engine::Node* begin, engine::Node* target, callback);
    bool Launch(engine::Node* muzzle, engine::Node* target, callback landed) override;
    void OnFinish();

    FIELDS_AFTER(ActionObj, tweenPosition, OnHitEffect, deltaSpeed, sfx_onhitcount);
    CALLS_AFTER(ActionObj, OnFinish);

private:
    callback onfinish;
};
