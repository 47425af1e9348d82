// Tween moves one value of its node from one state to another. Enabling it starts it.
//
//     auto* fade = node->Add<TweenAlpha>();            // see Tweens.h for the kinds
//     fade->from = 0;
//     fade->to = 1;
//     fade->duration = 0.2f;
//     fade->onFinished.Set([this] { ShowText(); });
//
// It writes its value on its steps only, so a reset shows on the next one. At each end, in either direction, it writes
// the exact end value, switches itself off and then runs onFinished, which may start it again.
#pragma once
#include "engine/CallList.h"
#include "engine/motion/Curve.h"
#include "engine/motion/MotionClock.h"
#include "engine/motion/Mover.h"

namespace engine {

ENUM(TweenStyle, once, loop, pingPong)

class Tween : public Mover {
public:
    float duration = 1, delay = 0;
    Curve curve;
    TweenStyle style = TweenStyle::once;
    MotionClock clock = MotionClock::byPlace;
    CallList onFinished;

    // Plays from the current progress. At that end already, it only runs onFinished; enabling it plays it again.
    void PlayForward() { Play(true); }
    void PlayBack() { Play(false); }
    void Play(bool forward);
    void ResetToBeginning();  // of the direction it plays in; the delay counts again
    void FinishNow();         // jumps to the end and reports

    bool IsForward() const { return isForward; }
    float GetProgress() const { return progress; }  // 0 at `from`, 1 at `to`

    void Enabled() override;
    void Move() override;

    FIELDS_AFTER(Mover, duration, delay, curve, style, clock, onFinished);
    CALLS(PlayForward, PlayBack, ResetToBeginning, FinishNow);

protected:
    // Shows the state between `from` (0) and `to` (1). A curve may swing beyond both.
    virtual void Show(float share) = 0;
    // Before the first state of a run that begins at `from`.
    virtual void Begin() {}

private:
    float GetStart() const { return isForward ? 0.f : 1.f; }
    void MakeBegin();
    void Turn();

    float progress = 0, wait = 0;  // the rest of the delay
    bool isForward = true, isFresh = true, hasBegun = false, isPlayed = false;
};

}  // namespace engine
