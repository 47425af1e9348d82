// Detects special gestures on a widget: a pointer that hovers over it, a finger that is held on it, a click. Which one counts
// is set separately for desktop and phones.
//
//     service->Init([] { Explain(); }, [] { BeSilent(); });
//
// Moving a hovering pointer away, or lifting the finger, cancels it.
#pragma once
#include <functional>

#include "engine/Node.h"

class DeviceEventTriggerService : public engine::Behaviour {
public:
    ENUM_IN_CLASS(triggertype, onClick, onHold, onHover)
    using callback = std::function<void()>;

    std::int32_t distance_toExit = 0;  // pixels
    triggertype trigger_pc{}, trigger_mobile{};
    float timehold_toComplete_pc = 0, timehold_toComplete_mobile = 0;  // seconds

    // onHolding is called in every frame of waiting, and once on a click.
    void Init(callback onComplete, callback onCancel = {}, callback onHolding = {});
    void Complete();
    void Cancel();
    void Holding() const;

    void Start() override;
    void Step() override;
    void Disabled() override;
    FIELDS_AFTER(engine::Behaviour, distance_toExit, trigger_pc, trigger_mobile, timehold_toComplete_pc, timehold_toComplete_mobile);

private:
    void ListenTo(triggertype);
    void StartTiming();

    callback onComplete, onCancel, onHolding;
    triggertype m_triggerType{};
    float timehold_toComplete = 0, timehold = 0;
    bool isHold = false, isCompleted = false;
    engine::Vec2 mouse_position_enter, metAt;
    bool isMet = false;  // false while a widget that appeared below a resting pointer waits for it to move
};
