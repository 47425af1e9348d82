/*
 * Shows a pointer at a possible move once the player has hesitated long enough. init replaces any
 * running timer with one for the given kind, displayGuidline checks the situation again when it
 * fires, and Target picks the node. The kinds already displayed stay in shown until
 * ClearSavedGuideline empties it.
 */
#include "screens/hud/console/GuidelineManager.h"

#include "arena/Arena.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/hand/Hand.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "screens/hud/console/ConfirmTakeAction.h"
#include "screens/hud/console/ConsoleManager.h"

void GuidelineManager::ClearSavedGuideline() {
    CancelGuideline();
    shown.clear();
}

void GuidelineManager::init(type kind) {
    CancelGuideline();
    const TurnBaseManager* turn = TurnBaseManager::Get();
    if (shown.contains(kind) || !turn || !turn->IsAutoContinue) return;  // lessons have pointers of their own
    GuidelineTimer = Service::Timmer::Wait(hesitation, GetNode(), [this, kind] { displayGuidline(kind); });
}

void GuidelineManager::CancelGuideline() {
    if (GuidelineTimer) GuidelineTimer->StopAndDelete();
    pointer->GetNode()->SetActive(false);
}

// Takes the first match in each case: a selectable block other than the player's own, or the
// button of an ability that can be used now. The skip button is the last idle item.
engine::Node* GuidelineManager::Target(type kind) const {
    if (kind == type::selecttoMove || kind == type::selecttoBreak) {
        for (const BlockObj* block :
             kind == type::selecttoMove ? BlockAreaSystem::Board()->CanMove() : BlockAreaSystem::GetBlockBorderisAvailableOnly())
            if (block != PlayingData::player->block() && block->BlockStatusData.isCanSelect) return Arena::Place(*block);
        return nullptr;
    }
    if (kind == type::skipButton) return ConsoleManager::Instant->idleItemConsole->consoleIdleItemObjs.back()->GetNode();
    for (const auto& button : ConsoleManager::Instant->abilityConsole->btn_abilitys)
        if (const AbilityData* ability = button->abilityData(); ability && Hand::isCanUse(*ability)) return button->GetNode();
    return nullptr;
}

void GuidelineManager::displayGuidline(type kind) {
    const ConsoleManager& console = *ConsoleManager::Instant;
    const bool isChoosing = (console.GetActionData() && kind != type::selecttoBreak) || ConfirmTakeAction::instance;
    // Things may have changed during the wait, so this is checked when the timer fires.
    // selecttoBreak is let through with an action selected, since it starts from a selection.
    if (isChoosing || (kind != type::selecttoMove && !console.isCanAction())) return;  // after an action the player may still walk
    engine::Node* target = Target(kind);
    // Ends after one more call, as the kind is then skipButton. That kind is the one recorded in
    // shown, so the ability pointer can still appear later.
    if (!target && kind == type::abilityButton) return displayGuidline(type::skipButton);  // no ability can be paid
    if (!target || shown.contains(kind)) return;
    shown.insert(kind);
    pointer->init(target, {});
    pointer->GetNode()->SetActive(true);
    pointer->Step();
}
