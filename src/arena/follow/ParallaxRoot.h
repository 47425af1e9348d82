// Moves layers sideways against one another as the pointer goes from the left edge of the screen (-1) to the right (1).
#pragma once
#include "engine/Node.h"

class ParallaxRoot : public engine::Behaviour {
public:
    float progressforcetime = 2;       // how fast it follows
    float force = 1;                   // how far the layers go
    engine::OptionalRef<engine::Node> rotate;  // turns too ...
    float forceRotate = 0;             // ... by up to this many degrees
    bool isParallax = true;            // follows the pointer; otherwise setProgress() decides

    void setProgress(float v) { vprogress = v; }
    float progress() const { return m_progress; }

    void Start() override;
    void Step() override;

    FIELDS_AFTER(engine::Behaviour, progressforcetime, force, rotate, forceRotate, isParallax);

private:
    float vprogress = 0, m_progress = 0;
};
