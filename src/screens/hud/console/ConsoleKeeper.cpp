/*
 * Flies figures of gained energy and actions from a block to the interface and books the gain
 * through a callback on landing. OnKeepEnergy and OnKeepAction build that callback and pass it to
 * OnKeep, which creates the figure, or calls back at once when none can be shown, so that the gain
 * isn't lost. Figures stay listed in ConsoleKeeperObjs, where OnRush looks for one to hurry.
 */
#include "screens/hud/console/ConsoleKeeper.h"

#include <algorithm>

#include "arena/Arena.h"
#include "arena/camera/CameraView.h"
#include "engine/Log.h"
#include "engine/input/Input.h"
#include "engine/widgets/Root.h"
#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "match/board/BlockObj.h"
#include "match/buffs/PlayerBuff.h"
#include "match/player/PlayingData.h"
#include "screens/hud/console/ConsoleManager.h"
#include "screens/hud/console/GameScene.h"

// All points are added at once, when the first figure lands.
void ConsoleKeeper::OnKeepEnergy(std::int32_t points, const BlockObj* from) {
    const PlayerBuff* buffs = PlayingData::player ? PlayingData::player->buffs() : nullptr;
    if (points <= 0 || (buffs && buffs->IsAffect(Affect::reduceregen))) return;
    Sound::Play(Sound::Playlist().sfx_energyAccept);
    constexpr std::int32_t mostFigures = 6;
    // With 10 points 6 figures fly, and the first one's callback adds all 10; the others carry an
    // empty callback, or the points would count repeatedly.
    for (std::int32_t i = 0; i < std::min(points, mostFigures); ++i)
        OnKeep(KeepType::energy, nullptr, from, ConsoleManager::Instant->vitals->GetNextPip(),
               i > 0 ? Done() : engine::Bound(ConsoleManager::Instant.Get(), [points] { ConsoleManager::Instant->UpdateEnergy(points); }));
}

void ConsoleKeeper::OnKeepAction(ActionData& action, const BlockObj* from, Done kept) {
    const bool isDugUp = from && from->isOpenedBlock() && IsRunning() && GameScene::Instant;
    // The action is captured by reference and has to outlive the flight. The caller's callback
    // runs even if the console is gone by then.
    const auto take = [&action, kept = std::move(kept)] {
        if (ConsoleManager::Instant) ConsoleManager::Instant->AddNewActionCard(action);
        if (kept) kept();
    };
    OnKeep(KeepType::action, action.ActionIcon(), from, nullptr, take, isDugUp ? GameScene::Instant->OpenBoxReward(*from) : 0);
}

void ConsoleKeeper::OnKeep(KeepType type, engine::Texture* picture, const BlockObj* from, engine::Node* to, Done landed, float delay) {
    const auto data = std::ranges::find(KeepDatas, type, &KeepData::keepType);
    if (data == KeepDatas.end()) engine::LogError("no animation for this kind of gain: " + std::string(core::NameOf(type)));
    if (data == KeepDatas.end() || !IsRunning()) return landed ? landed() : void();
    // Has to precede the count below, which dereferences each entry.
    std::erase_if(ConsoleKeeperObjs, [](const auto& each) { return !each; });
    ConsoleKeeperObj* figure = Service::GameObj::Created(pKeep.Get(), GetNode());
    figure->GetNode()->SetActive(true);
    figure->isQuiet = type == KeepType::energy;
    // Counted before the new figure joins the list, so it doesn't wait for itself. With two
    // unhurried figures listed, an action starts two wiatingloop later; energy never queues.
    const auto waiting =
        type == KeepType::action ? std::ranges::count_if(ConsoleKeeperObjs, [](const auto& each) { return !each->IsRush(); }) : 0;
    ConsoleKeeperObjs.push_back(figure);
    // A function instead of a point, so the place can be worked out with the camera as it is at
    // the call. If the block is gone by then, FindPosition falls back to the player's block.
    const auto born = [this, from = engine::Ref<const BlockObj>(from)] { return FindPosition(from.Get()); };
    figure->Take(picture ? picture : data->img.Get(), born, to ? to : data->tPosition.Get(), delay + wiatingloop * float(waiting),
                 std::move(landed));
}

// The place on the interface that is over the block.
engine::Vec3 ConsoleKeeper::FindPosition(const BlockObj* from) const {
    if (!from && PlayingData::player) from = PlayingData::player->block();
    const engine::Root* root = GetNode()->GetAbove<engine::Root>();
    const CameraView* view = CameraView::instance();
    const engine::Camera* camera = view ? view->CameraActing() : engine::Camera::Main();
    // Without a block, root or camera, the figure starts from this node's own place.
    return from && root && camera ? root->FromWorld(Arena::Place(*from)->GetPosition(), *camera) : GetNode()->GetPosition();
}

void ConsoleKeeper::OnRush() {
    // Returns after the first match, so one press hurries one figure, the earliest added.
    for (const auto& figure : ConsoleKeeperObjs)
        if (figure && !figure->IsRush()) return figure->OnDown();
}
void ConsoleKeeper::Step() {
    if (isGlobalRush && engine::IsPointerPressed()) OnRush();
}
