/*
 * Rewinds tweens and plays them forward again when the node is enabled. The flags add the other
 * tweens of the node, of the chosen tween's node and of the children, and ReTween handles each
 * one.
 */
#include "ui/motion/AwakeREUItween.h"

#include "engine/motion/Look.h"
#include "engine/motion/Tweens.h"

using engine::Node;

void AwakeREUItween::ReTween(engine::Tween& tween, bool isForced) {
    tween.PlayForward();
    tween.ResetToBeginning();
    if (isForced) FoceToBegin(tween);
}

// Looks at the node, not at the type of the tween passed in: each alpha, position or scale tween
// found there sets its start value, so other values stay as they are.
void AwakeREUItween::FoceToBegin(const engine::Tween& tween) {
    Node& node = *tween.GetNode();
    if (const auto* alpha = node.Get<engine::TweenAlpha>()) engine::Look(node).SetAlpha(alpha->from);
    if (const auto* place = node.Get<engine::TweenPosition>()) node.SetLocalPosition(place->from);
    if (const auto* scale = node.Get<engine::TweenScale>()) node.SetLocalScale(scale->from);
}

void AwakeREUItween::ReAllTween(const Node& node, bool isForced) {
    for (engine::Tween* each : node.GetAll<engine::Tween>()) ReTween(*each, isForced);
}
void AwakeREUItween::EnableAll(const Node& node, bool isEnabled) {
    for (engine::Tween* each : node.GetAll<engine::Tween>()) each->SetEnabled(isEnabled);
}

void AwakeREUItween::Enabled() {
    if (tween) ReTween(*tween, isForceToBegin);
    if (isReAllTween) ReAllTween(*GetNode(), isForceToBegin);
    if (isReAllTween && tween) ReAllTween(*tween->GetNode(), isForceToBegin);
    // The loop doesn't go deeper than the list of children.
    if (!isReAllParent) return;
    for (const Node* child : GetNode()->GetChildren()) ReAllTween(*child, isForceToBegin);
}
