#include "screens/hud/end/LeaveMatch.h"

#include "gamedata/language/LanguageTools.h"
#include "match/turn/TurnBaseManager.h"
#include "ui/popups/PopupPage.h"

void LeaveMatch::OnQuitGame() {
    PopupPage::Open(PopupType::Confirm, {.Header = LanguageTools::LoadName("match_leave"),
                                         .Message = LanguageTools::LoadDescription("match_leave"),
                                         .ButtonText = LanguageTools::LoadName("yes"),
                                         .Confirm = [] {
                                             if (TurnBaseManager* turn = TurnBaseManager::Get()) turn->OnFixGameOver_bySelfExit();
                                         },
                                         .isLoss = true});
}
