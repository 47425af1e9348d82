// Moves a node along a path, relative to its parent: once, in a loop, or back and forth.
//
//     <SplineWalker locator="bee" spline="0 0 0, 0 100 0, 200 100 0, 200 0 0" duration="3" mode="PingPong" isAnimRunning="true"/>
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/Node.h"
#include "engine/Time.h"
#include "ui/motion/BezierPath.h"

class SplineWalker : public engine::Behaviour {
public:
    ENUM_IN_CLASS(SplineWalkerMode, Once, Loop, PingPong)

    engine::OptionalRef<engine::Node> locator;
    BezierPath spline;
    float duration = 1;        // seconds from one end to the other
    bool lookForward = false;  // it faces the direction of movement
    bool isAnimRunning = false;
    SplineWalkerMode mode{};

    float progress() const { return m_progress; }  // 0 to 1
    void SetProgress(float);
    void ResetAnimation();  // back to the start
    void Step() override {
        if (isAnimRunning && duration > 0) Walk(engine::GameStep() / duration);
    }
    FIELDS_AFTER(engine::Behaviour, locator, spline, duration, lookForward, isAnimRunning, mode);
    CALLS(ResetAnimation);

private:
    void Walk(float way);
    float m_progress = 0;
    bool goingForward = true;
};
