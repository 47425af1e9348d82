#include "screens/menu/StartMenu.h"

#include "match/view/MatchDoors.h"
#include "screens/flow/FlowParts.h"
#include "screens/menu/CustomerServicePage.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/menu/SelectModePage.h"
#include "screens/shared/world/MainWorld.h"

namespace {

MainMenuPage* Menu() { return MainMenuPage::Instant.Get(); }

void FillDoors() {
    GamePages::LeaveMenu = [](const GamePages::Opening& open) { Menu() ? Menu()->LeaveMenu(open) : void(open()); };
    GamePages::OnOpen = [](MenuType type, const GamePages::Opening& open) { Menu() ? Menu()->bar->OnOpen(type, open) : void(open()); };
    GamePages::UpdateNotifOnMenu = [](MenuType type, std::int32_t count) {
        if (Menu()) Menu()->bar->UpdateNotifOnMenu(type, count);
    };
    GamePages::OpenSubmenu = [](const std::string& name) {
        if (Menu()) Menu()->OpenSubmenu(name);
    };
    GamePages::HideInterface = [](const GamePages::Action& finish, bool isHideHero) {
        Menu() ? Menu()->HideInterface(finish, isHideHero) : finish ? finish() : void();
    };
    GamePages::DisplayPanelAndResource = [](bool isDisplay, bool isIgnoreResource) {
        if (Menu()) Menu()->DisplayPanelAndResource(isDisplay, isIgnoreResource);
    };
    GamePages::RefreshInterface = [] { Menu() ? Menu()->RefreshInterface() : void(); };
    GamePages::InitNewsButton = [] { Menu() ? Menu()->RefreshInterface() : void(); };
    GamePages::OnBackfromWaittingRoom = [] { Menu() ? Menu()->OnBackfromWaittingRoom() : void(); };
    GamePages::OnForceSelectUpdateHero = [] { Menu() ? Menu()->OnForceSelectUpdateHero() : void(); };
    GamePages::UpdateCharacterCenter = [](const User::Inspector::UserCharacter* hero) {
        if (Menu()) Menu()->characterCenter->UpdateCharacterCenter(hero);
    };
    GamePages::OnTryHero = [](const PlayingCompact::UserCharacter& hero) {
        if (Menu()) Menu()->playzone->OnTryHero(hero);
    };
    GamePages::OnGotoWaittingRoom = [](const GamePages::Entry& entry) {
        return Menu() ? Menu()->playzone->OnGotoWaittingRoom(entry) : GamePages::Ticket();
    };
    GamePages::NewInvite = [](const std::string& name, const std::string& key, const std::string& id, std::int64_t sentAt,
                              const GamePages::Ticket& ticket) {
        if (Menu()) Menu()->invite->NewInvite(name, key, id, sentAt, ticket);
    };
    GamePages::OpenModes = [] { return SelectModePage::OpenPage(); };
}

}  // namespace

void StartMenu() {
    engine::AddBehaviourKinds<MainMenuPage, CharacterCenter, Playzone, NavigationBar, InviteBanner, EffectEndGameRewards>();
    engine::AddBehaviourKinds<SelectModePage, SelectModeObj, ModeMore, CustomerServicePage>();
    FillDoors();
    MatchDoors::Get().onFindingMatch = [] {
        if (Menu()) Menu()->playzone->OnPlayBtnState(Playzone::PlayingMode::cancelFinding);
    };
    FlowParts::Screens& screens = FlowParts::Get().screens;
    screens.OpenCustomerService = [] { CustomerServicePage::OpenPage(); };
    screens.OpenMainWorld = [] { MainWorld::Open(); };
    screens.OpenMainMenu = [] { MainMenuPage::OpenPage(); };
}
