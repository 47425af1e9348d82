// A part of the screen that lies over the board. It fades while blocks are below it, most of all if somebody stands on them, or if
// the player may choose one of them or is asked about it. What must stay readable must not be a child of what fades.
#pragma once
#include "engine/widgets/Widget.h"

class GivesWay : public engine::Behaviour {
public:
    engine::Ref<engine::Widget> covers;  // fades with all that is below it
    float faded = 0.3f, over = 1;  // `faded` above heroes and possible choices, `over` above other blocks

    bool IsGiving() const { return isGiving; }  // taps here go to the blocks

    void Start() override;
    void Step() override;
    FIELDS_AFTER(engine::Behaviour, covers, faded, over);

private:
    float Wanted();
    float wanted = 1;
    bool isGiving = false;
};
