/*
 * Shows or hides parts of the match's interface, zone by zone in the order given. The outer Show
 * deals with what lies outside the console and then, if there is a console, passes the zone on to
 * the inner one. No record is kept of what was closed, so a zone whose page or console is missing
 * at the time has to be closed again once that appears.
 */
#include "tutorial/TutorialDisplay.h"

#include "foundation/settings/GameSetting.h"
#include "match/player/PlayingData.h"
#include "screens/flow/FlowParts.h"
#include "screens/heroes/CustomCharacterPage.h"
#include "screens/hud/alerts/AlertPopup.h"
#include "screens/hud/console/ConsoleManager.h"
#include "screens/hud/players/PlayerRow.h"
#include "screens/shared/bar/ResourcePage.h"

namespace {

using Zone = TutorialDisplay::interfacezone;

void Show(ConsoleManager& console, Zone zone, bool isShown) {
    // The console must have a child of this name, as the result is used unchecked.
    const auto part = [&](std::string_view name) { console.GetNode()->FindBelow(name)->SetActive(isShown); };
    constexpr float soon = 5, never = 9999;  // seconds
    switch (zone) {
        case Zone::ability: return console.abilityConsole->GetNode()->SetActive(isShown);
        case Zone::rampagebar: return part("points");
        case Zone::communication: return part("talk");
        case Zone::setting:
            console.leaving->SetActive(isShown && !FlowParts::Get().screens.OpenSettings);  // otherwise the gear button is there
            return isShown ? ResourcePage::ShowResource() : ResourcePage::HideResource();
        case Zone::recycle: return part("recycle");
        case Zone::viewProfile:
            // Only the button on the face is switched, so the picture itself stays visible.
            if (PlayerCard* card = PlayerRow::CardOf(*PlayingData::player))
                card->face->GetNode()->Get<engine::Button>()->SetEnabled(isShown);
            return;
        case Zone::timer: return console.turnTimerDisplay->GetNode()->SetActive(isShown);
        case Zone::console: return console.t_mainconsole->SetActive(isShown);
        // Closing sets the time to 9999 seconds, nearly 2.8 hours, instead of switching the
        // highlight off. Opening sets 5 seconds, whatever stood there before.
        case Zone::inventoryHighlight: console.Inventory->IgnoreTimeToHighLight = isShown ? soon : never; return;
        case Zone::changeCamera: return part("camera");
        case Zone::usingaction:
            if (!isShown) console.usingActionDisplay->CloseUsingAction();
            return;
        // Made transparent instead of inactive, so that whether the node is active stays as it
        // was.
        case Zone::inventorynotif: return console.idleItemConsole->ui_rednotif->Get<engine::Widget>()->SetAlpha(isShown ? 1.f : 0.f);
        case Zone::idleitems:
            // Reaches the items that are in the list now; one added later is not affected.
            for (const auto& item : console.idleItemConsole->consoleIdleItemObjs) item->GetNode()->SetActive(isShown);
            return;
        // Zones that the outer Show has already dealt with, such as turnalert, end here.
        default: return;
    }
}

void Show(Zone zone, bool isShown) {
    if (zone == Zone::turnalert) GameSetting::setting().isIgnoreTurnAlert = !isShown;
    if (zone == Zone::notif && !isShown && AlertPopup::Instant) AlertPopup::Instant->notif->t_page->SetActive(false);
    if (const CustomCharacterPage* hero = CustomCharacterPage::Instant.Get(); hero && zone == Zone::nextCharacter)
        for (const auto& arrow : {hero->info.btn_left, hero->info.btn_rifht}) arrow->SetActive(isShown);
    if (ConsoleManager* console = ConsoleManager::Instant.Get()) Show(*console, zone, isShown);
}

}  // namespace

void TutorialDisplay::CloseInterfaceZone(std::initializer_list<interfacezone> zones, bool isShown) {
    for (const interfacezone zone : zones) Show(zone, isShown);
}
