/*
 * Drives the tuft of one block. Init must come first: it stores the grass set and the block,
 * without which hints and hiding do nothing. OnHint swaps the mesh while a hint is shown, and
 * OnGrassHiding lays an overlay on the block.
 */
#include "arena/block/vg_GrassTopObj.h"

#include "engine/Random.h"
#include "engine/Scene.h"

namespace {
constexpr float seenThrough = 0.5f;  // so that players see their own hero inside
float Between(const std::vector<float>& bounds) { return bounds.size() < 2 ? 0 : engine::RandomReal(bounds[0], bounds[1]); }
}  // namespace

void vg_GrassTopObj::Init(const StoreArena::BlockStyle::GrassSet& set, engine::Node* on) {
    grass = &set;
    block = on;
    const float tilt = Between(rotates), yaw = engine::RandomReal(0, 360);
    // A tilt of 5 and a yaw of 90 sway from (-5, 88) to (5, 90). The random yaw keeps neighbouring
    // tufts from looking alike.
    tweenRotate->from = {-tilt, yaw - 2, 0};
    tweenRotate->to = {tilt, yaw, 0};
    tweenRotate->duration = Between(durations);
    meshFilter->GetNode()->SetLocalScale({1, Between(hights), 1});
    ShowMesh(0);
}

void vg_GrassTopObj::ShowMesh(std::size_t i) {
    if (i < meshs.size()) meshFilter->mesh = meshs[i];
}

bool vg_GrassTopObj::OnHint(bool isHint, bool isOwnTurn) {
    if (!grass) return false;
    const bool wasThere = bool(grasshint);
    if (isHint) {
        CountUnHint = isOwnTurn ? 2 : 1;
        grass->EffLeave.PoolEffectAt(GetNode(), 3);
        if (grasshint) engine::Destroy(grasshint);
        grasshint = grass->GrassHint.CreatedAt(GetNode());
        ShowMesh(1);
        return wasThere;
    }
    // After a hint from the player's own turn, the first call only counts from 2 to 1 and the
    // second removes it.
    if (--CountUnHint > 0 || !wasThere) return false;
    ShowMesh(0);
    grass->EffLeave.PoolEffectAt(GetNode(), 3);
    engine::Destroy(grasshint);
    return true;
}

void vg_GrassTopObj::OnGrassHiding(bool isShown) {
    if (!grass || !block) return;
    meshFilter->color.a = isShown ? seenThrough : 1;
    if (isShown) {
        Clear();
        engine::Node* overlay = grass->GrassHide.DrawEffectAt(block.Get(), 0);
        vgGrassHide = overlay ? overlay->Get<vg_GrassHideObj>() : nullptr;
        if (vgGrassHide) vgGrassHide->In(*grass);
    } else if (vgGrassHide) {
        // The member is emptied at once, so that Clear or a new overlay leaves this one alone
        // until its clip is over; the callback then destroys it.
        vgGrassHide->Out(*grass, [overlay = std::exchange(vgGrassHide, {})] {
            if (overlay) engine::Destroy(overlay->GetNode());
        });
    }
}

void vg_GrassTopObj::Clear() {
    if (vgGrassHide) engine::Destroy(vgGrassHide->GetNode());
    vgGrassHide = {};
}
