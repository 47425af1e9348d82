#include "screens/hud/dead/ConsoleDeadAction.h"

#include <algorithm>

#include "foundation/text/function_string.h"
#include "foundation/time/Timmer.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/store/Store.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/player/PlayingData.h"
#include "screens/chat/CommunicationSystem.h"
#include "screens/hud/console/ConfirmTakeAction.h"
#include "ui/lists/Choice.h"
#include "ui/lists/FillList.h"
#include "ui/overlays/PopupInfoService.h"

void ConsoleDeadAction::OnInit() {
    const PlayingState* state = PlayingData::player ? PlayingData::player->stateData.get() : nullptr;
    textRampagePoint->text = function_string::WithGroups(std::uint64_t(state ? std::max(state->RampagePoint.Int(), 0) : 0));
    hint->text = LanguageTools::LoadDescription("deadaction_hint");
    hintPlate->SetActive(false);
    std::vector<const DeadActionData*> offered;
    for (const DeadActionData& each : Store::Game().DeadActionDatas)
        if (each.isEnable) offered.push_back(&each);
    FillList(*grid_deadAction, p_deadActionObj, offered, [this](Obj& button, const DeadActionData* each) {
        button.icon->texture = each->icon;
        button.Onclick = [this, each](Obj& pressed) {
            Select(pressed, *each);
        };
        PopupInfoService::InitPopupInfoService(each->languageKey, button.GetNode());
        Refresh(button);
    });
    for (BlockObj* block : BlockAreaSystem::All())
        block->EventOnClick.Add("deadclick", engine::Bound(this, [this, block = engine::Ref<BlockObj>(block)](const Service::Formula&) {
                                    if (block) OnSelectBlock(*block);
                                }));
}

void ConsoleDeadAction::OnClose() { DeselectAll(); }
void ConsoleDeadAction::Removed() {
    for (BlockObj* block : BlockAreaSystem::All()) block->EventOnClick.Des("deadclick");
}

void ConsoleDeadAction::Refresh(Obj& button) {
    button.label_count->text = button.value > 0 ? std::to_string(button.value) : std::string();
    button.btn->SetEnabled(button.active || button.value < 1);
}

void ConsoleDeadAction::Choose(Obj& button, bool isChosen) {
    button.active = isChosen;
    isChosen ? Choice::Choose(button) : Choice::Leave(button);
    Refresh(button);
}

void ConsoleDeadAction::Select(Obj& button, const DeadActionData& which) {
    const bool wasChosen = button.active;
    DeselectAll();
    if (wasChosen) return;
    current = &button;
    action = &which;
    Choose(button, true);
    if (which.type == DeadActionData::DeadActionType::DeadPing) MarkBlocks(true);
}

void ConsoleDeadAction::DeselectAll() {
    if (Obj* button = std::exchange(current, {}).Get()) {
        Choose(*button, false);
        MarkBlocks(false);
        ConfirmTakeAction::Clear();
    }
}

void ConsoleDeadAction::MarkBlocks(bool isMarked) {
    hintPlate->SetActive(isMarked);
    BlockManager* board = BlockAreaSystem::Board();
    if (!board) return;
    for (BlockObj* block : BlockAreaSystem::All()) {
        if (block->Status() != blockstatus::deadping) continue;
        block->OnUnLockBlock();
        block->OnActive(blockstatus::none);
    }
    if (!isMarked) return;
    board->UnaroundAll();
    for (BlockObj* block : BlockAreaSystem::Filter_CanMove(BlockAreaSystem::All())) {
        block->OnActive(blockstatus::deadping);
        block->OnLockBlock();
    }
}

void ConsoleDeadAction::OnSelectBlock(BlockObj& block) {
    if (!current || block.Status() != blockstatus::deadping) return;
    MarkBlocks(false);
    const auto ping = engine::Bound(this, [this, target = engine::Ref<BlockObj>(&block)] {
        if (target) Ping(*target);
    });
    const auto another = engine::Bound(this, [this] {
        if (current) MarkBlocks(true);
    });
    ConfirmTakeAction::OnOpenCustomSelectBlock(block, blockstatus::deadping, Store::GUI().img.icon_Ping.Get(), ping, another);
}

void ConsoleDeadAction::Ping(BlockObj& block) {
    if (!current) return;
    CommunicationSystem::OnDeadPing(block.ID);
    Obj& used = *current;
    const std::int32_t seconds = action->cooldown_max;
    DeselectAll();
    CoolDown(used, seconds);
}

// The first second counts at once.
void ConsoleDeadAction::CoolDown(Obj& button, std::int32_t seconds) {
    button.value = std::max(seconds - 1, 0);
    Refresh(button);
    if (button.value < 1) return;
    Service::Timmer::Wait(1, button.value, button.GetNode(), [button = &button](std::int32_t) {
        --button->value;
        Refresh(*button);
    });
}
