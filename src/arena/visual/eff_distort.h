// Marks an effect that bends what lies behind it. It only says how; whoever can draw that reads it.
// No template of the game has one today: it is there for those to come.
#pragma once
#include "engine/Behaviour.h"

class eff_distort : public engine::Behaviour {
public:
    std::int32_t type = 0;
    float size = 1;
    bool isAwakeEnable = false;
    FIELDS_AFTER(engine::Behaviour, type, size, isAwakeEnable);
};
