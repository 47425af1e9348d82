/*
 * Shows the player's hearts, flags and energy as tiled strips, and an effect for the block they
 * stand in. Refresh repaints the strips from PlayingState and Hand, with a pair for each value:
 * one for the count and one for the maximum. The block effect and the rising energy numbers run
 * apart from it, each through its own method.
 */
#include "screens/hud/console/VitalsDisplay.h"

#include <algorithm>

#include "engine/motion/Tweens.h"
#include "foundation/scene/GameObj.h"
#include "gamedata/store/Store.h"
#include "match/board/BlockObj.h"
#include "match/hand/Hand.h"
#include "match/player/PlayingData.h"

namespace {

constexpr float shown = 0.65f;
constexpr engine::Color gained{1, 0.878f, 0.478f, 1}, lost{1, 0.42f, 0.36f, 1};
constexpr std::int32_t heartsAtFullWidth = 5, flagsAtFullWidth = 3, energyAtFullWidth = 10;

void Show(TiledOffset& full, TiledOffset& all, std::int32_t count, std::int32_t most, std::int32_t atFullWidth) {
    // Both strips get the same measures, so that the points of one line up with those of the
    // other.
    for (TiledOffset* strip : {&full, &all}) strip->Init(most, atFullWidth);
    full.RefreshTiled(count);
    all.RefreshTiled(most);
}

const StoreArena::VisualDisplayStyle* StyleOf(const BlockObj* block) {
    using Type = StoreArena::VisualDisplayStyle::VisualBlockDisplayStyleType;
    if (!block || !block->BlockData()) return nullptr;
    // A refuge on the block wins over the ground itself: a pond with a refuge gets the bush style,
    // not the water style.
    for (const EnvironmentData* there : block->EnvironmentInBlock.GetEnvironmentData())
        if (there->CallEffect == CallEffect::refuge) return Store::Arena().FindVisualBlockData(there->MapTerrain, Type::Bush);
    const BlockData& ground = *block->BlockData();
    return Store::Arena().FindVisualBlockData(ground.MapTerrain, ground.BlockType == BlockType::Pond    ? Type::Water
                                                                 : ground.BlockType == BlockType::Grass ? Type::Grass
                                                                                                        : Type::None);
}

}  // namespace

void VitalsDisplay::ChangeVisualBlockDisplayStyle(const BlockObj* block) {
    const StoreArena::VisualDisplayStyle* now = StyleOf(block);
    // Styles are compared by address, so a move between blocks that share one keeps the running
    // effect instead of starting it anew.
    if (std::exchange(currentVisual, now) == now) return;
    Service::GameObj::DesAllParent(panel_myavatar.Get());
    if (now) now->pEffect.CreatedAt(panel_myavatar.Get());
}

void VitalsDisplay::Refresh() {
    const PlayingState* state = PlayingData::player ? PlayingData::player->stateData.get() : nullptr;
    if (!state) return;
    const std::int32_t most = std::max(PlayingSetting::maxEnergyCharge(), 1);
    Show(*tile_hp, *tile_hp_max, state->Hp.RemainPoint(), state->Hp.Max(), heartsAtFullWidth);
    const std::int32_t flags = state->WinnerPoint.Max();  // 0: flags don't count in this mode
    // Points above the maximum aren't drawn: 4 points with a maximum of 3 fill 3 flags.
    Show(*tile_flag, *tile_flag_max, std::min(state->WinnerPoint.CountPoint(), flags), flags, flagsAtFullWidth);
    Show(*tile_energy, *tile_energy_max, Hand::Energy(), most, energyAtFullWidth);
    textEnergy->text = std::to_string(Hand::Energy()) + "/" + std::to_string(most);
}

engine::Node* VitalsDisplay::GetNextPip() {
    // Full energy stays on the last point: with 10 of 10, min(11, 10) gives 10.
    return tile_energy->GetTransform(std::min(Hand::Energy() + 1, PlayingSetting::maxEnergyCharge()));
}

void VitalsDisplay::ShowEnergyChange(std::int32_t change) {
    if (change == 0) return;
    // Each change gets its own copy of the label, so several can rise at the same time.
    engine::Label* sign = Service::GameObj::Created(textEnergyObj.Get(), textEnergyObj->GetNode()->GetParent());
    const engine::Vec3 place = textEnergyObj->GetNode()->GetLocalPosition();
    sign->GetNode()->SetActive(true);
    // Only a gain needs its sign added, since to_string writes the minus itself.
    sign->text = (change > 0 ? "+" : "") + std::to_string(change);
    sign->color = change > 0 ? gained : lost;
    auto* rise = sign->GetNode()->Add<engine::TweenPosition>();
    rise->from = place;
    rise->to = place + engine::Vec3{0, 60, 0};
    rise->duration = shown;
    rise->curve = engine::Ease::out;
    // The copy lives exactly as long as its rise.
    engine::DestroyAfter(sign->GetNode(), shown);
}
