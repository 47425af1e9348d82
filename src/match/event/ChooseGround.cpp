/*
 * Builds the event that opens blocks, and plays it when it is received. NpcOpenBlock collects
 * block ids and hits in one formula and asks the rules of each block; NpcReadyToBrakelock sends a
 * warning through the same event under another tag. Callback reads both tags, opens the blocks one
 * after another through OpenBlock, and calls the turn manager if no block is left that can open.
 */
#include "match/event/ChooseGround.h"

#include "match/board/BlockAreaSystem.h"
#include "match/counted/RampageManager.h"
#include "match/effects/core/Contexts.h"
#include "match/event/EventKey.h"
#include "match/event/EventService.h"
#include "match/event/FormulaAdjustment.h"
#include "match/event/PlayerEventManager.h"
#include "match/event/RanderCallbackCenter.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"

namespace EventRenderManager::ChooseGround {

void NpcOpenBlock(const Blocks& blocks, PlayingData* sender, Service::Formula formula, bool isDamageOnBreak, const std::string& part) {
    if (blocks.empty()) return;
    for (BlockObj* block : blocks) {
        formula.AddFormula(EventKey::blockID, block->ID).SetTag(EventKey::Header::openBlock);
        if (isDamageOnBreak)
            for (PlayingData* hit : BlockAreaSystem::PlayersOn({block}))
                formula.AddFormula(EventService::CreateEvent::Hit(sender, *hit, "chooseground", 1));
        Core::CoreEnvironment::OpenBlock e(block);
        e.playing = sender;
        e.formula = formula;
        e.CallEvent(Core::Call::calculate);
    }
    // Runs once, after the rules of every block have been asked and before sending, so that it
    // gets the whole formula.
    FormulaAdjustment::AdjustFormulaProtection(formula);
    PlayerEventManager::OnPlayerChooseGround(sender, formula, part);
}

void NpcReadyToBrakelock(const Blocks& blocks) {
    Service::Formula formula;
    for (const BlockObj* block : blocks) formula.AddFormula(EventKey::blockID, block->ID).SetTag(EventKey::Header::readybrakeBlock);
    PlayerEventManager::OnPlayerChooseGround(nullptr, formula);
}

void Callback(PlayingData* sender, const Service::Formula& formula) {
    const FormulaAdjustment::Playback queued(sender);
    const float step = formula[EventKey::waiting].isHave ? float(formula[EventKey::waiting].Value) : 0.25f;
    const auto opening = formula.GetFormulas(EventKey::blockID, EventKey::Header::openBlock);
    BlockObj* last = opening.empty() ? nullptr : BlockObj::GetBlock(opening.back()->ValueInt());
    // Read before the loop below opens anything, so it tells what lay on the last block when the
    // event arrived.
    const bool isNatural = last && !last->EnvironmentInBlock.GetParentEnvironmentObjs(SummonType::natural).empty();
    float delay = 0;
    for (const auto& entry : opening) {
        if (BlockObj* block = BlockObj::GetBlock(entry->ValueInt())) OpenBlock(*block, sender, formula, delay, true);
        // An id without a block still takes its step, so the others keep their timing: with 0.25,
        // three entries open at 0, 0.25 and 0.5.
        delay += step;
    }
    if (isNatural && sender && sender->isSelf()) RampageManager::SaveRampage(RampageType::DestoryEnvironment, *sender, last, nullptr);
    for (const auto& entry : formula.GetFormulas(EventKey::blockID, EventKey::Header::readybrakeBlock))
        if (BlockObj* block = BlockObj::GetBlock(entry->ValueInt())) block->OnReadyBrakeBlock();
    RanderCallbackCenter::CallBack(TurnState::None, nullptr, formula, -1);
    if (TurnBaseManager* turn = TurnBaseManager::Get(); turn && BlockAreaSystem::GetBlockCanOpen().empty())
        turn->OnFixGameOver_byBlockOut();
}

void OpenBlock(BlockObj& block, PlayingData* sender, const Service::Formula& formula, float delay, bool isWaitTake) {
    const BlockStatusData& status = block.BlockStatusData;
    // Decided once, before the caster rules run, so what they do to the block cannot change
    // whether it opens. A formula with system_call set is judged by isCanSystemOpen instead of
    // isCanOpen.
    const bool isOpening = formula[EventKey::system_call].Status ? status.isCanSystemOpen() : status.isCanOpen();
    Core::CoreEnvironment::OpenBlock e(&block);
    e.playing = sender;
    e.formula = formula;
    if (isOpening) e.CallEvent(Core::Call::caster);
    if (isOpening) block.OpenBlock(delay, isWaitTake);
    if (sender) RampageManager::SaveRampage(RampageType::DestoryEnvironment, *sender, &block, nullptr);
}

}  // namespace EventRenderManager::ChooseGround
