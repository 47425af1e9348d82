// Shows a number that counts up or down to its new value.
//
//     coins->Run(1200, 1450, [] { Done(); });
#pragma once
#include <functional>

#include "engine/CallList.h"
#include "engine/widgets/Label.h"

class LabelNumberRun_ : public engine::Behaviour {
public:
    engine::Ref<engine::Label> ui_text;
    std::int32_t CountRunning = 20;     // steps of a run; small changes take fewer
    float TimeingPerCount = 0.03f;      // seconds per step
    std::string textBegin, textEnd;     // shown before and after the number
    engine::CallList OnFinish;
    bool isRunTestInAwake = false;

    void Run(std::int32_t from, std::int32_t to, std::function<void()> callback = {});
    void RunStartByCurrentValue(std::int32_t to, std::function<void()> callback = {}) { Run(currentValue, to, std::move(callback)); }
    std::int32_t GetCurrentValue() const { return currentValue; }

    void Enabled() override;
    void Step() override;
    FIELDS_AFTER(engine::Behaviour, ui_text, CountRunning, TimeingPerCount, textBegin, textEnd, OnFinish, isRunTestInAwake);

private:
    void Show();
    std::int32_t currentCount = 0, m_countRunning = 0;
    float currentTime = 0;
    std::int32_t m_to = 0, valuePlus = 0, currentValue = 0;
    std::function<void()> m_callback;
    bool isRunning = false;
};
