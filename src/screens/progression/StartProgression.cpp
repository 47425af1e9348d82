/*
 * Wires the progression screens into the program: it makes their behaviours known to the engine,
 * starts the festival hooks and gives the menu flow its two page openers. An opener receives a
 * callback and either calls it at once, when there is no page to show, or ties it to the closing
 * of the page it opened. The flow therefore continues either way.
 */
#include "screens/progression/StartProgression.h"

#include "screens/flow/FlowParts.h"
#include "screens/progression/daily/DailyLoginPage.h"
#include "screens/progression/festivals/FestivalManager.h"
#include "screens/progression/levels/LevelRewardPage.h"
#include "screens/progression/missions/AchievementContent.h"
#include "screens/progression/missions/MissionPage.h"
#include "screens/progression/pass/BattlePassPage.h"
#include "screens/progression/pass/BattlePassWidget.h"
#include "screens/progression/rank/RankTirePage.h"
#include "screens/progression/rank/SeasonRewardPage.h"
#include "screens/progression/rank/SeasonalRankWidget.h"

namespace {

// Pages on the way into the menu, which continues once they have closed.
void GoOnAfter(Page* page, const FlowParts::Done& done) {
    // Nothing to show still counts as finished: without this call a flow waiting for done would
    // stop here.
    if (!page) return done();
    page->AfterClose.Add("menu", true, done);
}
void ShowSeasonReward(const FlowParts::Done& done) {
    GoOnAfter(SeasonRewardPage::GetSeason() ? SeasonRewardPage::OpenPage() : nullptr, done);
}
void ShowDailyLogin(const FlowParts::Done& done) {
    // The check comes first, so that no page is opened on a day that has nothing to offer.
    GoOnAfter(DailyLoginPage::AutoCheckOpenDaily() ? DailyLoginPage::OpenPage() : nullptr, done);
}

}  // namespace

void StartProgression() {
    engine::AddBehaviourKinds<DailyLoginPage, DailyObj, LevelLadder, BattlePassPage, BattlePassCheckPointObj>();
    engine::AddBehaviourKinds<LevelRewardPage, LevelRewardObj, MissionPage, DailyMissionObj, AchievementContent, AchievementObj>();
    engine::AddBehaviourKinds<RankTirePage, RankDisplay, WorldRankDisplay, WorldRankRow, RewardInfoDisplay, SeasonRankRow, SeasonPiece>();
    engine::AddBehaviourKinds<SeasonRewardPage, SeasonalRankWidget, BattlePassWidget>();
    FestivalManager::Start();
    FlowParts::Get().screens.ShowSeasonReward = ShowSeasonReward;
    FlowParts::Get().screens.ShowDailyLogin = ShowDailyLogin;
}
