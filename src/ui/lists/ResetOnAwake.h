// Scroll a list to its start, or lay it out, whenever it is shown. Its content may still change shortly after, so this is
// repeated for `durationReset` seconds.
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
    bool loop = false;      // instead lays it out every `durationReset` seconds
    bool onceTime = false;  // only the first time it is shown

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
