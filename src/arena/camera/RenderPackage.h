// What makes the picture of the arena richer where the device allows it, and is switched with the quality of the graphics.
#pragma once
#include "engine/Node.h"

class RenderPackage : public engine::Behaviour {
public:
    bool IsPC = true, IsMobile = false;            // where effects are allowed
    std::vector<engine::Ref<engine::Node>> Effects;  // haze, light and what else costs time

    bool IsCanUseEffect() const;
    void Enable(bool isOn);
    void DenyProfile();  // for good

    FIELDS_AFTER(engine::Behaviour, IsPC, IsMobile, Effects);
};
