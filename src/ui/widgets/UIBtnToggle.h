// A check mark that a button switches: click="OnToggle".
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/CallList.h"
#include "engine/widgets/Button.h"

class UIBtnToggle : public engine::Behaviour {
public:
    engine::Ref<engine::Node> checker;
    engine::OptionalRef<engine::Button> btn;
    engine::CallList onChange;

    bool GetIsValue() const { return checker && checker->IsActiveSelf(); }
    void SetIsValue(bool v) {
        if (checker) checker->SetActive(v);
    }
    void OnToggle() {
        SetIsValue(!GetIsValue());
        onChange.Run({.node = GetNode()});
    }
    FIELDS_AFTER(engine::Behaviour, checker, btn, onChange);
    CALLS(OnToggle);
};
