// Runs its call list at the second of two quick clicks. The owner passes on every click.
#pragma once
#include "engine/CallList.h"
#include "engine/Time.h"

class DoubleClick : public engine::Behaviour {
public:
    float delay = 0.3f;  // maximum seconds of real time between the clicks
    engine::CallList OnDoubleClick;

    void Click() {
        const double now = engine::RealTime();
        const bool isSecond = click == 1 && now <= lastclick + delay;
        click = isSecond ? 0 : 1;
        lastclick = now;
        if (isSecond) OnDoubleClick.Run({.node = GetNode()});
    }
    void Clear() { click = 0; }
    FIELDS_AFTER(engine::Behaviour, delay, OnDoubleClick);
    CALLS(Click, Clear);

private:
    std::int32_t click = 0;  // 1 after a first one
    double lastclick = 0;
};
