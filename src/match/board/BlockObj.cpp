/*
 * Keeps one hexagon in step with the shared room record and passes its changes to the view.
 * OnUpdate compares the room's type and height with the cached ones, restyles on a difference, and
 * then lets EnvironmentInBlock match its objects to the room's entries. Characters enter and leave
 * the list through check-in, Put and check-out; check-in and check-out also run block effects and
 * raise events, Put does not. OpenBlock sets the broken flag both locally and in the room.
 * OnActive stores the mark that Click later reads to decide which question the console asks.
 */
#include "match/board/BlockObj.h"

#include <algorithm>

#include "engine/Guarded.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/MapData.h"
#include "match/ArenaManager.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockDataEffect.h"
#include "match/board/BlockManager.h"
#include "match/board/BlockSetting.h"
#include "match/board/EnvironmentObj.h"
#include "match/event/EventKey.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "match/view/MatchDoors.h"
#include "match/view/MatchView.h"

namespace {
constexpr std::string_view readyToBreak = "readybrakeBlock";
}

// HexPosition is the ground position divided by the block size: with blocks of 2 by 1.732, place
// (4, 3.464) becomes (2, 2). makeBlock gets the block before the members declared after look, such
// as m_Characters, are constructed, so it must not read them.
BlockObj::BlockObj(BlockManager& b, std::int32_t id, engine::Vec2 p)
    : board(b),
      ID(id),
      place(p),
      HexPosition{p.x / BlockManager::blockSize().x, p.y / BlockManager::blockSize().y},
      RoomBlockData(id),
      BlockStatusData(*this),
      EnvironmentInBlock(*this),
      look(MatchView::Get().makeBlock(*this)) {}
BlockObj::~BlockObj() = default;

// The id is the index into the current list. The sign is tested before the cast, which would turn
// -1 into a huge index.
BlockObj* BlockObj::GetBlock(std::int32_t id) {
    const Blocks& all = BlockAreaSystem::All();
    return id >= 0 && id < std::int32_t(all.size()) ? all[std::size_t(id)] : nullptr;
}

CharacterObj* BlockObj::FindCharacter(const PlayingData& player) const {
    const auto found = std::ranges::find_if(m_Characters, [&](const CharacterObj* c) { return &c->player() == &player; });
    return found == m_Characters.end() ? nullptr : *found;
}

// A refresh makes objects whose hooks may change the block and ask for another refresh: that one runs afterwards, not inside.
void BlockObj::OnUpdate() {
    // Set before the test below, so that a nested call leaves its request for the loop already
    // running.
    isUpdateAgain = true;
    if (isUpdating) return;
    isUpdating = true;
    // The exchange clears the request before the pass, so one raised during the pass starts
    // another. Hooks that keep asking are cut off after 8 passes, and the request left then is
    // dropped.
    for (int times = 0; std::exchange(isUpdateAgain, false) && times < 8; ++times) {
        engine::Guarded(nullptr, [this] {
            SetStyle();
            if (!board.isEditor) EnvironmentInBlock.InitEnvironments();
        });
    }
    isUpdating = false;
}

void BlockObj::SetStyle() {
    // In the editor the room's type is ignored; the empty id selects BlockDefault, as it does for
    // a block whose type was left open.
    const std::string id = board.isEditor ? std::string() : RoomBlockData.BlockDataID.Text();
    ::BlockData* type = ::BlockData::GetBlockData(id.empty() ? BlockSetting::setting().BlockDefault : id);
    if (!type) return engine::LogError("block " + std::to_string(ID) + ": no type " + id);
    // Comparing with the cached type and height keeps repeated refreshes from restyling an
    // unchanged block.
    if (type != m_BlockData || RoomBlockData.Hight.Int() != m_hight) SetGraphicStyle(*type);
}

void BlockObj::SetGraphicStyle(::BlockData& type) {
    // The cache is filled even for a broken block, so type questions get the room's answer while
    // the look stays untouched.
    m_BlockData = &type;
    m_hight = RoomBlockData.Hight.Int();
    if (BlockStatusData.isRedZone) return;
    look->SetStyle(type, m_hight);
    // The type is cached by now, so OpenBlock sees Empty and stops after setting the flags: no
    // animation, no effects, no event.
    if (type.BlockType == BlockType::Empty && !board.isEditor) return OpenBlock(0, false);
    OnUpdateCharactersStatus();
}

void BlockObj::OnUpdateCharactersStatus() {
    // Runs over a copy, so a change to m_Characters during OnHide cannot invalidate the loop.
    for (CharacterObj* c : std::vector(m_Characters)) c->OnHide();
}

void BlockObj::SetStyleFinish() {
    isSetupFinish = true;
    look->RiseUp(engine::RandomReal(0, 0.5f));
}

// The room wins over what this client did alone. The broken flag is corrected before OnUpdate,
// because SetGraphicStyle leaves the look of a broken block alone.
void BlockObj::OnReturn() {
    isSetupFinish = true;
    if (RoomBlockData.Formulas.Formula()[readyToBreak].isHave) OnReadyBrakeBlock();
    else BlockStatusData.isReadyToRedZone = false;
    if (const bool isBroken = RoomBlockData.isRedZone.Flag(); std::exchange(BlockStatusData.isRedZone, isBroken) != isBroken) {
        if (isBroken) {
            look->Snorkel(false);
            look->Break(0, false);
        } else {  // it broke on this client only
            // Forgetting the type makes SetStyle find a difference in the OnUpdate below, even if
            // type and height are the same as before.
            m_BlockData = nullptr;
            look->RiseUp(0);
        }
    }
    OnUpdate();
    OnUpdateCharactersStatus();
}

void BlockObj::OnReadyBrakeBlock() {
    if (BlockStatusData.isRedZone || BlockStatusData.isReadyToRedZone) return;
    BlockStatusData.isReadyToRedZone = true;
    // On return the mark is already in the room and only the local flag and the look are missing,
    // so it isn't written again.
    if (!RoomBlockData.Formulas.Formula()[readyToBreak].isHave)
        RoomBlockData.Formulas.Change([](Service::Formula& marks) { marks.AddFormula(readyToBreak, true); });
    look->ReadyToBreak();
}

void BlockObj::OpenBlock(float waiting, bool isWaitTake) {
    if (BlockStatusData.isRedZone) return;
    OnActive(blockstatus::none);
    // Set before the hooks below run: a nested OpenBlock returns at its first test, and isHide and
    // the effect questions already treat the block as broken.
    BlockStatusData.isRedZone = true;
    RoomBlockData.isRedZone.Set(true);
    if (BlockStatusData.isType(BlockType::Empty)) return;
    look->Break(waiting, isWaitTake);
    // The characters are shown and lose the block's effects but stay in m_Characters;
    // CheckOut_Character or Put removes them later.
    for (CharacterObj* c : std::vector(m_Characters)) {
        c->OnHide(false);
        BlockDataEffect::CheckOutEffect(*this, c->player());
        if (c->player().isSelf() && c->player().isMyTurn())
            if (TurnBaseManager* turn = TurnBaseManager::Get()) turn->BackToFlow();
    }
    OptionAfterOpenBlock.CallAll();
    look->Pin(false);
    look->Warn(0);
    // Raised last, when the options have run and the pin and warning are gone, so listeners meet
    // the finished state.
    EventOnOpenBlock.CallAll(Service::Formula(EventKey::blockID, ID));
}

Service::Formula BlockObj::About(const PlayingData& player) const {
    Service::Formula about(EventKey::blockID, ID);
    about.AddFormula(EventKey::playerSeat, player.userSeat());
    return about;
}

void BlockObj::CheckIn_Character(CharacterObj& character, bool isGrass) {
    PlayingData& player = character.player();
    player.stateData->BlockPosition.Set(ID);  // also if it broke while the player was on the way: that is where everybody sees them
    // A character that Put has already listed isn't added twice.
    if (!FindCharacter(player)) m_Characters.push_back(&character);
    character.OnHide(BlockStatusData.isHide());
    // On a broken block the position and the list are still kept, but effects and the event are
    // skipped.
    if (BlockStatusData.isRedZone) return;
    if (isGrass && player.isSelf() && BlockStatusData.isGrass()) look->GrassHiding(true);
    BlockDataEffect::CheckInEffect(*this, player);
    EventOnCheckIn.CallAll(About(player));
}

void BlockObj::Put(CharacterObj& character, bool isHere) {
    // Erasing first means a repeated call cannot list the character twice; it moves to the end
    // instead.
    std::erase(m_Characters, &character);
    if (isHere) m_Characters.push_back(&character);
    if (character.player().isSelf() && BlockStatusData.isGrass()) look->GrassHiding(isHere);
    // Computed from the updated list: the snorkel stays on while anybody is left on an unbroken
    // pond block.
    if (BlockStatusData.isHaveBlockEffect(BlockEffect::pond)) look->Snorkel(!m_Characters.empty() && !BlockStatusData.isRedZone);
    if (EnvironmentObj* refuge = EnvironmentInBlock.GetParentEnvironmentObj(CallEffect::refuge))
        refuge->look->StepIn(character.player(), isHere);
}

// With isReally false the effects end and the event is raised, but the character stays in the
// list.
void BlockObj::CheckOut_Character(CharacterObj& character, bool isReally) {
    PlayingData& player = character.player();
    if (player.isSelf() && BlockStatusData.isGrass()) look->GrassHiding(false);
    if (isReally) std::erase(m_Characters, &character);
    BlockDataEffect::CheckOutEffect(*this, player);
    EventOnCheckOut.CallAll(About(player));
}

// Returns whether the block can be chosen for this status. A locked block refuses everything, even
// clearing; a broken one still accepts none, so its mark can be removed. A non-empty ignore list
// also refuses a block without a type.
bool BlockObj::OnActive(blockstatus status, const std::vector<BlockType>& ignoreBlocks, bool isSetStyle) {
    if (isLockBlock || (BlockStatusData.isRedZone && status != blockstatus::none)) return false;
    if (!ignoreBlocks.empty() && (!m_BlockData || std::ranges::count(ignoreBlocks, m_BlockData->BlockType) > 0)) return false;
    const PlayingData* acting = PlayingData::OfSeat(PlayingRoom::PlayerTurn.Int());
    // While another player acts, new marks are not applied here and the stored answer is returned
    // unchanged. Clearing and both kinds of ping still pass.
    if (isSetStyle && status != blockstatus::none && acting && !acting->isSelf() && status != blockstatus::deadping &&
        status != blockstatus::ping)
        return BlockStatusData.isCanSelect;
    const bool isSelectable = status == blockstatus::walk || status == blockstatus::selecttakeaction || status == blockstatus::deadping;
    // Without isSetStyle this is a mere question that stores nothing, except for deadping, which
    // is stored and shown regardless.
    if (!isSetStyle && status != blockstatus::deadping) return isSelectable;
    BlockStatusData.isCanSelect = isSelectable;
    // The full status is kept even if it isn't selectable: ping leaves m_blockstatus at ping,
    // isCanSelect false and the look marked with none.
    m_blockstatus = status;
    look->Mark(isSelectable ? status : blockstatus::none);
    return isSelectable;
}

void BlockObj::OnAreaDamage(blockstatus status) {
    if (!isLockBlock) look->MarkArea(status);
}

void BlockObj::Click() {
    if (MatchView::Get().stage->IsCombat()) return;
    bool isReported = false;
    // The callback writes to a local variable, so it has to run before OnEnter returns. A double
    // click that reportBlock takes ends the handling; otherwise the normal click follows.
    doubleClick.OnEnter([&] {
        isReported = MatchDoors::Get().reportBlock(*this);
        if (!isReported) OnDoubleClick();
    });
    if (isReported) return;
    if (BlockStatusData.isCanSelect && m_blockstatus == blockstatus::selecttakeaction)
        MatchView::Get().console->AskTakeAction(*this, false);
    if (BlockStatusData.isCanSelect && m_blockstatus == blockstatus::walk) MatchView::Get().console->AskWalk(*this);
    EventOnClick.CallAll(Service::Formula(EventKey::blockID, ID));
}

void BlockObj::OnDoubleClick() {
    // The list is emptied before the callbacks run, so each runs once and may register a new one
    // for the next double click.
    for (const auto& pick : std::exchange(RuleData::Debuging::Debugblockselects, {})) pick(*this);
    if (!board.isEditor && ArenaManager::isReady && isSetupFinish && m_blockstatus == blockstatus::none)
        MatchView::Get().console->AskPing(*this);
}

// Regrowing turns Lawn into Grass, cutting turns Grass into Lawn, and burning turns either into
// Sand. Other combinations leave the type alone, though cutting and burning still end the hiding
// effect.
void BlockObj::onCutGrass(CutType type) {
    const auto is = [this](BlockType t) { return BlockStatusData.isType(t); };
    const std::shared_ptr<const Map::MapData> map = board.mapData();
    ::BlockData* becomes = nullptr;
    if (type == CutType::RegenToGrass && is(BlockType::Lawn)) becomes = map->GrassBlockData();
    if (type == CutType::Cut && is(BlockType::Grass)) becomes = map->LawnBlockData();
    if (type == CutType::Burn && (is(BlockType::Grass) || is(BlockType::Lawn))) becomes = ::BlockData::GetBlockData(BlockType::Sand);
    if (type != CutType::RegenToGrass) look->GrassHiding(false);
    if (!becomes) return;
    look->CutGrass();
    // The new type goes through the room record, from which OnUpdate reads it back; setting
    // m_BlockData here would make SetStyle miss the change.
    RoomBlockData.BlockDataID.Set(becomes->ID);
    OnUpdate();
    OnUpdateCharactersStatus();
}

bool BlockObj::OnHint(bool isHint) { return !BlockStatusData.isRedZone && BlockStatusData.isGrass() && look->Hint(isHint); }

void BlockObj::OnHitBlock(PlayingData& attacker, const ActionData* action) {
    Service::Formula hit = About(attacker);
    // A hit without an action carries an empty actionID, so listeners find the key either way.
    hit.AddFormula(EventKey::actionID, action ? action->ID : std::string());
    EventOnHitBlock.CallAll(hit);
}
