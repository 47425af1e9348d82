// One plane of an air strike. The action makes `count` of them, one every `timeGen` seconds, over the block that is hit.
#pragma once
#include "arena/action/ActionObj.h"
#include "engine/motion/Tween.h"

class AirstrikeObj : public ActionObj {
public:
    float timeGen = 0.3f;
    float timeDes = 0;  // seconds that the plane, or its trail, stays after the hit
    std::int32_t count = 1;
    bool isRandomPosition = false;
    engine::OptionalRef<engine::Node> t_tail;
    StoreObject p_AreaAirstrike;
    engine::Ref<engine::Tween> tween;  // its path is set in the template; calls OnMoveFinish
    callback onFinish;

    void Start() override;
    void DisplayAreaAirstrike(const engine::Node* block, float seconds) { p_AreaAirstrike.PoolEffectAt(block, seconds); }
    bool Launch(engine::Node*, engine::Node*, callback landed) override;  // launches the other planes too, one after another
    void OnMoveFinish();

    FIELDS_AFTER(ActionObj, timeGen, timeDes, count, isRandomPosition, t_tail, p_AreaAirstrike, tween);
    CALLS_AFTER(ActionObj, OnMoveFinish);
};
