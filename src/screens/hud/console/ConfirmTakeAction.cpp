/*
 * Runs a question on the board from opening to answer. The OnOpen functions call Open, which ends
 * the question held in instance and creates the next, and then give a Choice to InitChoice, which
 * marks blocks, draws the path and attaches the bubble. The bubble, the pointer handling in Step
 * and the automatic yes all end in Answer, while Clear closes without running a callback.
 * OnGuildOnly uses Created alone, so its path is never in instance and leaves an open question
 * untouched.
 */
#include "screens/hud/console/ConfirmTakeAction.h"

#include <algorithm>

#include "arena/Arena.h"
#include "engine/input/Input.h"
#include "engine/motion/Moves.h"
#include "engine/widgets/Piece.h"
#include "foundation/scene/GameObj.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/settings/SettingTools.h"
#include "foundation/sound/Sound.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/store/Store.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "match/view/MatchView.h"
#include "screens/chat/CommunicationSystem.h"
#include "screens/hud/alerts/AlertPopup.h"
#include "screens/hud/console/ArenaUI3D.h"
#include "screens/hud/console/ConsoleManager.h"
#include "screens/shared/details/ActionItemDetail.h"

namespace {

void BackToFlow() {
    if (TurnBaseManager* turn = TurnBaseManager::Get()) turn->BackToFlow();
}

}  // namespace

ConfirmTakeAction* ConfirmTakeAction::Created(BlockObj& block) {
    engine::Node* made = Store::GUI().pConfirmTakeAction.CreatedAt(Arena::Root());
    auto* asked = made ? made->Get<ConfirmTakeAction>() : nullptr;
    if (!asked) return nullptr;
    made->SetPosition(Arena::Place(block)->GetPosition());
    // The dot is only a template; SetupLine copies it and switches the copies on.
    asked->dot->SetActive(false);
    asked->thisblock = &block;
    return asked;
}

// Gives null when the object can't be created, and by then the old question is already gone, so
// each caller checks the result.
ConfirmTakeAction* ConfirmTakeAction::Open(BlockObj& block) {
    if (instance) instance->OnNo();
    Clear();  // that answer may have led to another question
    instance = Created(block);
    return instance.Get();
}

void ConfirmTakeAction::OnOpenTakeWalkChoice(BlockObj& block) {
    ConfirmTakeAction* asked = Open(block);
    if (!asked) return;
    // The block is held by reference and the player looked up on the call, since either may be
    // gone by the time of the answer; a yes then does nothing.
    const auto walk = [target = engine::Ref<BlockObj>(&block)] {
        if (target && PlayingData::player) target->board.FinishWalk(target.Get(), *PlayingData::player, WalkType::normal);
    };
    // Choosing the player's own block means staying. Only the icon differs, and yes finishes the
    // walk all the same.
    const bool isStaying = PlayingData::player && PlayingData::player->block() == &block;
    const auto& pictures = Store::GUI().img;
    asked->InitChoice({.status = blockstatus::walk,
                       .marked = {&block},
                       .icon = (isStaying ? pictures.icon_Stay : pictures.icon_Walk).Get(),
                       .yes = walk,
                       .no = BackToFlow});
    // Must come after InitChoice, because Answer takes its callback from the stored choice.
    if (SettingTools::GameController::IsIgnoreConfirmTarget()) asked->OnYes();
}

// After a no the player may aim elsewhere; without another target, the turn goes on.
void ConfirmTakeAction::OnOpenTakeActionChoice(BlockObj& block, bool isOnlyOne) {
    ConfirmTakeAction* asked = Open(block);
    if (!asked) return;
    BlockObj* home = PlayingData::player ? PlayingData::player->block() : nullptr;
    // Read after Open, as the no to an earlier question may have made the console select its
    // action again.
    ActionData* action = ConsoleManager::Instant ? ConsoleManager::Instant->GetActionData() : nullptr;
    // With nothing to aim from or no action, the new object is removed without calling yes or no.
    if (!home || !action) return asked->OnClose();
    const auto take = [target = engine::Ref<BlockObj>(&block), action] {
        if (target && PlayingData::player) target->board.TakeActionCheckAround(*PlayingData::player, *action, *target);
    };
    const auto aimAgain = [] {
        if (ConsoleManager::Instant) ConsoleManager::Instant->SelectActionCurrent();
    };
    asked->InitChoice(
        {.status = action->ActionType == ActionType::Atk ? blockstatus::atk : blockstatus::buff,
         .marked = BlockAreaSystem::GetBlockTakeActionArea(*action, *home, block, ActionAreaType::ActionAreaDamage, *PlayingData::player),
         .icon = action->ActionIcon(),
         .isLine = true,
         .yes = take,
         .no = isOnlyOne ? std::function<void()>(BackToFlow) : aimAgain});
    // A sole target is asked about even when the player has switched confirmations off.
    if (!isOnlyOne && SettingTools::GameController::IsIgnoreConfirmTarget()) asked->OnYes();
}

void ConfirmTakeAction::OnOpenPingBlock(BlockObj& block) {
    if (instance && instance->thisblock.Get() == &block) return;  // already asked there
    ConfirmTakeAction* asked = Open(block);
    if (!asked) return;
    if (ActionItemDetail::Instant) ActionItemDetail::Instant->ClosePage();
    const engine::Ref<BlockObj> there(&block);
    // There is no callback for no, so that answer merely closes the bubble.
    asked->InitChoice({.status = blockstatus::ping,
                       .icon = Store::GUI().img.icon_Ping.Get(),
                       .yes = [there] { if (there) CommunicationSystem::OnPing(there->ID); },
                       .pin = [there] { if (there) there->look->Pin(!there->look->IsPin()); },
                       .view = [there] { if (there) ActionItemDetail::GetOrOpen()->OpenDetail(*there); }});
    auto* pin = asked->confirm_popup ? dynamic_cast<engine::Piece*>(asked->confirm_popup->UIWidgets.Get("pinicon")) : nullptr;
    if (pin && block.look->IsPin()) pin->paint = engine::Load<engine::Paint>("sun");
}

void ConfirmTakeAction::OnOpenCustomSelectBlock(BlockObj& block, blockstatus status, engine::Texture* icon, std::function<void()> yes,
                                                std::function<void()> no) {
    if (ConfirmTakeAction* asked = Open(block))
        asked->InitChoice({.status = status, .icon = icon, .yes = std::move(yes), .no = std::move(no)});
}

// Has no bubble, so Step takes no pointer input for it, and it goes away by itself after the given
// time.
void ConfirmTakeAction::OnGuildOnly(BlockObj& block, float seconds) {
    ConfirmTakeAction* guide = Created(block);
    if (!guide) return;
    guide->SetupLine();
    engine::DestroyAfter(guide->GetNode(), seconds);
}

// A question whose status is in the list stays open: passing ping spares a ping and closes a walk.
void ConfirmTakeAction::Clear(const std::vector<blockstatus>& ignored) {
    if (instance && std::ranges::count(ignored, instance->choice.status) == 0) instance->OnClose();
}

void ConfirmTakeAction::InitChoice(Choice asked) {
    choice = std::move(asked);
    const bool isPing = choice.status == blockstatus::ping;  // leaves the player's current choice alone
    if (!isPing) thisblock->board.UnaroundAll();
    for (BlockObj* block : choice.marked) block->OnAreaDamage(choice.status);
    if (choice.isLine) SetupLine();
    if (AlertPopup::Instant) AlertPopup::Instant->turnAlert->ChangeTurnAlertDisplay(TurnAlert::turnAlertDisplay::None);  // it is in the way
    confirm_popup = ArenaUI3D::AddConfirm(Arena::Place(*thisblock), choice.icon, choice.status,
                                          engine::Bound(this, [this](const std::string& chosen) { Answer(chosen); }));
    // The bubble hangs below the console's overlay, not below this node, so it has to be tied to
    // it to vanish with it.
    if (confirm_popup) confirm_popup->AutoDestoryOnParentLoss(GetNode());
}

bool ConfirmTakeAction::IsAbout(const BlockObj& block) const {
    return thisblock.Get() == &block || std::ranges::count(choice.marked, &block) > 0;
}

void ConfirmTakeAction::Answer(std::string_view chosen) {
    // A question that has already been closed must not run a second callback.
    if (!IsAlive()) return;
    Sound::Play(Sound::Playlist().sfx_blockselect);
    // Any word other than "yes", "pin" and "view" counts as no. The callback is moved out first,
    // so that it no longer depends on this object, which OnClose destroys.
    const auto then = std::move(chosen == "yes" ? choice.yes : chosen == "pin" ? choice.pin : chosen == "view" ? choice.view : choice.no);
    // Closing comes before the callback, which may itself open a question; Open would otherwise
    // meet this one and answer it with no.
    OnClose();
    if (then) then();
}

void ConfirmTakeAction::OnClose() {
    for (BlockObj* block : choice.marked) block->OnAreaDamage(blockstatus::none);
    if (choice.status == blockstatus::walk) MatchView::Get().console->CloseNotice(NotifType::OneWay);  // it explained this question
    UI3DInterface::Des(confirm_popup.Get());
    engine::Destroy(GetNode());
}

// Shows the path of an action, from its user to one step before the target.
void ConfirmTakeAction::SetupLine() {
    const BlockObj* home = PlayingData::player ? PlayingData::player->block() : nullptr;
    // A path from a block to itself has no length, so none is drawn.
    if (!home || home == thisblock.Get()) return;
    const engine::Vec3 from = Arena::Place(*home)->GetPosition(), to = Arena::Place(*thisblock)->GetPosition();
    // Starting at 1 leaves out the user's own place: 12 dots give 11 copies, at shares from 1/12
    // to 11/12 of the way.
    for (std::int32_t i = 1; i < dots; ++i) {
        engine::Node* point = Service::GameObj::Created(dot.Get(), GetNode());
        point->SetActive(true);
        point->SetPosition(ParametricPos(float(i) / float(dots), linehight, from, to));
    }
}
engine::Vec3 ConfirmTakeAction::ParametricPos(float t, float height, engine::Vec3 from, engine::Vec3 to) {
    engine::Vec3 point = from + (to - from) * t;
    // The factor 4 makes the arc peak at exactly height: with 2.2 it adds 0 at both ends, 1.65 at
    // t = 0.25 and 2.2 at t = 0.5.
    point.y += 4 * height * (t - t * t);
    return point;
}

// A tap beside the bubble only makes it hop; a swipe turns the camera.
void ConfirmTakeAction::HopAfterTap(float moved) {
    constexpr float tap = 20;  // pixels
    if (moved < tap) engine::ShakeScale(confirm_popup->GetNode(), {0.12f, 0.18f, 0}, 0.4f);
}

void ConfirmTakeAction::Step() {
    // A ping loses its point once its block is opened, so it closes without an answer.
    if (choice.status == blockstatus::ping && thisblock && thisblock->isOpenedBlock()) return OnClose();
    // HopAfterTap uses the bubble unchecked, so nothing below may run without one.
    if (GameSetting::setting().isIgnoreClickArena || !confirm_popup) return;
    if (engine::IsPointerReleased(engine::PointerButton::secondary)) return OnNo();
    if (engine::IsPointerPressed()) pressedAt = engine::GetPointer();
    // A release counts as a tap only if its press was seen here; the release of the tap that
    // opened the question finds pressedAt empty. The exchange empties it again for the next press.
    if (engine::IsPointerReleased() && pressedAt) HopAfterTap((*std::exchange(pressedAt, {}) - engine::GetPointer()).Length());
    // Called on every release that gets this far, even at the end of a swipe.
    if (engine::IsPointerReleased()) doubleClick.OnEnter([this] { OnNo(); });
}
