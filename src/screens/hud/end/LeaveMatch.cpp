/*
 * Asks for confirmation before a player quits a running match, and takes the player out of a
 * finished one by clearing the end pages and leaving the arena.
 */
#include "screens/hud/end/LeaveMatch.h"

#include "gamedata/language/LanguageTools.h"
#include "match/ArenaManager.h"
#include "match/turn/TurnBaseManager.h"
#include "screens/hud/end/GameOverPage.h"
#include "screens/hud/end/SummaryBoardPage.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/PopupPage.h"

void LeaveMatch::Ask(std::function<void()> leaving) {
    PopupPage::Open(PopupType::Confirm, {.Header = LanguageTools::LoadName("match_leave"),
                                         .Message = LanguageTools::LoadDescription("match_leave"),
                                         .ButtonText = LanguageTools::LoadName("yes"),
                                         .Confirm = [leaving = std::move(leaving)] {
                                             // Runs only once the player confirms, and before the
                                             // turn manager hears of the exit. The default is an
                                             // empty function, which must not be called.
                                             if (leaving) leaving();
                                             if (TurnBaseManager* turn = TurnBaseManager::Get()) turn->OnFixGameOver_bySelfExit();
                                         },
                                         .isLoss = true});
}

void LeaveMatch::GoBack() {
    LoadingPage::Outer().OnCloseScreen([] {
        // The match may be left from either page, so both are cleared before the arena is told to
        // exit.
        Page::Clear(engine::Ref<Page>(GameOverPage::Instant));
        Page::Clear(engine::Ref<Page>(SummaryBoardPage::Instant));
        if (ArenaManager::Instant) ArenaManager::Instant->OnExit({});
    });
}
