// Colours the text and the picture of its node by state, or by whether a button is enabled.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"

class UIColorHandle : public engine::Behaviour {
public:
    ENUM_IN_CLASS(ColorType, Idle, enable, disable)

    engine::OptionalRef<engine::Button> FollowButton;
    engine::Color Idle, enable, disable;

    void Active(ColorType type) { Change(type == ColorType::Idle ? Idle : type == ColorType::enable ? enable : disable); }
    void Change(engine::Color color) {
        for (auto* w : GetNode()->GetAll<engine::Widget>())
            if (w->GetNode() == GetNode()) w->color = color;
    }
    void Step() override {
        if (FollowButton) Change(FollowButton->isEnabled ? enable : disable);
    }
    FIELDS_AFTER(engine::Behaviour, FollowButton, Idle, enable, disable);
};

namespace NGUIStatic {
// Uses the colour states of the widget's own node; does nothing without them.
inline void UIColorHandle(const engine::Widget* widget, ::UIColorHandle::ColorType type) {
    if (auto* colors = widget && widget->GetNode() ? widget->GetNode()->Get<::UIColorHandle>() : nullptr) colors->Active(type);
}
}  // namespace NGUIStatic
