// Moves the view aside while the middle button is held.
#pragma once
#include "engine/Node.h"

class DragMap : public engine::Behaviour {
public:
    static inline engine::Ref<DragMap> Map;  // the current scene's

    engine::Ref<engine::Node> Root;                   // what moves; its tweens bring it back
    float delta = 1;                                  // units a second for a pixel
    engine::Vec2 vertical{3, -3}, horizontal{5, -5};  // the most and the least

    static void ResetPosition();

    void Start() override { Map = this; }
    void Step() override;

    FIELDS_AFTER(engine::Behaviour, Root, delta, vertical, horizontal);

private:
    bool isCanDrag = true;
};
