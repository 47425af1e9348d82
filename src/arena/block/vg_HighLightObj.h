// Marks a block that may be chosen or would be hit: its ground and rim shine, light stands around it, a sign lies on it.
#pragma once
#include "engine/draw/MeshRenderer.h"
#include "match/view/BlockLook.h"

class vg_HighLightObj : public engine::Behaviour {
public:
    struct HighLightStyle {
        std::string name;
        blockstatus type{};
        engine::Asset<engine::Mesh> icon;
        engine::Color color_ground, color_around_top, color_around_down, color_confirm;
        FIELDS(name, type, icon, color_ground, color_around_top, color_around_down, color_confirm);
    };
    engine::Ref<engine::MeshRenderer> icon, aroundHight;
    std::vector<HighLightStyle> HighLightStyles;

    // Shows the style of this status on the block that `ground` draws; none hides it.
    void SetStyle(blockstatus, engine::MeshRenderer& ground);
    const HighLightStyle* GetStyle(blockstatus) const;

    FIELDS_AFTER(engine::Behaviour, icon, aroundHight, HighLightStyles);
};
