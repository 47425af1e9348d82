#include "screens/progression/StartProgression.h"

#include "screens/flow/FlowParts.h"
#include "screens/GamePages.h"
#include "screens/progression/daily/DailyLoginPage.h"
#include "screens/progression/levels/LevelRewardPage.h"
#include "screens/progression/missions/MissionPage.h"
#include "screens/progression/pass/BattlePassPage.h"

namespace {

// Part of the way into the menu: it goes on when the page has closed, however that was.
void ShowDailyLogin(const FlowParts::Done& done) {
    Page* page = DailyLoginPage::AutoCheckOpenDaily() ? DailyLoginPage::OpenPage() : nullptr;
    if (!page) return done();
    page->AfterClose.Add("menu", true, done);
}

}  // namespace

void StartProgression() {
    engine::AddBehaviourKinds<DailyLoginPage, DailyObj, LevelLadder, BattlePassPage, BattlePassCheckPointObj>();
    engine::AddBehaviourKinds<LevelRewardPage, LevelRewardObj, MissionPage, DailyMissionObj>();
    FlowParts::Get().screens.ShowDailyLogin = ShowDailyLogin;
    GamePages::OpenMissions = [] { return MissionPage::OpenPage(); };
    GamePages::CheckAndUpdateProgress = MissionPage::CheckAndUpdateProgress;
    GamePages::OpenLevelReward = [] { return LevelRewardPage::OpenPage(); };
    GamePages::OpenBattlePass = [] { return BattlePassPage::OpenPage(); };
}
