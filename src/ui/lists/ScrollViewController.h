// Turns the pages of a carousel with buttons, and wraps around at its ends: click="SwipeRight".
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/widgets/CenterOnChild.h"

class ScrollViewController : public engine::Behaviour {
public:
    engine::Ref<engine::CenterOnChild> centerOnChild;
    engine::Ref<engine::Node> currentCenteredObject;

    void SwipeLeft() { CenterOn(-1); }
    void SwipeRight() { CenterOn(1); }
    void CenterOn(std::int32_t offset);

    void Start() override;
    FIELDS_AFTER(engine::Behaviour, centerOnChild);
    CALLS(SwipeLeft, SwipeRight);
};
