/*
 * Holds what the controls of the console share: the pictures of an action, its explanation on
 * hover or hold, the growth of the chosen one and the look of a usable or unusable one. SetAction
 * has to come first, because Explain reads the action that it stores. Select and UnSelect change
 * the flag and then call the subclass's Refresh, which can ask IsBlocked and pass its verdict to
 * Show.
 */
#include "screens/hud/console/ActionControl.h"

#include "engine/motion/Moves.h"
#include "foundation/settings/ZarnikSetting.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/store/Store.h"
#include "match/hand/ActionStatus.h"
#include "match/player/PlayingData.h"
#include "screens/hud/console/ConsoleManager.h"
#include "screens/shared/details/ActionInfoContent.h"
#include "ui/overlays/PopupInfoService.h"

namespace {

constexpr engine::Color faded{1, 1, 1, 0.5f};
constexpr float notNow = 0.6f;  // alpha while it isn't the player's turn, or after the player has acted

}  // namespace

void ActionControl::SetAction(ActionData& action) {
    m_actionData = &action;
    picture->texture = action.ActionIcon();
    reveal->texture = MatchLooks::PictureOf(Store::Game().actIcons, action.isShow ? "Show" : "Hide");
    auto& resting = *piece->GetNode()->GetOrAdd<DeviceEventTriggerService>();
    resting.distance_toExit = 20;
    resting.trigger_pc = DeviceEventTriggerService::triggertype::onHover;
    resting.timehold_toComplete_pc = 0.5f;
    resting.trigger_mobile = DeviceEventTriggerService::triggertype::onHold;
    resting.timehold_toComplete_mobile = 0.35f;
    const bool isPointer = ZarnikSetting::Instance().DeviceType == DeviceType::PC;  // on touch screens it stays, so that it can be read
    resting.Init(engine::Bound(this, [this] { Explain(); }), isPointer ? PopupInfoService::OnCloseInfo : [] {});
}
void ActionControl::Explain() { ActionInfoContent::OpenDetial(*m_actionData, piece->GetNode()); }

void ActionControl::Select() {
    isSelected = true;
    engine::ScaleTo(GetNode(), {chosenScale, chosenScale, 1}, 0.14f, engine::Ease::backOut);
    piece->GetNode()->SetLocalPosition({0, chosenLift, 0});
    Refresh();
}
void ActionControl::UnSelect() {
    // Only a control that was selected shrinks back; the lift is reset and Refresh runs in either
    // case.
    if (std::exchange(isSelected, false)) engine::ScaleTo(GetNode(), {1, 1, 1}, 0.14f);
    piece->GetNode()->SetLocalPosition({});
    Refresh();
}

bool ActionControl::IsBlocked() const {
    // Without an action or a player it counts as blocked, which also guards the two dereferences
    // below.
    if (!m_actionData || !PlayingData::player) return true;
    const ActionItemStatus status = ActionStatus::CalCastActionStatus(*PlayingData::player, *m_actionData);
    return status == ActionItemStatus::Block || status == ActionItemStatus::Skip;
}

void ActionControl::Show(std::string_view paint, bool isUsable) {
    // Being selected outranks being usable: a chosen control is "sun" even when it can't be used,
    // and the caller's paint shows only on a usable one that isn't chosen.
    piece->paint = engine::Load<engine::Paint>(isSelected ? "sun" : isUsable ? paint : "dim");
    piece->ring = isSelected ? 4 : 0;
    reveal->GetNode()->GetParent()->SetActive(isSelected);
    picture->color = isUsable ? engine::Color{} : faded;
    piece->color.a = isSelected || (ConsoleManager::Instant && ConsoleManager::Instant->isCanAction()) ? 1 : notNow;
}
