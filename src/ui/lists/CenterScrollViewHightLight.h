// Makes a child of a scroll view smaller and paler the further it is from the middle.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/widgets/Widget.h"

class CenterScrollViewHightLight : public engine::Behaviour {
public:
    bool isScale = false, isAlpha = false;
    engine::OptionalRef<engine::Widget> widget;  // the one that gets paler
    engine::Ref<engine::Node> center;
    float force_of_scale = 0, force_of_alpha = 0;  // scale and alpha lost per unit of distance in the world

    void Step() override {
        if (!center) return;
        const float distance = engine::Distance(GetNode()->GetPosition(), center->GetPosition());
        const float scale = engine::Clamp01(1 - distance * force_of_scale);
        if (isScale) GetNode()->SetLocalScale({scale, scale, scale});
        if (isAlpha && widget) widget->SetAlpha(engine::Clamp01(1 - distance * force_of_alpha));
    }
    FIELDS_AFTER(engine::Behaviour, isScale, isAlpha, widget, center, force_of_scale, force_of_alpha);
};
