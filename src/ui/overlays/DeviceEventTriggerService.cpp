/*
 * Turns pointer events into three callbacks: completed, cancelled and holding. Init stores them,
 * picks the gesture and waiting time for the device, and connects the events. Hover and hold start
 * a timer that Step advances until Complete; a click completes at once. Cancel resets the state,
 * whether the pointer leaves, the finger lifts or the widget is disabled.
 */
#include "ui/overlays/DeviceEventTriggerService.h"

#include "engine/Time.h"
#include "engine/input/Input.h"
#include "engine/widgets/PointerTrigger.h"
#include "foundation/settings/ZarnikSetting.h"

void DeviceEventTriggerService::Start() {
    // Runs only if Init was called before. Init takes its arguments by value, so these members are
    // copied before they are overwritten.
    if (onComplete) Init(onComplete, onCancel, onHolding);
}

void DeviceEventTriggerService::Init(callback complete, callback cancel, callback holding) {
    onComplete = std::move(complete);
    onCancel = std::move(cancel);
    onHolding = std::move(holding);
    // For another device type, the gesture and time stay as they were.
    const DeviceType device = ZarnikSetting::Instance().DeviceType;
    if (device == DeviceType::PC) {
        m_triggerType = trigger_pc;
        timehold_toComplete = timehold_toComplete_pc;
    } else if (device == DeviceType::Mobile) {
        m_triggerType = trigger_mobile;
        timehold_toComplete = timehold_toComplete_mobile;
    }
    ListenTo(m_triggerType);
}

void DeviceEventTriggerService::ListenTo(triggertype type) {
    auto& pointer = *GetNode()->GetOrAdd<engine::PointerTrigger>();
    GetNode()->GetOrAdd<engine::Collider>();
    const auto start = engine::Bound(this, [this] { StartTiming(); });
    const auto cancel = engine::Bound(this, [this] { Cancel(); });
    switch (type) {
        case triggertype::onHover:
            pointer.hoverOver.Set(start);
            pointer.hoverOut.Set(cancel);
            // Pressing ends a hover, also while it is still being timed.
            pointer.press.Set(cancel);
            break;
        case triggertype::onHold:
            pointer.press.Set(start);
            pointer.release.Set(cancel);
            break;
        case triggertype::onClick:
            pointer.click.Set(engine::Bound(this, [this] {
                Holding();
                Complete();
            }));
            break;
    }
}

void DeviceEventTriggerService::StartTiming() {
    isHold = true;
    timehold = 0;
    metAt = engine::GetPointer();
    // If the pointer moved in this frame, it came to the widget by itself and timing may begin at
    // once; otherwise the widget may have appeared below it.
    isMet = engine::GetPointerMove() != engine::Vec2();
}

void DeviceEventTriggerService::Complete() {
    isHold = false;
    isCompleted = true;
    // Step measures from here how far the pointer has gone.
    mouse_position_enter = engine::GetPointer();
    // Runs a copy, since the callback may call Init and replace the member while it is running.
    if (const callback run = onComplete) run();
}

void DeviceEventTriggerService::Cancel() {
    isHold = isCompleted = false;
    timehold = 0;
    mouse_position_enter = {};
    if (const callback run = onCancel) run();
}

void DeviceEventTriggerService::Holding() const {
    if (const callback run = onHolding) run();
}

void DeviceEventTriggerService::Step() {
    if (isHold) {
        // A widget that appears below a resting pointer reacts only once the pointer moves.
        if (m_triggerType == triggertype::onHover && !isMet && engine::GetPointer() == metAt) return;
        isMet = true;
        timehold += engine::RealStep();
        // Complete ends the timing, but Holding still runs in this last frame. With a time of 0.2
        // and frames of 0.1, the second frame completes.
        if (timehold >= timehold_toComplete) Complete();
        Holding();
    }
    const bool isAway = (engine::GetPointer() - mouse_position_enter).Length() > float(distance_toExit);
    // With a distance of 20, a pointer 20 pixels away keeps the hover and one at 21 cancels it.
    // The position is zero before completion, hence the check of isCompleted.
    if (m_triggerType == triggertype::onHover && isCompleted && isAway) Cancel();
}

// Cancels the trigger if the widget disappears under the pointer.
void DeviceEventTriggerService::Disabled() {
    // A completed click has nothing left to hold, so hiding its widget doesn't cancel it.
    if (isHold || (isCompleted && m_triggerType != triggertype::onClick)) Cancel();
}
