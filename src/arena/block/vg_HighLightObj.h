// Marks a block that can be selected or would be hit: its ground and rim glow, with light around it and a sign on it.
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

    // Shows the style of this status on the block drawn by `ground`; the status none hides it.
    void SetStyle(blockstatus, engine::MeshRenderer& ground);
    const HighLightStyle* GetStyle(blockstatus) const;

    FIELDS_AFTER(engine::Behaviour, icon, aroundHight, HighLightStyles);
};
