// Flies to its target and back. The tween in its template carries it, and calls OnFinish at each end.
#pragma once
#include "arena/action/ActionObj.h"
#include "engine/draw/Particles.h"
#include "engine/motion/Tweens.h"

class BoomerangObj : public ActionObj {
public:
    engine::Ref<engine::TweenPosition> tweenPosition;
    engine::OptionalRef<engine::Particles> particleSystem;
    std::int32_t sfx_count = 0;  // how many times its whirling sound plays ...
    float sfx_wait = 0.1f;       // ... and the seconds in between
    float deltaSpeed = 1;        // seconds for ten units, each way
    SoundData sfx_onhitcount, sfx_onbackward;

    void Init(engine::Node* begin, engine::Node* target, callback);
    bool Launch(engine::Node* muzzle, engine::Node* target, callback landed) override;
    void OnFinish();

    FIELDS_AFTER(ActionObj, tweenPosition, particleSystem, sfx_count, sfx_wait, deltaSpeed, sfx_onhitcount, sfx_onbackward);
    CALLS_AFTER(ActionObj, OnFinish);

private:
    callback onfinish;
    std::int32_t round = 0;  // ends of the tween so far
};
