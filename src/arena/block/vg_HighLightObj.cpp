/*
 * Applies the authored style of a status to the sign, the light around the block and the ground's
 * glow.
 */
#include "arena/block/vg_HighLightObj.h"

#include <algorithm>

void vg_HighLightObj::SetStyle(blockstatus status, engine::MeshRenderer& ground) {
    GetNode()->SetActive(status != blockstatus::none);
    const HighLightStyle* style = status == blockstatus::none ? nullptr : GetStyle(status);
    if (!style) {
        // Reached for none and for a status without a style, so that the glow of an earlier status
        // does not stay behind.
        ground.highlight = {1, 1, 1, 0};
        return;
    }
    icon->mesh = style->icon;
    aroundHight->color = style->color_around_top;
    ground.highlight = style->color_ground;
}

const vg_HighLightObj::HighLightStyle* vg_HighLightObj::GetStyle(blockstatus status) const {
    const auto found = std::ranges::find(HighLightStyles, status, &HighLightStyle::type);
    return found == HighLightStyles.end() ? nullptr : &*found;
}
