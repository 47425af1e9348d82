/*
 * Fills the menu's panel for the pass, or hides it when there is no player, no season or no free
 * level. Init reads everything afresh, so it has to be called again after points or claims change.
 */
#include "screens/progression/pass/BattlePassWidget.h"

#include "gamedata/language/LanguageTools.h"
#include "player/tools/UtilsBattlePass.h"

void BattlePassWidget::Init() {
    const BattlePassSeasonInfo* season = Owner::User ? BattlePassSeasonInfo::GetAvalibleBattlePassInfo() : nullptr;
    GetNode()->SetActive(season && !season->BP_FreemiumDatas().empty());
    if (!GetNode()->IsActiveSelf()) return;
    UtilsBattlePass& tools = *Owner::Tools()->BattlePass;
    // CreatedBook runs first, so the player's record is in place before the waiting rewards are
    // counted.
    const std::int32_t points = tools.CreatedBook(*season).BattlePassPoint(), waiting = tools.GetNotifCountCanClaim(*season);
    passLevel->text = LanguageTools::LoadName("lv", "level", std::to_string(tools.GetCurrentBPData(*season)->BPLevel));
    bar->SetValue(tools.IsMaxBPLevel(*season) ? 1 : tools.GetPercentBPLevelUp(*season, points));
    ui_textNotifCount->text = std::to_string(waiting);
    ui_textNotifCount->GetNode()->GetParent()->SetActive(waiting > 0);
}
