// Restarts tweens whenever its node is shown; `OnBtnRetween` does the same on a button's click.
//
//     AwakeREUItween::ReTween(*tween, true);      // shows its first state at once, not only with the next step
#pragma once
#include "engine/motion/Tween.h"

class AwakeREUItween : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Tween> tween;
    bool isReAllTween = false;   // all tweens on its own node, and on that tween's node
    bool isReAllParent = false;  // all tweens on its children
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
