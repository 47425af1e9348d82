/*
 * Runs a player's choice of a block, for an action or a walk, from marking the candidates to
 * handing the result to the turn manager. Both clear the old marks, set Blockstatus, pass the area
 * through the "calculate" event into block_can_use or block_can_move, and on finishing let the
 * "caster" event change the selection. They share Blockstatus, so opening one choice ends the
 * other, and a finish that finds a different status hands nothing on, except for a warp. The rest
 * starts the board's building through BlockGenaration and controls marks, hints and sounds.
 */
#include "match/board/BlockManager.h"

#include <algorithm>

#include "engine/Random.h"
#include "engine/Time.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/PlayModeData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockGenaration.h"
#include "match/board/BlockSetting.h"
#include "match/buffs/PlayerBuff.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/relay/RoomConnect.h"
#include "match/turn/TurnBaseManager.h"
#include "match/view/MatchView.h"

namespace {

BattleConsole& Console() { return *MatchView::Get().console; }

// Drops notices about players other than the local one, so callers needn't check whom they are
// handling.
void Notice(const PlayingData& player, NotifType type, float seconds, ActionData* action = nullptr, BlockObj* block = nullptr) {
    if (player.isSelf()) Console().OpenNotice({.type = type, .seconds = seconds, .action = action, .block = block});
}

}  // namespace

engine::Vec2 BlockManager::blockSize() {
    // Read from the settings once, at the first call; later changes to them have no effect here.
    static const engine::Vec2 size{BlockSetting::setting().blocksizeX, BlockSetting::setting().blocksizeY};
    return size;
}

void BlockManager::Init(Map map, Done onFinish) {
    m_mapData = std::move(map);
    BlockAreaSystem::Init(this);
    if (!m_generation) m_generation = GetNode()->Add<BlockGenaration>();
    // The builder empties this callback when it calls it, so a Reinit after a completed build
    // doesn't run onFinish a second time.
    m_generation->m_onFinish = std::move(onFinish);
    m_generation->MapInit(*this);
}
void BlockManager::Reinit() { m_generation->MapInit(*this); }
bool BlockManager::IsBuilt() const {
    return PlayingData::player && PlayingData::player->playingInfo().MapStatus() >= std::int32_t(MapBuildingStatus::env_finish);
}
// Reporting this status is also what ends the builder's last wait, WaitForSetup.
void BlockManager::OnCreatedMapDone() { m_generation->UpdateMapstatus(MapBuildingStatus::finish); }
void BlockManager::OnArenaFirstTurn() {
    RoomConnect::SetRealtime();
    MatchView::Get().stage->PlaySound("sfx_groundUp");
    for (BlockObj* b : blocks()) b->SetStyleFinish();
}

const Blocks& BlockManager::blocks() const {
    // Before Init there is no builder; the empty list lets loops such as UnaroundAll run without a
    // check. blocks2D() has no such fallback and needs Init first.
    static const Blocks none;
    return m_generation ? m_generation->blocks() : none;
}
const std::vector<Blocks>& BlockManager::blocks2D() const { return m_generation->blocks2D(); }

// ---- aiming

void BlockManager::StartTakeAction(PlayingData& player, ActionData& action) {
    Console().CloseQuestions(false);
    // Has to come before GetBlockAreaTakeAction, which marks the new blocks while it filters them;
    // clearing later would wipe those marks.
    UnaroundAll();
    Blockstatus = blockstatus::selecttakeaction;
    block_can_use = GetBlockAreaTakeAction(player, action).blocks;
    // Old notices go before AskForAim, which may open one of the same types again.
    for (const NotifType type : {NotifType::BlockAction, NotifType::BlockSelfAction, NotifType::NotHaveAreaAction})
        Console().CloseNotice(type);
    AskForAim(player, action);
}

void BlockManager::AskForAim(PlayingData& player, ActionData& action) {
    BlockObj* home = player.block();
    // An action with a wider area waits for the player to choose. A single one has nothing to
    // choose, so it asks at once about its one block, or gives a notice. From a red zone block
    // only an idle action may be taken, and it is aimed at that block.
    const bool isSingle = action.ActionLenght.areaType == AreaType::single;
    if (!isSingle) {
        if (block_can_use.empty()) Notice(player, NotifType::NotHaveAreaAction, 0, &action);
    } else if (home && home->BlockStatusData.isRedZone) {
        if (!action.isIdle()) return Notice(player, NotifType::BlockSelfAction, 0, &action);
        block_can_use.push_back(home);
        Console().AskTakeAction(*home, true);
    } else if (block_can_use.size() == 1) {
        Console().AskTakeAction(*block_can_use.front(), true);
    } else {
        Notice(player, NotifType::NotHaveAreaAction, 0, &action);
    }
}

Core::CoreBuff::ActionDir BlockManager::GetBlockAreaTakeAction(PlayingData& player, ActionData& action) {
    Core::CoreBuff::ActionDir e(&player);
    BlockObj* home = player.block();
    if (!home) return e;
    e.action = &action;
    e.areaData = action.ActionLenght;
    e.blocks = BlockAreaSystem::GetBlockTakeActionArea(action, *home, *home, ActionAreaType::ActionAreaTarget, player);
    // Remembered before the event, which may empty the list: only a movement action that had
    // blocks in reach gets the UnactionMovement notice. One without any returns an empty list and
    // no notice from here.
    const bool isAnyInReach = !e.blocks.empty();
    e.CallEvent(Core::Call::calculate);
    const bool isStuck =
        home->BlockStatusData.isHaveBlockAndEvirionmentEffect({BlockEffect::pond, BlockEffect::quicksand, BlockEffect::unactionmovement});
    if (action.isDefine(DefineType::movement) && isAnyInReach && (e.blocks.empty() || isStuck)) {
        e.blocks.clear();
        Notice(player, NotifType::UnactionMovement, 3, &action, home);
        return e;
    }
    // This filter also marks. OnActive runs only for blocks that the action can select, and a
    // block it refuses is dropped from the result.
    e.blocks = BlockAreaSystem::Filter(e.blocks, [&](BlockObj& b) {
        return b.BlockStatusData.isActionCanSelect(action) && b.OnActive(blockstatus::selecttakeaction, e.ignoreBlocks, player.isSelf());
    });
    return e;
}

void BlockManager::TakeActionCheckAround(PlayingData& player, ActionData& action, BlockObj& chosen) {
    Core::CoreBuff::ActionDir e(&player);
    e.ignoreBlocks.clear();
    e.action = &action;
    e.areaData = action.ActionLenght;
    e.blocks = block_can_use;
    e.blockSelection = &chosen;
    e.CallEvent(Core::Call::caster);
    // The event may have replaced the chosen block, or cleared it; a cleared one ends the choice
    // without handing an action to the turn manager.
    if (e.blockSelection != &chosen) OnStupid(player.character());
    Console().FinishState(TurnState::TakeAction, &action);
    // Closes the choice while testing it, so a second call, or one after CancleTakeAction, stops
    // here.
    if (std::exchange(Blockstatus, blockstatus::none) != blockstatus::selecttakeaction) return;
    UnaroundAll();
    if (e.blockSelection) TurnBaseManager::Get()->OnFinishOnTakeAction(action, e.blockSelection);
}

void BlockManager::CancleTakeAction() {
    UnaroundAll();
    Blockstatus = blockstatus::none;
}

// ---- walking

std::int32_t BlockManager::StartWalk(PlayingData& player, WalkType fixWalkType) {
    UnaroundAll();
    Blockstatus = blockstatus::walk;
    BlockObj* home = player.block();
    if (!home) return std::int32_t(WalkType::none);
    // The minimum of -1 keeps the player's own block among the candidates, so staying can be a
    // choice.
    const Blocks around =
        BlockAreaSystem::Filter_IgnoreRedZone(BlockAreaSystem::Around(*home, -1, PlayModeData::CurrentPlayModeData()->WalkArea()));
    // What the ground alone allows, before events and buffs. Comparing it with block_can_move
    // shows below which of the two holds the player.
    const Blocks reachable = BlockAreaSystem::Filter_CanMove(around), onlyHome{home};
    const WalkType walk = OpenWalk(player, *home, around, fixWalkType);

    const bool isForced = walk == WalkType::autorandommove || walk == WalkType::skip || walk == WalkType::automove;
    // A forced walk with no block left isn't carried out here but falls through to the warp.
    if (isForced && !block_can_move.empty()) {
        ForcedWalk(player, walk, home);
        return std::int32_t(walk);
    }
    // A player with no way out is flown away; one who is held by a buff may stay.
    const bool isCutOff = block_can_move == reachable && (reachable.empty() || reachable == onlyHome);
    // With {home, A} reachable and a buff leaving {home}, the lists differ and the player may
    // stay. If both are {home}, the player is cut off and warped. An empty block_can_move always
    // warps, but shows the notice only if cut off.
    if (isCutOff || block_can_move.empty()) {
        if (isCutOff) Notice(player, NotifType::AutoWing, 3);
        WalkWarp(player);
        return std::int32_t(WalkType::warp);
    }
    if (block_can_move == onlyHome && player.isSelf()) {
        Notice(player, NotifType::OneWay, 0);
        Console().AskWalk(*home);
    }
    return std::int32_t(WalkType::normal);
}

// Finds the blocks where the player may walk, and how: by choice, unless something forces the player.
WalkType BlockManager::OpenWalk(PlayingData& player, BlockObj& home, const Blocks& around, WalkType fixWalkType) {
    Core::CoreBuff::WalkDir e(&player);
    e.blocks = around;
    e.CallEvent(Core::Call::calculate);
    // Set after the event, so nothing the event adds can free a player who can't move.
    if (player.buffs()->IsAffect(Affect::unmove)) e.blocks = {&home};
    block_can_move = BlockAreaSystem::Filter_CanMove(e.blocks);
    if (player.isSelf())
        for (BlockObj* b : block_can_move) b->OnActive(blockstatus::walk);
    // A type given by the caller wins over skipWalk, which wins over the type set by the event.
    // The blocks are already found and marked by then, whichever applies.
    if (fixWalkType != WalkType::none) return fixWalkType;
    return player.buffs()->IsAffect(Affect::skipWalk) ? WalkType::skip : WalkType(e.walk);
}

// The player has no choice.
void BlockManager::ForcedWalk(PlayingData& player, WalkType walk, BlockObj* home) {
    // Skip and automove keep the player at home unless home is red zone; then, as with
    // autorandommove, a block is picked at random from block_can_move.
    const bool isStaying = walk != WalkType::autorandommove && !home->BlockStatusData.isRedZone;
    if (walk != WalkType::skip) Notice(player, NotifType::AutoWalk, 3);
    // Only skip keeps its type; the other forced walks finish as normal ones, though StartWalk
    // returns the forced type.
    FinishWalk(isStaying ? home : engine::AnyOf(block_can_move), player, walk == WalkType::skip ? WalkType::skip : WalkType::normal);
}

void BlockManager::FinishWalk(BlockObj* chosen, PlayingData& player, WalkType walk) {
    Core::CoreBuff::WalkDir e(&player);
    e.walk = std::int32_t(walk);
    e.blocks = block_can_move;
    e.blockSelection = chosen;
    e.CallEvent(Core::Call::caster);
    if (e.blockSelection != chosen && player.isTeam()) OnStupid(player.character());
    const bool isChoosing = std::exchange(Blockstatus, blockstatus::none) == blockstatus::walk;
    UnaroundAll();
    if (player.isSelf()) Console().FinishState(TurnState::Walk);
    // A warp passes without an open choice, because WalkWarp can be called without StartWalk.
    // Other walks pass once: a second call finds the status already reset. Block and type are
    // taken from the event, which may have changed both.
    if (walk == WalkType::warp || isChoosing) TurnBaseManager::Get()->OnFinishWalk(e.blockSelection, WalkType(e.walk), player);
}

// The player has nowhere to go and is flown to a free block further in.
void BlockManager::WalkWarp(PlayingData& player) {
    BlockObj* home = player.block();
    BlockObj* target = home ? engine::AnyOf(BlockAreaSystem::GetBlockAvalibleForWarp(*home)) : nullptr;
    // FinishWalk hands this list to its event, so it must hold the warp's target instead of the
    // earlier walk blocks.
    block_can_move = target ? Blocks{target} : Blocks();
    if (target) {
        player.character()->OnHide(false);
        if (player.isSelf()) {
            Console().ShowGuide(*target, 3);
            MatchView::Get().stage->DrawEffect("Eff_light", *home, 3);
            constexpr float seconds = 2.5f;
            Console().IgnoreTaps(seconds);
            for (BlockObj* b : BlockAreaSystem::Around(*home, 0, 1)) b->look->NotMove(seconds);
        }
    }
    // Only the client that drives the player finishes the walk. Without a free block it still does
    // so, with null as the choice.
    if (player.isDominate()) FinishWalk(target, player, WalkType::warp);
}

// ---- the whole board

void BlockManager::ClearEndTurn() {
    Blockstatus = blockstatus::none;
    Console().CloseQuestions(true);
    UnaroundAll();
}
// Clears only the marks on the blocks. Blockstatus and both candidate lists stay, so callers reset
// the status themselves.
void BlockManager::UnaroundAll() {
    for (BlockObj* b : blocks()) {
        if (b->Status() != blockstatus::none) b->OnActive(blockstatus::none);
        b->OnAreaDamage(blockstatus::none);
    }
}
void BlockManager::ClearHintAll(const PlayingData& ended) {
    // Hints left by OnHit stay through the other players' turns and go when the local player's
    // ends.
    if (!ended.isSelf()) return;
    for (BlockObj* b : blocks()) b->OnHint(false);
}
void BlockManager::OnHit(BlockObj* block, HitType type, bool isDamage, bool isSelf) {
    if (!block) return;
    block->OnHint(true);
    block->look->Hit(std::int32_t(type), isDamage);
    Stage& stage = *MatchView::Get().stage;
    stage.PlaySound(!isDamage ? "sfx_hitShocks" : isSelf ? "sfx_meleeHit" : "sfx_hits");
    // Applause comes at most once per second of game time: after a cheer at 10.0, a hit at 10.4 is
    // silent and one at 11.0 cheers again.
    if (!isDamage || isSelf || engine::GameTime() < nextCheer) return;
    stage.PlaySound("sfx_rea_CrowdApplauseOnHits");
    nextCheer = engine::GameTime() + 1;
}
void BlockManager::OnStupid(CharacterObj* character) {
    if (!character) return;
    MatchView::Get().stage->DrawEffectOn("Stupid", character->player(), 2);
    MatchView::Get().stage->PlaySound("sfx_hitShocks");
}
void BlockManager::OnWalkWarning(float seconds) {
    if (BlockAreaSystem::IsMinimunBreakBlock()) return;  // it breaks no further
    for (BlockObj* b : BlockAreaSystem::GetBlockBorderisAvailableOnly())
        if (!b->look->IsWarning()) b->look->Warn(seconds);
}
