// Counts minutes and seconds, and calls back at a given moment.
#pragma once
#include "engine/CallList.h"
#include "engine/Node.h"
#include "engine/Time.h"

namespace probe {

class Timer : public engine::Behaviour {
public:
    std::int32_t Sec = 0, Min = 0, FixSec = 0, FixMin = 0;
    engine::CallList OnTick;

    void UpdateTime() {
        timer = 0;
        // After 0:59, Sec reaches 60 and returns to 0 while Min becomes 1.
        if (++Sec == 60) {
            Sec = 0;
            ++Min;
        }
        // Compared only after a second has been counted, so a start at exactly FixMin:FixSec
        // doesn't call OnTick.
        if (Sec == FixSec && Min == FixMin) OnTick.Run({.node = GetNode()});
    }
    void Step() override {
        if (timer >= 1) return UpdateTime();
        timer += engine::GameStep();
    }
    FIELDS_AFTER(engine::Behaviour, Sec, Min, FixSec, FixMin, OnTick);

private:
    float timer = 0;
};

}  // namespace probe
