/*
 * Turns time into progress between 0 and 1 and shows the curve's value there. Play() sets the
 * direction and enables the tween; Move() uses up the delay, advances, and then wraps, turns back
 * or finishes.
 */
#include "engine/motion/Tween.h"

#include "engine/Node.h"

namespace engine {

void Tween::Play(bool forward) {
    isForward = forward;
    // Tells Enabled() not to rewind a tween that stands at its end.
    isPlayed = true;
    SetEnabled(true);
    isPlayed = false;
}

void Tween::ResetToBeginning() {
    progress = GetStart();
    isFresh = true;
}

void Tween::Enabled() {
    Mover::Enabled();
    if (!isPlayed && progress == 1 - GetStart()) progress = GetStart();
    isFresh = true;
}

void Tween::Move() {
    float step = MotionStep(clock, *GetNode());
    if (std::exchange(isFresh, false)) {
        wait = progress == GetStart() ? delay : 0;  // a tween that was hidden halfway continues at once
        step = 0;
        hasBegun = false;
    }
    // With 0.1 of delay left, a step of 0.25 moves the tween by 0.15.
    const float left = step - wait;  // by the delay
    wait = std::max(wait - step, 0.f);
    if (left < 0) return;

    MakeBegin();
    const float way = duration > 0 ? left / duration : 1;
    progress += isForward ? way : -way;
    if (style != TweenStyle::once) Turn();
    else if (isForward ? progress >= 1 : progress <= 0) return FinishNow();
    Show(curve.At(progress));
}

void Tween::MakeBegin() {
    if (!std::exchange(hasBegun, true) && progress == 0) Begin();
}

// Progress beyond an end continues from the other end, or back from the same one.
void Tween::Turn() {
    if (progress >= 0 && progress <= 1) return;
    // Going forward to 1.25, a loop continues at 0.25, while pingPong goes to 0.75 and turns back.
    const float beyond = isForward ? progress - 1 : -progress, rest = beyond - std::floor(beyond);
    const bool turnsBack = style == TweenStyle::pingPong && int(beyond) % 2 == 0;
    progress = isForward == turnsBack ? 1 - rest : rest;
    isForward = isForward != turnsBack;
}

void Tween::FinishNow() {
    // Must run before progress jumps, as Begin() is called only at progress 0.
    MakeBegin();
    progress = 1 - GetStart();
    Show(curve.At(progress));
    SetEnabled(false);
    onFinished.Run({.node = GetNode()});
}

}  // namespace engine
