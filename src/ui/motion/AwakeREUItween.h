// Plays tweens from their beginning whenever its node is shown; as a button's click, `OnBtnRetween` does so too.
//
//     AwakeREUItween::ReTween(*tween, true);      // its first state shows at once, not with the next step
#pragma once
#include "engine/motion/Tween.h"

class AwakeREUItween : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Tween> tween;
    bool isReAllTween = false;   // all of its own node, and of that tween's
    bool isReAllParent = false;  // all of its children
    bool isForceToBegin = false;

    static void ReTween(engine::Tween&, bool isForced);
    static void FoceToBegin(const engine::Tween&);
    static void ReAllTween(const engine::Node&, bool isForced);
    static void EnableAll(const engine::Node&, bool isEnabled);

    void OnBtnRetween() { ReAllTween(*GetNode(), isForceToBegin); }
    void Enabled() override;
    FIELDS_AFTER(engine::Behaviour, tween, isReAllTween, isReAllParent, isForceToBegin);
    CALLS(OnBtnRetween);
};
