// Ends a text that does not fit with "...", or with "..▼" where a tap shows the rest.
#pragma once
#include "engine/widgets/Label.h"

class LabelAutoAddDot : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Label> label;  // none: the one of this node
    bool isdropdown = false;

    static bool LetsAddDot(engine::Label*, bool isdropdown);  // true when it was shortened

    void Start() override {
        if (!label) label = GetNode()->Get<engine::Label>();
        LetsAddDot(label.Get(), isdropdown);
    }
    FIELDS_AFTER(engine::Behaviour, label, isdropdown);
};
