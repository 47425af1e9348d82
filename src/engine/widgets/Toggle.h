// On or off, by a tap. It shows one node while on and another while off, and can slide a knob between two places.
#pragma once
#include "engine/CallList.h"
#include "engine/widgets/Pointer.h"

namespace engine {

class Toggle : public Behaviour, public PointerHooks {
public:
    bool isEnabled = true;
    OptionalRef<Node> shownOn, shownOff;
    OptionalRef<Node> knob;
    float knobOff = 0, knobOn = 0;  // its x
    std::int32_t group = 0;         // of all toggles with the same number, at most one is on; 0: no group
    CallList change;                // on every change, by code too

    bool IsOn() const { return isOn; }
    void Set(bool);
    void OnClick() override;

    void Wake() override;
    void Enabled() override;
    void Disabled() override;
    void Step() override;
    FIELDS_AFTER(Behaviour, isOn, isEnabled, shownOn, shownOff, knob, knobOff, knobOn, group, change);

private:
    void Show();
    bool isOn = false;
};

}  // namespace engine
