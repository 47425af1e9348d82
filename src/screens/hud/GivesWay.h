// A part of the screen that lies over the board: it fades while there are blocks below it, most of all while somebody stands there,
// or while the player may choose one of them or is asked about it. What has to stay readable is no child of what fades.
#pragma once
#include "engine/widgets/Widget.h"

class GivesWay : public engine::Behaviour {
public:
    engine::Ref<engine::Widget> covers;  // fades with all that is below it
    float faded = 0.3f, over = 1;  // over those that he can't choose

    bool IsGiving() const { return isGiving; }  // taps here are those of the blocks

    void Start() override;
    void Step() override;
    FIELDS_AFTER(engine::Behaviour, covers, faded, over);

private:
    float Wanted();
    float wanted = 1;
    bool isGiving = false;
};
