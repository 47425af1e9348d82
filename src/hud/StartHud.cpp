/*
 * Makes the HUD known to the rest of the program. It first registers the behaviour kinds of the
 * console, the player rows, the alerts and the end pages, then hangs HUD functions into hooks of
 * the chat and of the match view. Those two call through the hooks and so reach the HUD without
 * naming its classes.
 */
#include "hud/StartHud.h"

#include "hud/GivesWay.h"
#include "hud/Hud.h"
#include "hud/activities/GameActivityConsole.h"
#include "hud/alerts/AlertPopup.h"
#include "hud/console/ConfirmPosition.h"
#include "hud/console/ConfirmTakeAction.h"
#include "hud/console/ConsoleManager.h"
#include "hud/console/GameScene.h"
#include "hud/dead/ConsoleDeadAction.h"
#include "hud/dead/DeadPing.h"
#include "hud/end/GameOverPage.h"
#include "hud/end/LeaveMatch.h"
#include "hud/players/PassiveDetail_Obj.h"
#include "hud/players/PlayerRow.h"
#include "hud/points/RampageCounter.h"
#include "hud/points/RampageObj.h"
#include "match/view/MatchView.h"
#include "ui/chat/CommunicationSystem.h"

void StartHud() {
    engine::AddBehaviourKinds<ConsoleManager, InventoryManager, ActionDisplayObj, AbilityConsoleManager, AbilityBtn, IdleItemConsole,
                              IdleItemConsoleObj>();
    engine::AddBehaviourKinds<TurnTimerDisplay, TurnStateDisplay, VitalsDisplay, UsingActionDisplay, ConfirmTakeAction, ConfirmPosition,
                              ConsoleKeeper, ConsoleKeeperObj, GameScene>();
    engine::AddBehaviourKinds<PlayerRow, PlayerCard, BuffDisplayObj, GameActivityConsole, GameActivityObj, RampageObj, RampageCounter,
                              PassiveDetail_Obj>();
    engine::AddBehaviourKinds<AlertPopup, TurnAlert, Duel, GrandRampage, Notif, GameOverPage, LeaveMatch>();
    engine::AddBehaviourKinds<ConsoleDeadAction, GivesWay>();
    CommunicationSystem::onDeadPing = DeadPing::Register;
    CommunicationSystem::onSaid = PlayerRow::Say;
    // The view receives a new Hud here; one set by an earlier call would be replaced.
    MatchView::Get().console = std::make_unique<Hud>();
    // Cards are made by PlayerRow, but the match view decides when.
    MatchView::Get().makeCard = PlayerRow::MakeCard;
}
