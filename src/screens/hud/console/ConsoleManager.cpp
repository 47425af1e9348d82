/*
 * Runs the player's side of a turn: choosing an action, paying for it, and keeping the widgets in
 * step with the hand. StartTurn and EndTurn switch isTurnActive. In between, SelectAction fills
 * m_actionData and current, ClearAction empties them, and UseAction takes the payment and then
 * runs the caller's callback. isUsedAction blocks a second action in the same turn unless the
 * settings lift that limit. Energy and cards are changed in Hand first and the displays refreshed
 * afterwards, so that they show the new amounts.
 */
#include "screens/hud/console/ConsoleManager.h"

#include "arena/Arena.h"
#include "arena/camera/CameraView.h"
#include "arena/figure/PlayerFigure.h"
#include "engine/Guarded.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/sound/Sound.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/store/Store.h"
#include "match/ArenaManager.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/buffs/PassiveManager.h"
#include "match/counted/MatchEvent.h"
#include "match/counted/RampageManager.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "match/view/MatchView.h"
#include "screens/hud/SamplePlayers.h"
#include "screens/hud/alerts/AlertPopup.h"
#include "screens/hud/players/PlayerRow.h"
#include "screens/hud/points/RampageCounter.h"
#include "screens/hud/profile/PlayerMiniProfilePage.h"
#include "screens/shared/details/ActionItemDetail.h"

namespace {

constexpr float noticeSeconds = 3;

void Notice(NotifType type, ActionData& action) {
    MatchView::Get().console->OpenNotice({.type = type, .seconds = noticeSeconds, .action = &action});
}

void Announce(TurnAlert::turnAlertDisplay what) {
    AlertPopup::With([&](AlertPopup& alerts) { alerts.turnAlert->ChangeTurnAlertDisplay(what); });
}

// The player's figure glows while an ability charges.
void Charge(const PlayingData& player, bool isCharging) {
    const CharacterFigure* figure = PlayerFigure::FigureOf(player.character());
    if (!figure) return;
    AvatarBody& body = *figure->avatar->body;
    if (isCharging) body.ChangeMaterial(Store::Character().MatAbilityShader.Get());
    else body.RestoreMaterial();
}

}  // namespace

void ConsoleManager::Init() {
    abilityConsole->Init();
    Inventory->Init();
    idleItemConsole->Init();
    CameraView::onCenter = engine::Bound(this, [this](CameraView::CameraCenter centre) {
        btn_cam->sprite = engine::Load<engine::Sprite>(centre == CameraView::CameraCenter::CenterToArena ? "marks/camera" : "marks/full");
    });
    CameraView::onUI3D = engine::Bound(this, [this](bool isShown) { overBoard->SetActive(isShown); });
    if (RampageCounter::Instant) RampageCounter::Instant->Refresh();  // a player who comes back already has some
    guideline->ClearSavedGuideline();
    ClearAction();
    // If no turn is active, this skips the announcement and just refreshes the buttons, stops the
    // timer and closes the turn display.
    EndTurn();
}

// Showing is refused once the game is over, so a late call cannot bring back what ClearOnGameOver
// has hidden. Hiding goes through regardless.
void ConsoleManager::EnableUIConsole(bool isShown) {
    const TurnBaseManager* turn = TurnBaseManager::Get();
    if (isShown && turn && turn->IsGameOver()) return;
    onHide(!isShown);
}

// ---- the turn

void ConsoleManager::StartTurn() {
    isUsedAction = PlayingData::player->stateData->isTakeAction.Flag();  // set if the player acted before a reconnect
    // The exchange returns the old value, so a repeated call within one turn still refreshes the
    // controls but does not announce the turn or reset the camera again.
    const bool isAnother = !std::exchange(isTurnActive, true);
    ActionBase(TurnState::None);
    RefreshAllActions();
    if (!isAnother) return;
    Clear(engine::Ref<Page>(ActionItemDetail::Instant));  // the player read them while waiting
    Clear(engine::Ref<Page>(PlayerMiniProfilePage::Instant));  // it would cover the player's clock
    Announce(TurnAlert::turnAlertDisplay::StartTurn);
    if (CameraView* view = CameraView::instance()) {
        view->ResetView();
        view->OnChangeCenterCamera(nullptr, false);  // the player has moved since
    }
}

// Brings the console to a step of the turn. None and DigGround refresh the displays and leave the
// selection alone. For other steps, the bag is closed if it is not the player's turn. During the
// turn, Walk gets its pointer even after the action was taken, whereas dropping the selection and
// refreshing the buttons is left to a player who has yet to act.
void ConsoleManager::ActionBase(TurnState step) {
    vitals->Refresh();
    turnStateDisplay->OnChangeState(step);
    idleItemConsole->Refresh();
    guideline->CancelGuideline();
    if (step == TurnState::None || step == TurnState::DigGround) return;
    if (!isTurnActive) return Inventory->CloseInventory();
    usingActionDisplay->CloseUsingAction();
    if (step == TurnState::Walk) guideline->init(GuidelineManager::type::selecttoMove);
    if (PlayingData::player->stateData->isTakeAction.Flag()) return;
    if (step == TurnState::TakeAction) guideline->init(GuidelineManager::type::abilityButton);
    ClearAction();
    RefreshAllActions();
    if (step == TurnState::TakeAction) Inventory->InitHighlight();
}

void ConsoleManager::FinishState(TurnState step, const ActionData* action) {
    guideline->CancelGuideline();
    usingActionDisplay->DisplayUsingAction(action);
    turnStateDisplay->OnFinishState(step);
    idleItemConsole->Refresh();
}

void ConsoleManager::EndTurn() {
    // The flag falls before UnSelectAction runs, so the BackToFlow at its end returns at once and
    // does not resume a turn that is over. The lines after this block also run when no turn was
    // active.
    if (std::exchange(isTurnActive, false)) {
        ActionBase(TurnState::None);
        usingActionDisplay->CloseUsingAction();
        Announce(TurnAlert::turnAlertDisplay::EndTurn);
        Inventory->CloseHighlight();
        UnSelectAction();
    }
    RefreshAllActions();
    turnTimerDisplay->StopTimer();
    turnStateDisplay->OnClose();
}

void ConsoleManager::PlayerDie(bool isDead) {
    usingActionDisplay->CloseUsingAction();
    t_mainconsole->SetActive(!isDead);
}

void ConsoleManager::ClearOnGameOver() {
    ClearAction();
    EnableUIConsole(false);
}

// ---- choosing

// Hands control back to the turn, unless the player's walk or action is still running: after that the turn goes on by itself.
void ConsoleManager::BackToFlow() {
    TurnBaseManager* turn = TurnBaseManager::Get();
    const CharacterObj* me = PlayingData::player ? PlayingData::player->character() : nullptr;
    if (!isTurnActive || !turn || !me || me->IsWalking() || me->IsTakeActioning()) return;
    // An action that is used but not yet flagged as taken is still under way, so the turn must
    // wait for it. With isUsedAction true and the flag false nothing happens; once the flag is
    // set, or if no action was used, control goes back.
    if (!isUsedAction || PlayingData::player->stateData->isTakeAction.Flag()) turn->BackToFlow();
}

bool ConsoleManager::isCanAction() const {
    const TurnBaseManager* turn = TurnBaseManager::Get();
    if (!isTurnActive || isUsedAction || !turn || !turn->isTrunSelf()) return false;
    const CharacterObj* me = PlayingData::player->character();
    return me && !me->IsWalking();
}

// A tap while nothing can be chosen hands control back to the turn instead. A second tap on the
// selected action takes it back; isSelectCurrent skips that check, so SelectActionCurrent can
// build the same selection anew.
void ConsoleManager::SelectAction(ActionControl& control, bool isSelectCurrent) {
    if (!isCanAction()) return BackToFlow();
    ActionData* action = control.actionData();
    if (!action) return;
    if (!isSelectCurrent && action == m_actionData) return UnSelectAction();
    // Has to come before the two assignments below, since it empties both members. It also lets
    // the previous control and the board drop the old selection.
    ClearAction();
    guideline->CancelGuideline();
    m_actionData = action;
    current = &control;
    Inventory->Fold(true);
    control.Select();
    chosenName->text = action->Name();
    chosenName->GetNode()->GetParent()->SetActive(true);
    Inventory->CloseHighlight();
    Inventory->BringIntoView(control);
    turnStateDisplay->OnChangeState(TurnState::TakeAction);
    BlockAreaSystem::Board()->StartTakeAction(*PlayingData::player, *action);
    // This pointer belongs to the first idle item alone. It starts last because the earlier
    // CancelGuideline would have stopped it.
    if (&control == idleItemConsole->consoleIdleItemObjs.front().Get()) guideline->init(GuidelineManager::type::selecttoBreak);
}

void ConsoleManager::SelectActionCurrent() {
    if (current) SelectAction(*current, true);
}

// Unlike ClearAction, which just drops the selection, this also closes the notices about it and
// lets the turn go on, unless an action has already been used.
void ConsoleManager::UnSelectAction() {
    for (const NotifType type : {NotifType::BlockAction, NotifType::BlockSelfAction, NotifType::NotHaveAreaAction})
        MatchView::Get().console->CloseNotice(type);
    ClearAction();
    if (!isUsedAction) BackToFlow();
}

// May be called with nothing selected: then just the idle items are refreshed. m_actionData is
// emptied before the other parts are told, so a call that leads back here finds nothing left to
// undo.
void ConsoleManager::ClearAction() {
    if (std::exchange(m_actionData, nullptr)) {
        if (ActionControl* control = std::exchange(current, {}).Get()) control->UnSelect();
        Inventory->Fold(false);
        chosenName->GetNode()->GetParent()->SetActive(false);
        if (BlockManager* board = BlockAreaSystem::Board()) board->CancleTakeAction();
    }
    idleItemConsole->Refresh();
}

void ConsoleManager::CanNotUse(ActionData& action, NotifType why) {
    Notice(why, action);
    Inventory->SnapToTop();
}

// ---- using

void ConsoleManager::UseAction(ActionData& action, std::function<void()> paid) {
    // Without a selection nothing is paid and the callback is never run.
    if (!m_actionData) return;
    // Set before the bag closes, since that would hand control back to the turn.
    isUsedAction = !GameSetting::setting().isUnlimitedActionCount;
    // The control behind the selection decides the payment. An ability button pays after its
    // charge, an ActionDisplayObj gives up one card right away, and with any other control the
    // callback runs without a payment here.
    if (const auto* button = dynamic_cast<AbilityBtn*>(current.Get())) {
        AbilityData& ability = *button->abilityData();
        PassiveManager::Charge::AddChargeOnUseAbilityBtn(ability);
        MatchEvent::Save("useability");
        MatchEvent::CountMemo("action/useability/" + action.ID);
        Inventory->CloseInventory();
        return UseAbility(ability, std::move(paid));
    }
    if (dynamic_cast<ActionDisplayObj*>(current.Get())) UpdateActionAmount(action, -1);
    MatchEvent::Save("useaction");
    MatchEvent::CountMemo("action/useaction/" + action.ID);
    Inventory->CloseInventory();
    paid();
}

// Shows the charge first and pays when the wait is over; isCharging is true in between. The
// ability is captured by reference, so it has to outlive the wait.
void ConsoleManager::UseAbility(AbilityData& ability, std::function<void()> paid) {
    PlayingData& me = *PlayingData::player;
    Sound::Play(Sound::Playlist().sfx_energyChange);
    if (me.block()) MatchView::Get().stage->DrawEffect("Eff_enrgyCharge", *me.block(), 3);
    Charge(me, true);
    isCharging = true;
    Service::Timmer::Wait(GameSetting::setting().waittingChargeAbility, GetNode(), [this, &ability, paid = std::move(paid)] {
        Charge(*PlayingData::player, false);
        isCharging = false;
        // The glow and the flag are reset before this check, so they do not linger when the turn
        // ended during the charge. In that case nothing is paid and the callback is dropped.
        if (!PlayingData::player->isMyTurn()) return;
        // With this setting the energy, the card and the refund are all skipped, yet the action
        // still goes ahead.
        if (!GameSetting::setting().isIgnoreAbilityRequire) PayAbility(ability);
        paid();
    });
}

// The cost leaves at once, while the refund travels through the keeper and counts on landing. With
// a charge of 3 and a refund of 1, energy drops by 3 now and rises by 1 later. A free use passes
// 0, which leaves the ability buttons as they are.
void ConsoleManager::PayAbility(const AbilityData& ability) {
    ActionData* card = Hand::getActionRequest(ability);
    UpdateEnergy(Hand::isFreeUsingAbility(ability) ? 0 : -ability.EnergyCharge);
    const auto refund = std::int32_t(PassiveManager::Calculate(PassiveAbility::EnergyRepel, 0, *PlayingData::player));
    keeper->OnKeepEnergy(refund, nullptr);
    if (card) UpdateActionAmount(*card, -1);
}

// ---- what the player has

void ConsoleManager::UpdateEnergy(std::int32_t change) {
    Hand::UpdateEnergy(change);
    vitals->ShowEnergyChange(change);
    vitals->Refresh();
    if (change != 0) abilityConsole->UpdateAllAbilitysBtn();
}

void ConsoleManager::AddNewActionCard(ActionData& action) {
    // Has to be read before the card is added, because afterwards the amount is no longer 0 and a
    // new card could not be told from a further copy.
    const bool isNew = Hand::AmountOf(action) == 0;
    Hand::AddNewActionCard(action, 1);
    UpdateCards();
    if (isNew) idleItemConsole->OnNewItem();
}

void ConsoleManager::UpdateActionAmount(const ActionData& action, std::int32_t change) {
    if (Hand::UpdateActionAmount(action, change)) UpdateCards();
}

void ConsoleManager::UpdateCards() {
    Inventory->UpdateCards();
    idleItemConsole->Refresh();
    abilityConsole->UpdateAllAbilitysBtn();  // some also use up a card
}

// The card goes at once, but its energy counts when it lands. The check for an empty hand comes
// after the removal, so recycling the last card closes the bag.
void ConsoleManager::Recycle(ActionData& action) {
    const auto energy = std::int32_t(PassiveManager::Calculate(PassiveAbility::RecycleBonus, action.RecyclePoint, *PlayingData::player));
    UpdateActionAmount(action, -1);
    keeper->OnKeepEnergy(energy, nullptr);
    RampageManager::SaveRampage(RampageType::Recycle, *PlayingData::player, nullptr, nullptr);
    if (Hand::Cards().empty()) Inventory->CloseInventory();
}

void ConsoleManager::Merge(const std::vector<Hand::Card>& materials, ActionData& output) {
    // The materials are gone from here on, and the output follows through the keeper, so the cards
    // are refreshed for the loss without waiting for the gain.
    if (!Hand::Merge(materials)) return;
    UpdateCards();
    keeper->OnKeepAction(output, nullptr, {});
}

void ConsoleManager::OnUpdateStatus() {
    vitals->Refresh();
    vitals->ChangeVisualBlockDisplayStyle(PlayingData::player ? PlayingData::player->block() : nullptr);
    RefreshAllActions();
}

// A part that is refreshed may ask for another refresh: then the loop runs once more, without recursion.
void ConsoleManager::RefreshAllActions() {
    isRefreshAgain = true;
    // A nested call leaves its request in isRefreshAgain and returns here; the outer loop then
    // makes another pass. One nested request during the first pass gives two passes in total. A
    // part must not ask on every pass, or the loop would not end.
    if (std::exchange(isRefreshing, true)) return;
    while (std::exchange(isRefreshAgain, false)) {
        engine::Guarded(GetNode(), [this] {
            abilityConsole->UpdateAllAbilitysBtn();
            Inventory->UpdateAllItemBtn();
            idleItemConsole->Refresh();
        });
    }
    // If this stayed true, later calls would return early and the buttons would no longer be
    // refreshed.
    isRefreshing = false;
}

// Switches between two views: from any other centre back through StopIdle, and from the arena to
// the player's own block. Nothing happens during combat, or if there is no block to go to.
void ConsoleManager::OnCamara() {
    CameraView* view = CameraView::instance();
    if (!view || MatchView::Get().stage->IsCombat()) return;
    if (view->cameraCenter != CameraView::CameraCenter::CenterToArena) return view->StopIdle();
    if (const BlockObj* home = PlayingData::player ? PlayingData::player->block() : nullptr) view->GotoIdle(Arena::Place(*home));
}

// Samples have no turn, so nothing in them can be chosen.
std::vector<Page::Sample> ConsoleManager::GetSamples() {
    const auto fill = [this](std::int32_t seat) {
        return [this, seat] {
            // Set by hand before anything else, since parts such as the guideline reach the
            // console through Instant.
            Instant = this;
            SeatSamplePlayers();
            for (PlayingData* player : PlayingData::Ready()) {
                player->stateData->ResetState();
                players->FindBelow("row")->Get<PlayerRow>()->Add(*player)->Refresh();
            }
            PlayingData::player->stateData->RampagePoint.Set(12345);
            Init();
            for (ActionData* action : ActionData::Finds(Dropby::block)) AddNewActionCard(*action);
            // Relies on the loop above, because front() needs at least one card in the hand.
            UpdateActionAmount(*Hand::Cards().front().action, 1233);
            UpdateEnergy(7);
            if (PlayingData* player = PlayingData::OfSeat(seat)) turnTimerDisplay->init(*player);
            if (seat == 0) Inventory->OpenInventory();
        };
    };
    return {{"mine", fill(0)}, {"another", fill(2)}, {"nobody", fill(-1)}};
}
