/*
 * Connects the menu to the rest of the program. It registers the kinds of behaviour that the menu
 * and its pages are built from, then fills in callbacks, so that match and flow code can reach
 * these pages without including them.
 */
#include "screens/menu/StartMenu.h"

#include "match/view/MatchDoors.h"
#include "screens/flow/FlowParts.h"
#include "screens/menu/CharacterCenter.h"
#include "screens/menu/CustomerServicePage.h"
#include "screens/menu/EffectEndGameRewards.h"
#include "screens/menu/InviteBanner.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/menu/NavigationBar.h"
#include "screens/menu/Playzone.h"
#include "screens/menu/SelectModePage.h"
#include "screens/shared/world/MainWorld.h"

void StartMenu() {
    engine::AddBehaviourKinds<MainMenuPage, CharacterCenter, Playzone, NavigationBar, InviteBanner, EffectEndGameRewards>();
    engine::AddBehaviourKinds<SelectModePage, SelectModeObj, ModeMore, CustomerServicePage>();
    // Looks the menu up at each call, since it may have been closed or opened anew in the
    // meantime; without one nothing happens.
    MatchDoors::Get().onFindingMatch = [] {
        if (MainMenuPage::Instant) MainMenuPage::Instant->playzone->OnPlayBtnState(Playzone::PlayingMode::cancelFinding);
    };
    FlowParts::Screens& screens = FlowParts::Get().screens;
    screens.OpenCustomerService = [] { CustomerServicePage::OpenPage(); };
    screens.OpenMainWorld = [] { MainWorld::Open(); };
    screens.OpenMainMenu = [] { MainMenuPage::OpenPage(); };
}
