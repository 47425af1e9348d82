// Effects that enrich the picture of the arena on capable devices. The graphics quality setting switches them.
#pragma once
#include "engine/Node.h"

class RenderPackage : public engine::Behaviour {
public:
    bool IsPC = true, IsMobile = false;            // where effects are allowed
    std::vector<engine::Ref<engine::Node>> Effects;  // haze, light and other costly effects

    bool IsCanUseEffect() const;
    void Enable(bool isOn);
    void DenyProfile();  // permanently

    FIELDS_AFTER(engine::Behaviour, IsPC, IsMobile, Effects);
};
