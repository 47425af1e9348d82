#include "hud/Hud.h"

#include "hud/console/ConsoleManager.h"

namespace {

// Some parts of a match run without a screen: then nothing is shown.
template <class F> void WithConsole(F f) {
    if (ConsoleManager* console = ConsoleManager::Instant.Get()) f(*console);
}

}  // namespace

void Hud::Open() { ConsoleManager::OpenAnew(); }
void Hud::Leave() { Page::Clear(engine::Ref<Page>(ConsoleManager::Instant)); }

void Hud::StartTurn() { WithConsole([](auto& c) { c.StartTurn(); }); }
void Hud::EndTurn() { WithConsole([](auto& c) { c.EndTurn(); }); }
void Hud::ActionBase(TurnState step) { WithConsole([&](auto& c) { c.ActionBase(step); }); }
void Hud::FinishState(TurnState step, ActionData* action) { WithConsole([&](auto& c) { c.FinishState(step, action); }); }
void Hud::Refresh() { WithConsole([](auto& c) { c.OnUpdateStatus(); }); }
void Hud::PlayerDie() { WithConsole([](auto& c) { c.PlayerDie(); }); }
void Hud::Close() { WithConsole([](auto& c) { c.ClearOnGameOver(); }); }
