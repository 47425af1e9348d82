#include "screens/hud/StartHud.h"

#include "match/view/MatchView.h"
#include "screens/chat/CommunicationSystem.h"
#include "screens/hud/GivesWay.h"
#include "screens/hud/Hud.h"
#include "screens/hud/PopupDescriptionPage.h"
#include "screens/hud/activities/GameActivityConsole.h"
#include "screens/hud/alerts/AlertPopup.h"
#include "screens/hud/console/ConfirmPosition.h"
#include "screens/hud/console/ConfirmTakeAction.h"
#include "screens/hud/console/ConsoleManager.h"
#include "screens/hud/console/GameScene.h"
#include "screens/hud/dead/ConsoleDeadAction.h"
#include "screens/hud/dead/DeadPing.h"
#include "screens/hud/end/GameOverPage.h"
#include "screens/hud/end/LeaveMatch.h"
#include "screens/hud/end/LevelUpPage.h"
#include "screens/hud/end/SummaryBoardPage.h"
#include "screens/hud/end/WinningStreakPage.h"
#include "screens/hud/players/PlayerRow.h"
#include "screens/hud/profile/GiftActionItemSelectPage.h"
#include "screens/hud/profile/PlayerMiniProfilePage.h"
#include "screens/hud/points/RampageCounter.h"
#include "screens/hud/points/RampageObj.h"

void StartHud() {
    engine::AddBehaviourKinds<ConsoleManager, InventoryManager, ActionDisplayObj, AbilityConsoleManager, AbilityBtn, IdleItemConsole,
                              IdleItemConsoleObj>();
    engine::AddBehaviourKinds<TurnTimerDisplay, TurnStateDisplay, VitalsDisplay, UsingActionDisplay, ConfirmTakeAction, ConfirmPosition,
                              ConsoleKeeper, GuidelineManager, ConsoleKeeperObj, GameScene>();
    engine::AddBehaviourKinds<PlayerRow, PlayerCard, BuffDisplayObj, GameActivityConsole, GameActivityObj, RampageObj, RampageCounter,
                              PlayerMiniProfilePage, GiftActionItemSelectPage, GiftCard>();
    engine::AddBehaviourKinds<AlertPopup, TurnAlert, Duel, GrandRampage, Notif, PlayerFace, PlaceRow, Honour, GameOverPage, LeaveMatch>();
    engine::AddBehaviourKinds<SummaryBoardPage, SummaryProgressboard, SummaryBar, SummaryReward, SummaryAllplayer, SummaryPlayerAvatarObj,
                              SummaryReplay, LevelUpPage, WinningStreakPage>();
    engine::AddBehaviourKinds<ConsoleDeadAction, ConsoleDeadActionObj, GivesWay, PopupDescriptionPage>();
    CommunicationSystem::onDeadPing = DeadPing::Register;
    CommunicationSystem::onSaid = PlayerRow::Say;
    MatchView::Get().console = std::make_unique<Hud>();
    MatchView::Get().makeCard = PlayerRow::MakeCard;
}
