// A tap on this child of a scroll view brings it into the middle.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/widgets/Pointer.h"

class CenterScrollView : public engine::Behaviour, public engine::PointerHooks {
public:
    bool isCanClick = true;

    void MovetoCenter();
    void OnClick() override {
        if (isCanClick) MovetoCenter();
    }
    FIELDS_AFTER(engine::Behaviour, isCanClick);
    CALLS(MovetoCenter);
};
