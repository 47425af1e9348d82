// Lists that begin at their start, and are laid out, whenever they are shown. What is in them may settle a little later,
// so both go on for `durationReset` seconds.
#pragma once
#include "engine/Time.h"
#include "engine/widgets/Arrangement.h"
#include "engine/widgets/ScrollView.h"

class ResetScrollViewOnAwake : public engine::Behaviour {
public:
    float durationReset = 0;

    void Refresh() {
        runing = 0;
        isRun = durationReset > 0;
        if (auto* view = GetNode()->Get<engine::ScrollView>()) view->ScrollToStart();
    }
    void Enabled() override { Refresh(); }
    void Step() override {
        if (!isRun) return;
        if (auto* view = GetNode()->Get<engine::ScrollView>()) view->ScrollToStart();
        runing += engine::RealStep();
        isRun = runing < durationReset;
    }
    FIELDS_AFTER(engine::Behaviour, durationReset);
    CALLS(Refresh);

private:
    bool isRun = false;
    float runing = 0;
};

class ResetTableOnAwake : public engine::Behaviour {
public:
    float durationReset = 0;
    bool loop = false;      // again after each such time, as long as it is there
    bool onceTime = false;  // and never again afterwards

    void Refresh() {
        runing = 0;
        isRun = durationReset > 0;
        Active();
    }
    void Active() {
        for (engine::Arrangement* one : GetNode()->GetAll<engine::Arrangement>()) one->LayOut();
    }
    void Enabled() override { Refresh(); }
    void Step() override {
        if (!isRun) return;
        const bool isOver = runing >= durationReset;
        if (loop ? isOver : !isOver) Active();
        runing = loop && isOver ? 0 : runing + engine::RealStep();
        if (loop || !isOver) return;
        isRun = false;
        if (onceTime) SetEnabled(false);
    }
    FIELDS_AFTER(engine::Behaviour, durationReset, loop, onceTime);
    CALLS(Refresh);

private:
    bool isRun = false;
    float runing = 0;
};
