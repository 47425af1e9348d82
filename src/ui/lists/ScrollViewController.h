// Turns the pages of a carousel with buttons, and goes round at its ends: click="SwipeRight".
// No template of the game has one today: it is there for those to come.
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
