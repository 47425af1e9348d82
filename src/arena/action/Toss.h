// Throws a thing that turns over on its way: the clip "toss" spins it, the tween carries it.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tweens.h"

class Toss : public engine::Behaviour {
public:
    engine::OptionalRef<engine::ClipPlayer> anim;
    engine::Ref<engine::TweenPosition> tweenPos;
    engine::Ref<engine::Node> t_root, t_focus;

    void StartMove(const engine::Node* target);

    FIELDS_AFTER(engine::Behaviour, anim, tweenPos, t_root, t_focus);
};
