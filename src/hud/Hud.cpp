/*
 * Passes the events of a match on to the pages that show them. Calls about the turn and the
 * player's state go through WithConsole to the present ConsoleManager and have no effect while
 * there is none. Time-outs, notices and grand rampages go to AlertPopup, and the end of the match
 * opens a page of its own. Nothing is stored here, so what a call shows depends on which pages
 * exist at that moment.
 */
#include "hud/Hud.h"

#include "gamedata/match/RampageData.h"
#include "hud/alerts/AlertPopup.h"
#include "hud/console/ConsoleManager.h"
#include "hud/end/GameOverPage.h"

namespace {

// Some parts of a match run without a screen: then nothing is shown.
template <class F> void WithConsole(F f) {
    if (ConsoleManager* console = ConsoleManager::Instant.Get()) f(*console);
}

}  // namespace

void Hud::Open() { ConsoleManager::OpenAnew(); }
void Hud::Leave() {
    Page::Clear(engine::Ref<Page>(ConsoleManager::Instant));
    Page::Clear(engine::Ref<Page>(AlertPopup::Instant));
}

void Hud::StartTurn() { WithConsole([](auto& c) { c.StartTurn(); }); }
void Hud::EndTurn() { WithConsole([](auto& c) { c.EndTurn(); }); }
void Hud::ActionBase(TurnState step) { WithConsole([&](auto& c) { c.ActionBase(step); }); }
void Hud::FinishState(TurnState step, ActionData* action) { WithConsole([&](auto& c) { c.FinishState(step, action); }); }
void Hud::Refresh() { WithConsole([](auto& c) { c.OnUpdateStatus(); }); }
void Hud::PlayerDie() { WithConsole([](auto& c) { c.PlayerDie(); }); }
void Hud::Close() { WithConsole([](auto& c) { c.ClearOnGameOver(); }); }

void Hud::TimedOut() { AlertPopup::With([](auto& alerts) { alerts.turnAlert->ChangeTurnAlertDisplay(TurnAlert::turnAlertDisplay::TimedOut); }); }
void Hud::OpenNotice(const Notice& notice) { AlertPopup::With([&](auto& alerts) { alerts.notif->Open(notice); }); }
// Asks Instant instead of using With: if no AlertPopup exists, there is no notice to close.
void Hud::CloseNotice(NotifType type) {
    if (AlertPopup::Instant) AlertPopup::Instant->notif->OnClose(type);
}
// A rampage that isn't grand shows nothing here.
void Hud::ShowRampage(const RampageData& rampage, PlayingData& player, BlockObj*) {
    if (rampage.isGrand) AlertPopup::With([&](auto& alerts) { alerts.rampage->OpenDisplay(rampage, player); });
}
void Hud::OpenGameOver(std::int32_t winner) { GameOverPage::OpenPage(winner); }
