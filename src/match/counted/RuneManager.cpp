/*
 * Rolls runes, puts them on blocks at the edge and gives the local player their content. A rune is
 * rolled at the start of a turn, waits in queue, and reaches the board when a turn ends. From then
 * on events of its block lead through Reach to KeepRune or Remove. A block holds at most one rune,
 * which is why a block is enough to find it.
 */
#include "match/counted/RuneManager.h"

#include <algorithm>

#include "engine/Random.h"
#include "foundation/time/Timmer.h"
#include "gamedata/match/PlayModeData.h"
#include "match/ArenaManager.h"
#include "match/MatchReset.h"
#include "match/board/BlockAreaSystem.h"
#include "match/counted/RampageManager.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/ArenaReward.h"
#include "match/event/EventKey.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "match/view/MatchView.h"

namespace RuneManager {
namespace {

constexpr std::int32_t energyOfRune = 30;
constexpr std::size_t nearest = 3;  // it appears on one of this many blocks, the nearest at the edge
constexpr float reaching = 0.65f, opening = 1.25f;  // seconds

std::vector<RuneData> queue, runes;  // rolled; on the board
const bool isReset = MatchReset::Add([] {
    queue.clear();
    runes.clear();
});

BlockObj* Here() { return PlayingData::player ? PlayingData::player->block() : nullptr; }

auto Find(const BlockObj& block) { return std::ranges::find(runes, &block, &RuneData::block); }

// Does nothing for a block without a rune, so callers need not ask first. The block pointer is
// copied before erase makes found invalid.
void Remove(const BlockObj& block, bool isKept) {
    const auto found = Find(block);
    if (found == runes.end()) return;
    BlockObj* at = found->block;
    runes.erase(found);
    at->OptionAfterOpenBlock.Des("runeopenblock");
    at->look->TakeRune(isKept);
}
void RemoveAll() {
    while (!runes.empty()) Remove(*runes.back().block, false);
}

// ---- rolling

RuneData Roll(const BlockObj& here) {
    Blocks edge = BlockAreaSystem::Filter_CanMove(BlockAreaSystem::GetBlockBorderisAvailableOnly());
    // The player's own block is left out, so a rune has to be walked to or hit.
    std::erase(edge, &here);
    std::ranges::stable_sort(edge, {}, [&](const BlockObj* b) { return BlockAreaSystem::Distance(here, *b); });
    // Fewer than three blocks may be left, or none; then the rune goes back without a block and
    // OnNewTurnRune drops it.
    edge.resize(std::min(edge.size(), nearest));
    RuneData rune{.block = engine::AnyOf(edge)};
    if (!rune.block) return rune;
    // Of the four numbers 0 to 3, two mean Rampage, one Energy and one Item, so half of the runes
    // are Rampage.
    const std::int32_t kind = engine::RandomWhole(0, 4);
    rune.runeType = kind < 2 ? RuneType::Rampage : kind == 2 ? RuneType::Energy : RuneType::Item;
    if (rune.runeType == RuneType::Energy) rune.Amount = energyOfRune;
    // An item rune without an action would be empty. Clearing its block cancels the roll.
    if (rune.runeType == RuneType::Item && !(rune.actionData = ActionDataManager::RandomAction(false))) rune.block = nullptr;
    return rune;
}

// The bag of a pocket item appears as near as possible.
BlockObj* PlaceOfBag(BlockObj& here) {
    const Blocks edge = BlockAreaSystem::GetBlockBorderisAvailableOnly();
    // The search widens ring by ring and stops at the first that offers a free edge block. If
    // three rings have none, the bag lands on the player's own block.
    for (std::int32_t ring = 1; ring <= 3; ++ring) {
        const Blocks free = BlockAreaSystem::Filter_DiCut(BlockAreaSystem::Around(here, 0, ring), edge);
        if (BlockObj* at = engine::AnyOf(BlockAreaSystem::Filter_NotEnvironment(BlockAreaSystem::Filter_CanMove(free)))) return at;
    }
    return &here;
}

void OnNewTurnRune() {
    const PlayingData& me = *PlayingData::player;
    const PlayModeData& mode = *PlayModeData::CurrentPlayModeData();
    if (me.localdata.isDead) return RemoveAll();
    // With RunePercents at 30, the numbers 0 to 29 let a rune through. Only runes on the board
    // count towards the maximum, not those still in queue.
    if (!Here() || std::int32_t(runes.size()) >= mode.MaxRuneCount || engine::RandomWhole(0, 100) >= mode.RunePercents) return;
    const RuneData rune = Roll(*Here());
    if (rune.block && Find(*rune.block) == runes.end()) queue.push_back(rune);
}

void OnEndTurnRune(const Service::Formula& event) {
    // The event comes for other seats too; the pocket is emptied only when the local player's own
    // turn ends.
    if (Here() && event[EventKey::playerEnd].ValueInt() == PlayingData::player->userSeat())
        if (ItemBag::ItemBagData* pocket = MatchView::Get().console->TakePocketItem())
            queue.push_back({.runeType = RuneType::Bag, .block = PlaceOfBag(*Here()), .Pocket = pocket});
    // The queue is emptied before the first rune is placed, so the loop runs over a list that
    // nobody else can change.
    for (const RuneData& rune : std::exchange(queue, {})) OnCreatedRune(rune);
}

// ---- collecting

void KeepRune(BlockObj& block) {
    const auto found = Find(block);
    if (found == runes.end()) return;
    // A copy, because Remove erases the entry and the switch still needs its content.
    const RuneData rune = *found;
    MatchView::Get().stage->PlaySound("sfx_powerup");
    MatchView::Get().stage->DrawEffect("Eff_SmokeCon", block, 3);
    Remove(block, true);
    switch (rune.runeType) {
        case RuneType::None: break;
        case RuneType::Rampage: RampageManager::SaveRampage(RampageType::Rune, *PlayingData::player, &block, nullptr); break;
        case RuneType::Item:
            ArenaReward::Keep({{.itemType = ItemDrop::ItemData::ItemType::action, .action = rune.actionData}}, &block);
            break;
        case RuneType::Energy:
            ArenaReward::Keep({{.itemType = ItemDrop::ItemData::ItemType::energy, .Amount = rune.Amount}}, &block);
            break;
        case RuneType::Bag:
            // The bag's content follows after 1.25 seconds. Only the pointer is held meanwhile, so
            // the pocket item has to live that long.
            Service::Timmer::Wait(opening, ArenaManager::Instant->GetNode(),
                                  [pocket = rune.Pocket] { ArenaReward::Keep(ArenaReward::PocketItem(*pocket), nullptr); });
            break;
    }
}

// The last parameter names the flag to test, OnCheckIn or OnHit. If the rune does not allow that
// way, it is lost without gain. Events of other seats leave it alone.
void Reach(BlockObj& block, const Service::Formula& event, bool BlockLook::RuneWays::*way) {
    const auto found = Find(block);
    if (found == runes.end() || event[EventKey::playerSeat].ValueInt() != PlayingData::player->userSeat()) return;
    if (!(found->keep.*way)) return Remove(block, false);
    // KeepRune searches the block again after the wait, so a rune that has gone in the meantime,
    // or was reached twice, is not given twice.
    Service::Timmer::Wait(reaching, ArenaManager::Instant->GetNode(), [at = engine::Ref<BlockObj>(&block)] {
        if (at) KeepRune(*at);
    });
}

}  // namespace

void Init() {
    queue.clear();
    // Clearing the list would not be enough, since Remove also takes away the look and the
    // callback on each block.
    RemoveAll();
    TurnBaseManager::customEvent.StartTurn.Add("runestart", [] { OnNewTurnRune(); });
    TurnBaseManager::customEvent.EndTurn.Add("runeend", [](const Service::Formula& event) { OnEndTurnRune(event); });
    for (BlockObj* block : BlockAreaSystem::All()) {
        block->EventOnCheckIn.Add("rampage_checkinblock",
                                  [block](const Service::Formula& event) { Reach(*block, event, &BlockLook::RuneWays::OnCheckIn); });
        block->EventOnHitBlock.Add("rampage_hitblock", [block](const Service::Formula& event) {
            // Hits by actions that are unknown or not damaging attacks leave the rune untouched.
            const ActionData* action = ActionData::GetActionData(event[EventKey::actionID].Text);
            if (action && action->IsActionDamageAtkType()) Reach(*block, event, &BlockLook::RuneWays::OnHit);
        });
    }
}

const std::vector<RuneData>& Runes() { return runes; }

void OnCreatedRune(RuneData rune) {
    // A rune already on the block gives way to the new one. The block must not be null here.
    Remove(*rune.block, false);
    rune.keep = rune.block->look->PutRune(std::int32_t(rune.runeType), rune.actionData);
    // When the block opens, its rune disappears uncollected. Remove takes this callback off again
    // under the same name.
    rune.block->OptionAfterOpenBlock.Add("runeopenblock", [block = rune.block] { Remove(*block, false); });
    runes.push_back(rune);
}

}  // namespace RuneManager
