/*
 * Each Show blends two ends by the given share and writes the result to the node. The place tween
 * reads its start from the node in Begin, which therefore has to run before Show; the others take
 * both ends from their fields.
 */
#include "engine/motion/Tweens.h"

#include "engine/motion/Look.h"

namespace engine {

void TweenPosition::Show(float share) { GetNode()->SetLocalPosition(Mix(from, to, share)); }
void TweenRotation::Show(float share) { GetNode()->SetLocalEuler(Mix(from, to, share)); }
void TweenScale::Show(float share) { GetNode()->SetLocalScale(Mix(from, to, share)); }

void TweenAlpha::Show(float share) { Look(*GetNode()).SetAlpha(Clamp01(Mix(from, to, share))); }
void TweenColor::Show(float share) { Look(*GetNode()).SetColor(Mix(from, to, share)); }
void TweenSize::Show(float share) { Look(*GetNode()).SetSize(from + (to - from) * share); }

void TweenPlace::Begin() {
    position = GetNode()->GetPosition();
    rotation = GetNode()->GetRotation();
    scale = GetNode()->GetLocalScale();
}
void TweenPlace::Show(float share) {
    // The target is read anew in each call, so a moving one is followed.
    if (!to) return;
    GetNode()->SetPosition(Mix(position, to->GetPosition(), share));
    GetNode()->SetRotation(Slerp(rotation, to->GetRotation(), share));
    GetNode()->SetLocalScale(Mix(scale, to->GetLocalScale(), share));
}

}  // namespace engine
