/*
 * Draws the player's hearts, flags and energy as strips of tiled icons, and lets a number rise
 * when energy changes. Refresh reads the current state anew each time and keeps nothing between
 * calls; ShowEnergyChange is separate and leaves the strips as they are.
 */
#include "hud/console/VitalsDisplay.h"

#include <algorithm>

#include "engine/motion/Tweens.h"
#include "foundation/scene/GameObj.h"
#include "match/hand/Hand.h"
#include "match/player/PlayingData.h"

namespace {

constexpr float shown = 0.65f;
constexpr engine::Color gained{1, 0.878f, 0.478f, 1}, lost{1, 0.42f, 0.36f, 1};
constexpr std::int32_t energyWidth = 270;  // more energy makes each bar narrower

}  // namespace

void VitalsDisplay::Strip::Show(std::int32_t count, std::int32_t most) const {
    // With tiles of 36, 3 of 5 makes the full row 108 wide over an empty one of 180. A count above
    // the maximum is cut to it; the maximum itself must not be negative, or the clamp has no valid
    // range.
    full->SetWidth(tile * std::clamp(count, 0, most));
    full->GetNode()->SetActive(count > 0);
    empty->SetWidth(tile * most);
}

void VitalsDisplay::Refresh() {
    const PlayingState* state = PlayingData::player ? PlayingData::player->stateData.get() : nullptr;
    if (!state) return;
    tile_hp.Show(state->Hp.RemainPoint(), state->Hp.Max());
    tile_flag.Show(state->WinnerPoint.CountPoint(), state->WinnerPoint.Max());
    // At least 1, because the scale below divides by it.
    const std::int32_t most = std::max(PlayingSetting::maxEnergyCharge(), 1);
    tile_energy.Show(Hand::Energy(), most);
    engine::Node* strip = tile_energy.full->GetNode()->GetParent();
    // The scale keeps the strip 270 wide whatever the maximum: with tiles of 36, a maximum of 10
    // gives 270 / 360 = 0.75, and one of 5 gives 1.5.
    strip->SetLocalScale({float(energyWidth) / float(tile_energy.tile * most), strip->GetLocalScale().y, 1});
    textEnergy->text = std::to_string(Hand::Energy()) + "/" + std::to_string(most);
}

void VitalsDisplay::ShowEnergyChange(std::int32_t change) {
    if (change == 0) return;
    // The copy gets the same parent as the original, so the original's local position is valid for
    // it too.
    engine::Label* sign = Service::GameObj::Created(textEnergyObj.Get(), textEnergyObj->GetNode()->GetParent());
    const engine::Vec3 place = textEnergyObj->GetNode()->GetLocalPosition();
    sign->GetNode()->SetActive(true);
    // Negative numbers bring their own sign: 2 becomes "+2", -1 stays "-1".
    sign->text = (change > 0 ? "+" : "") + std::to_string(change);
    sign->color = change > 0 ? gained : lost;
    auto* rise = sign->GetNode()->Add<engine::TweenPosition>();
    rise->from = place;
    rise->to = place + engine::Vec3{0, 60, 0};
    rise->duration = shown;
    rise->curve = engine::Ease::out;
    // Removed just when the rise ends, so quick changes may show several numbers at once.
    engine::DestroyAfter(sign->GetNode(), shown);
}
