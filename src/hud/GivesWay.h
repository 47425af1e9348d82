// A part of the screen that lies over the board: it fades while the player may choose a block below it.
#pragma once
#include "engine/widgets/Widget.h"

class GivesWay : public engine::Behaviour {
public:
    engine::Ref<engine::Widget> covers;  // fades with all that is below it
    float faded = 0.3f;

    void Start() override;
    void Step() override;
    FIELDS_AFTER(engine::Behaviour, covers, faded);

private:
    bool IsInTheWay() const;
    bool isInTheWay = false;
};
