// Shortens a text that doesn't fit, ending it with "...", or with "..▼" if a tap shows the rest.
#pragma once
#include "engine/widgets/Label.h"

class LabelAutoAddDot : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Label> label;  // none: this node's
    bool isdropdown = false;

    static bool LetsAddDot(engine::Label*, bool isdropdown);  // true when it was shortened

    void Start() override {
        if (!label) label = GetNode()->Get<engine::Label>();
        LetsAddDot(label.Get(), isdropdown);
    }
    FIELDS_AFTER(engine::Behaviour, label, isdropdown);
};
