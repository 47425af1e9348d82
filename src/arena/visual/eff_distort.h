// Marks an effect that distorts what is behind it. It only holds the settings, for a renderer that supports this.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/Behaviour.h"

class eff_distort : public engine::Behaviour {
public:
    std::int32_t type = 0;
    float size = 1;
    bool isAwakeEnable = false;
    FIELDS_AFTER(engine::Behaviour, type, size, isAwakeEnable);
};
