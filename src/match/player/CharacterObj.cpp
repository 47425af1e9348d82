/*
 * Runs each character's walks, actions, hits and death on this client and decides whether it can
 * be seen. A walk changes the block for the rules first and then lets the figure run; MoveToFinish
 * calls the arrival event when the run ends or EndMove cuts it short. An action waits in onTake
 * until the figure reaches its moment. OnHide is where these paths meet: it weighs block, buffs
 * and notes, and passes the result to the look. CharacterManager creates and clears the characters
 * and, in OnReturn, brings them in line with the room.
 */
#include "match/player/CharacterObj.h"

#include <algorithm>

#include "match/board/BlockManager.h"
#include "match/board/BlockObj.h"
#include "match/board/BlockAreaSystem.h"
#include "match/bots/BotSystem.h"
#include "match/buffs/PlayerBuff.h"
#include "match/effects/core/Contexts.h"
#include "engine/Once.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/match/ActionData.h"
#include "match/MatchReset.h"
#include "match/event/EventKey.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/event/FormulaAdjustment.h"
#include "match/event/TakeAction.h"
#include "match/player/PlayingData.h"
#include "match/room/PlayingRoom.h"
#include "match/view/MatchView.h"

namespace {

std::vector<std::unique_ptr<CharacterObj>> characters;

const bool isReset = MatchReset::Add([] { characters.clear(); });

}  // namespace

CharacterObj::CharacterObj(PlayingData& p) : look(MatchView::Get().makeCharacter(p)), m_player(p) { p.localdata.m_character = this; }
CharacterObj::~CharacterObj() = default;

void CharacterObj::OnReady(BlockObj& block) {
    m_block = &block;
    look->Stand(block);
    m_isReady = true;
    block.CheckIn_Character(*this, true);
    OnDesGraphicParent({});
}

void CharacterObj::OnActive(bool active) {
    if (!active && m_isActive) OnHide();
    // When the turn ends, visibility is worked out again from the block; an action may have shown
    // the character with OnHide(false) until then.
    m_isActive = active;
    look->SetTurn(active);
}

// The player died on this client only, while it was disconnected.
void CharacterObj::Revive() {
    // m_isReady stays false here, so the OnReturn that follows puts the new figure on its block.
    // m_isInside is reset because the new look has not been told of any pond or refuge.
    if (m_isReady || !m_block || m_player.stateData->isDead.Flag()) return;
    look = MatchView::Get().makeCharacter(m_player);
    m_isInside = false;
}

void CharacterObj::OnReturn() {
    // Ending the walk first lets its arrival run against the old target, before the block of the
    // room replaces it.
    EndMove();
    BlockObj* there = m_player.stateData->Block();
    if (m_player.stateData->isDead.Flag()) return OnDead();
    if (!there || !m_block) return;
    if (there != m_block || !m_isReady) {
        m_block->Put(*this, false);
        m_block = there;
        there->Put(*this, true);
        m_isReady = true;
        look->Stand(*there);
    }
    OnPushToObject((there->BlockStatusData.isHaveBlockEffect(BlockEffect::pond) && !there->BlockStatusData.isRedZone) ||
                   there->BlockStatusData.isHaveEvirionmentCallEffect(CallEffect::refuge));
    OnHide();
}

void CharacterObj::OnPushToObject(bool isInside) {
    if (std::exchange(m_isInside, isInside) != isInside) look->PushToObject(isInside);
}

// ---- walking

CharacterLook::Move CharacterObj::HowToMove(BlockObj& target, WalkType walk, const Service::Formula& formula) const {
    CharacterLook::Move move{.target = &target, .anim = std::int32_t(formula[EventKey::animState].Enum(AnimState::jump))};
    const auto with = [&](float speed, float height) {
        move.speed = speed;
        move.height = height;
    };
    // warp, forcemove and skip keep the speed and height that Move starts with; normal, turbo,
    // autorandommove and automove get the default pair.
    switch (walk) {
        case WalkType::strike: with(1.8f, 1.5f); break;
        case WalkType::rocketturbo: with(1.5f, 5); break;
        case WalkType::sping:
        case WalkType::attckbounce:
            with(1, 5);
            move.isJump = true;
            break;
        case WalkType::warp: move.isWarp = true; break;
        case WalkType::forcemove: break;
        case WalkType::skip: move.anim = std::int32_t(AnimState::none); break;
        default: with(3, 1);
    }
    return move;
}

void CharacterObj::EndMove() {
    if (!onmoveDone) return;
    look->StopRun();
    std::exchange(onmoveDone, {})();
}

void CharacterObj::Leave(BlockObj& from, WalkType walk, const Service::Formula& formula) {
    from.CheckOut_Character(*this, true);
    Core::CoreEnvironment::CheckOut e(&from);
    e.playing = &m_player;
    e.walktype = std::int32_t(walk);
    e.formula = formula;
    e.CallEvent(Core::Call::caster);
}

void CharacterObj::MoveTo(BlockObj& target, WalkType walk, bool isCheckIn, const Service::Formula& formula, callback done) {
    // The running walk must end before m_block changes, because MoveToFinish calls the arrival
    // event on m_block. When a walk to block 5 is followed by one to 7, CheckIn goes to 5 before
    // the character leaves it; any later, it would go to 7.
    EndMove();
    if (!m_isReady) {
        if (done) done();
        return;
    }
    // Without isCheckIn only the figure runs: the character stays on m_block for the rules and
    // none of the walking events is called. Otherwise the order is leave, take the new block,
    // check in, Walking, all before the run begins.
    if (isCheckIn) {
        BlockObj* from = m_block;
        if (from) Leave(*from, walk, formula);
        m_block = &target;
        target.CheckIn_Character(*this, false);
        Core::CoreBuff::Walking e(&m_player);
        e.begin = from;
        e.target = &target;
        e.walk = std::int32_t(walk);
        e.formula = formula;
        e.CallEvent(Core::Call::caster);
    }
    const bool isShowing = walk == WalkType::rocketturbo || walk == WalkType::sping || walk == WalkType::attckbounce;
    if (isShowing || formula[EventKey::unhide].isHave) OnHide(false);
    FocusDir(target);
    onmoveDone = engine::Once([this, walk, isCheckIn, formula, done = std::move(done)] { MoveToFinish(walk, isCheckIn, formula, done); });
    // The lambda holds its own copy of this walk's end. If it read onmoveDone when the run is
    // over, it could finish a later walk in its place.
    look->Run(HowToMove(target, walk, formula), engine::Bound(this, [this, end = onmoveDone, isShowing] {
                  if (isShowing && m_block) {
                      m_block->OnHint(true);
                      OnHide();
                  }
                  end();
              }));
}

void CharacterObj::MoveToFinish(WalkType walk, bool isCheckIn, const Service::Formula& formula, callback done) {
    // This comes before done, which may begin another walk and store its own end here.
    onmoveDone = {};
    if (m_block && m_player.isSelf() && m_block->BlockStatusData.isGrass()) m_block->look->GrassHiding(true);
    const auto finish = [done = std::move(done)] {
        if (done) done();
    };
    if (!isCheckIn || !m_block) return finish();
    const FormulaAdjustment::Playback queued(&m_player);
    Core::CoreEnvironment::CheckIn e(m_block);
    e.playing = &m_player;
    e.walktype = std::int32_t(walk);
    e.formula = formula;
    e.CallEvent(Core::Call::caster, finish);
}

// Only m_block changes; neither block checks the character in or out. There is room for one saved
// block, so each call needs its restore before the next.
void CharacterObj::PerChangeBlock(BlockObj& block) {
    m_tempOfPerChangeblock = m_block;
    m_block = &block;
}
void CharacterObj::RestorePerChangeBlock() {
    if (m_tempOfPerChangeblock) m_block = std::exchange(m_tempOfPerChangeblock, nullptr);
}

// ---- acting

// An action that starts while another waits for its moment lets that one go on first.
void CharacterObj::EndWaitingTake() {
    if (const auto take = std::exchange(onTake, {})) take();
}

void CharacterObj::OnTakeAction(ActionData& action, BlockObj& target, const Service::Formula& formula, callback take) {
    EndWaitingTake();
    m_isTakeActioning = true;
    FocusDir(target);
    if (action.isShow) OnHide(false);
    Service::Formula said(EventKey::seat, m_player.userSeat());
    said.AddFormula(EventKey::action, action.ID);
    MatchView::Get().console->Said("action", said);
    // Both the figure and a following action may call it, and Once lets the first call count.
    onTake = engine::Once(std::move(take));
    // Handlers of this event may change animState and weapon before the figure plays them. The
    // shared_ptr keeps the event alive until the callback, which calls take at once if the target
    // is gone.
    const auto anim = std::make_shared<Core::CoreAction::ActionAnim>(&action);
    anim->animState = std::int32_t(action.Anim);
    anim->weapon = action.Weapon;
    anim->formula = formula;
    anim->CallEvent(Core::Call::caster, engine::Bound(this, [this, anim, to = engine::Ref<BlockObj>(&target)] {
                        if (to) look->TakeAction(anim->animState, anim->weapon, *to, onTake);
                        else EndWaitingTake();
                    }));
}

void CharacterObj::OnTakeActionFinish() {
    onTake = {};
    m_isTakeActioning = false;
    look->TakeActionFinish();
}

void CharacterObj::OnHit(bool isDamage) {
    if (m_block) BotSystem::UpdateTag(&m_player, BotSystem::Seen::hit, m_block->ID, PlayingRoom::TurnRunningNumber.Int());
    look->Hit(isDamage);
    if (BlockManager* board = BlockAreaSystem::Board()) board->OnHit(m_block, BlockManager::HitType::hit, isDamage, m_player.isSelf());
}

void CharacterObj::OnDead() {
    if (!m_isReady) return;
    EndMove();
    // This has to come before m_isReady turns false, since OnHide does nothing for a character
    // that is not ready.
    OnHide(false);
    m_isReady = false;
    if (m_block) Leave(*m_block, WalkType::none, Service::Formula());
    const std::int32_t killer = m_player.stateData->SeatKill.Int();
    const PlayingData* styled = PlayingData::OfSeat(killer) ? PlayingData::OfSeat(killer) : &m_player;
    look->Dead(styled->playingInfo().playingCompact.Stored().FinishHimID, [] {});
    if (m_isTakeActioning && !m_player.isReady()) EventRenderManager::TakeAction::Finish();
}

// ---- being seen

void CharacterObj::OnHide() {
    if (m_block) OnHide(m_block->BlockStatusData.isHide());
}

// A dead character stays as it fell.
void CharacterObj::OnHide(bool hide) {
    if (!m_isReady) return;
    bool hidden = hide;
    const PlayerBuff* buffs = m_player.buffs();
    // Later lines outrank earlier ones: block, buff hide, buff unhide, noted hide, then noted
    // unhide or isUnHideAlways. A character in grass with an unhide buff and a noted "hide" is
    // therefore hidden.
    if (buffs && buffs->IsAffect(Affect::hide)) hidden = true;
    if (buffs && buffs->IsAffect(Affect::unhide)) hidden = false;
    const auto isNoted = [this](std::string_view name) { return !m_player.stateData->Buffs.Formula().GetAllisHaveArg(name).empty(); };
    if (isNoted("hide")) hidden = true;
    if (isNoted("unhide") || isUnHideAlways) hidden = false;
    if (!hidden && m_block) {
        m_block->OnHint(true);
        if (m_player.localdata.isHide)
            BotSystem::UpdateTag(&m_player, BotSystem::Seen::unhide, m_block->ID, PlayingRoom::TurnRunningNumber.Int());
    }
    if (PlayerDisplayObj* card = m_player.display()) card->OnHide(hidden);
    // hidden is the state for the rules, isShown what this client sees. A hidden character on the
    // player's team is shown as a ghost, an opponent without any other reason not at all.
    isShown = !hidden || GameSetting::setting().isUnHide || m_player.localdata.isFixUnhide || IsHideView() || m_player.isTeam();
    look->Show(!isShown ? CharacterLook::Sight::hidden : hidden ? CharacterLook::Sight::ghost : CharacterLook::Sight::visible);
}

void CharacterObj::ShowCloseUp(bool isClose) {
    const PlayerBuff* buffs = m_player.buffs();
    const bool isInGrass = m_block && m_block->BlockStatusData.isHide() && !(buffs && buffs->IsAffect(Affect::hide)) &&
                           m_player.stateData->Buffs.Formula().GetAllisHaveArg(EventKey::hide).empty();
    // isShown is left alone, so a call with isClose false takes the figure back out of sight.
    if (!isShown && m_isReady) look->Show(isClose && isInGrass ? CharacterLook::Sight::visible : CharacterLook::Sight::hidden);
}

void CharacterObj::OnUnHideAlways(bool always) {
    isUnHideAlways = always;
    OnHide();
}
void CharacterObj::AddHideView(std::string_view id) {
    // An ID stands in the list once, so one DesHideView removes it. Neither call refreshes the
    // look; OnHide() has to follow.
    if (!IsHideView(id)) UnHideID.emplace_back(id);
}
void CharacterObj::DesHideView(std::string_view id) { std::erase(UnHideID, id); }
bool CharacterObj::IsHideView(std::string_view id) const { return id.empty() ? !UnHideID.empty() : std::ranges::count(UnHideID, id) > 0; }

// ---- all of them

void CharacterManager::Init() {
    Clear();
    for (PlayingData* player : PlayingData::Ready()) characters.push_back(std::make_unique<CharacterObj>(*player));
}
void CharacterManager::OnAllCharacterReady() {
    for (PlayingData* player : PlayingData::Ready())
        if (BlockObj* block = player->stateData->Block(); block && player->character()) player->character()->OnReady(*block);
}
void CharacterManager::OnViewBodyUnhideAllPlayer(bool isShown) {
    for (PlayingData* player : PlayingData::Ready())
        if (CharacterObj* character = player->character()) {
            // Ramp and flight share this one ID, so OnComeDown must look at both before it is
            // taken away.
            if (isShown) character->AddHideView("allhideview");
            else character->DesHideView("allhideview");
            character->OnHide();
        }
}
void CharacterManager::OnReturn() {
    for (PlayingData* player : PlayingData::Ready()) {
        if (player->character()) player->character()->Revive();
        if (player->display()) player->display()->PlayerBuff().OnReturn();
        if (player->character()) player->character()->OnReturn();
    }
    OnComeDown();
}
// Counts the buffs that the player still has, not the one that is ending.
void CharacterManager::OnComeDown() {
    const PlayingData* me = PlayingData::player.get();
    // A dead player or one without a block gives null, which ends the view and skips the look at
    // the buffs.
    const BlockObj* home = me && me->isAlive() ? me->block() : nullptr;
    const auto isFlying = [](const BuffData* worn) { return worn->IsAffect(Affect::outworld); };
    OnViewBodyUnhideAllPlayer(home && (home->BlockStatusData.isHaveEvirionmentCallEffect(CallEffect::ramp) ||
                                       std::ranges::any_of(me->buffs()->GetBuffData(), isFlying)));
}
void CharacterManager::Clear() { characters.clear(); }
