// Reports when a widget has been held long enough, and each time it is released.
#pragma once
#include <functional>

#include "engine/Time.h"
#include "engine/widgets/PointerTrigger.h"

namespace probe {

// Measures a press in Step and calls back through the functions given to Init.
class Hold : public engine::Behaviour {
public:
    using callback = std::function<void()>;

    float timehold_toComplete = 1;  // seconds

    // Call it once for a widget: the callbacks are replaced, but the pointer handlers are added to
    // those already there.
    void Init(callback complete, callback cancel, std::function<void(float seconds)> holding) {
        onComplete = std::move(complete);
        onCancel = std::move(cancel);
        onHolding = std::move(holding);
        auto* trigger = GetNode()->GetOrAdd<engine::PointerTrigger>();
        trigger->press.Add([this] { OnHold(); });
        trigger->release.Add([this] { OnExit(); });
        trigger->dragOver.Add([this] { OnExit(); });
    }
    void OnHold() {
        isHold = true;
        timehold = 0;
    }
    // Runs onCancel on each release, even after the hold was completed.
    void OnExit() {
        Cancel();
        isHold = false;
        timehold = 0;
    }
    void Cancel() {
        if (onCancel) onCancel();
    }
    void Holding() {
        if (onHolding) onHolding(timehold);
    }
    void Complete() {
        // Cleared before the callback, so that Step doesn't complete the same press again while
        // the pointer stays down.
        isHold = false;
        if (onComplete) onComplete();
    }
    void Step() override {
        // Time is added only while isHold is set. With steps of 0.25 and a limit of 1, the fourth
        // step completes the hold.
        if (isHold && (timehold += engine::GameStep()) >= timehold_toComplete) Complete();
    }

    FIELDS_AFTER(engine::Behaviour, timehold_toComplete);

private:
    bool isHold = false;
    float timehold = 0;
    callback onComplete, onCancel;
    std::function<void(float)> onHolding;
};

}  // namespace probe
