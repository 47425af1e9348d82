/*
 * Offers the enabled dead actions as buttons and lets the player mark a block with a ping. Select
 * chooses a button, and MarkBlocks gives the deadping status to the blocks that can be tapped;
 * OnSelectBlock then asks for confirmation, and Ping sends the mark and starts the cooldown. The
 * chosen button is kept in current all the way, and DeselectAll calls off whatever is pending.
 */
#include "screens/hud/dead/ConsoleDeadAction.h"

#include <algorithm>

#include "foundation/text/function_string.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/store/Store.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/player/PlayingData.h"
#include "screens/chat/CommunicationSystem.h"
#include "screens/hud/console/ConfirmTakeAction.h"
#include "ui/lists/FillList.h"

void ConsoleDeadAction::OnInit() {
    const PlayingState* state = PlayingData::player ? PlayingData::player->stateData.get() : nullptr;
    textRampagePoint->text = function_string::WithGroups(state ? std::max(state->RampagePoint.Int(), 0) : 0);
    hint->text = LanguageTools::LoadDescription("deadaction_hint");
    hintPlate->SetActive(false);
    std::vector<const DeadActionData*> offered;
    for (const DeadActionData& each : Store::Game().DeadActionDatas)
        if (each.isEnable) offered.push_back(&each);
    FillList(*grid_deadAction, p_deadActionObj, offered,
             [](ConsoleDeadActionObj& button, const DeadActionData* each) { button.Init(*each); });
    // These handlers stay on the blocks after OnClose and go in Removed. Until then OnSelectBlock
    // ignores taps while no button is chosen.
    for (BlockObj* block : BlockAreaSystem::All())
        block->EventOnClick.Add("deadclick", engine::Bound(this, [this, block = engine::Ref<BlockObj>(block)](const Service::Formula&) {
                                    if (block) OnSelectBlock(*block);
                                }));
}

void ConsoleDeadAction::OnClose() { DeselectAll(); }
void ConsoleDeadAction::Removed() {
    for (BlockObj* block : BlockAreaSystem::All()) block->EventOnClick.Des("deadclick");
}

void ConsoleDeadAction::Select(ConsoleDeadActionObj& button) {
    // Has to be read before DeselectAll empties current. A second tap on the chosen button
    // therefore only switches it off.
    const bool wasChosen = current == &button;
    DeselectAll();
    if (wasChosen) return;
    current = &button;
    button.Choose(true);
    if (button.deadactiondata->type == DeadActionData::DeadActionType::DeadPing) MarkBlocks(true);
}

void ConsoleDeadAction::DeselectAll() {
    if (auto* button = std::exchange(current, {}).Get()) {
        button->Choose(false);
        MarkBlocks(false);
        ConfirmTakeAction::Clear();
    }
}

void ConsoleDeadAction::MarkBlocks(bool isMarked) {
    hintPlate->SetActive(isMarked);
    BlockManager* board = BlockAreaSystem::Board();
    if (!board) return;
    for (BlockObj* block : BlockAreaSystem::All()) {
        // Old marks are cleared even when new ones follow, so no block is locked twice. Blocks
        // with another status are left alone here.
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
    // The marks go away while the question is open, but current stays set: one answer needs it to
    // send the ping, the other to mark the blocks again.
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
    // The choice may have been dropped while the question was open.
    if (!current) return;
    CommunicationSystem::OnDeadPing(block.ID);
    // Keeps hold of the button, because DeselectAll empties current before the cooldown starts.
    ConsoleDeadActionObj& used = *current;
    DeselectAll();
    used.CoolDown(used.deadactiondata->cooldown_max);
}
