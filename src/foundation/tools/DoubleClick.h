// Detects double taps. Its owner calls OnEnter at every tap.
#pragma once
#include "engine/Time.h"

namespace Service::Tools {

class DoubleClick {
public:
    double delay = 0.25;  // maximum seconds of game time between the taps

    template <class F> void OnEnter(F&& callback) {
        const double now = engine::GameTime();
        const bool isSecond = one_click && now - timer_for_double_click <= delay;
        one_click = !isSecond;
        timer_for_double_click = now;
        if (isSecond) callback();
    }

private:
    bool one_click = false;  // waiting for the second tap
    double timer_for_double_click = 0;
};

}  // namespace Service::Tools
