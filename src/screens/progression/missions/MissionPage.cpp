/*
 * Deals the daily missions, shows them with their bonus and chests, and takes the claims. The
 * board itself lives in the player's mission tools; the page reads it anew at each refresh and
 * keeps no copy. The menu calls the static CheckAndUpdateProgress, which may deal a board without
 * the page being open. A claim redraws what it changed but deals nothing, so a finished board
 * stays in view for now.
 */
#include "screens/progression/missions/MissionPage.h"

#include "foundation/scene/GameObj.h"
#include "foundation/text/function_string.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "player/api/BucketProgression.h"
#include "player/tools/AllTools.h"
#include "player/views/Record.h"
#include "screens/flow/GameUtility.h"
#include "screens/menu/NavigationBar.h"
#include "screens/frontend/platform/PlatformBehaviour.h"
#include "screens/progression/festivals/FestivalManager.h"
#include "screens/shared/Claims.h"
#include "screens/shared/bar/ResourcePage.h"
#include "ui/lists/FillList.h"
#include "ui/widgets/TimeCountDown.h"

using User::Inspector::UserMissionData;

// Deals a board if there are fewer missions than places, then replaces it if every mission on it
// is claimed. A board with one unclaimed mission is left alone, so calling this often does no harm
// to progress.
void MissionPage::GenerateMission() {
    if (!FeatureUnlocking::isUnlockedMission()) return;  // an empty board would count as done
    UtilMission& tools = *Owner::Tools()->Mission;
    const std::int32_t places = std::int32_t(GameConfigData::missionConfig.max_missionpertimes);
    if (std::int32_t(tools.MissionDatas().size()) < places) tools.GenerateMissions(places, false);
    // all_of is true for an empty list, so emptiness is tested first; otherwise a failed deal
    // would raise the rate.
    if (tools.MissionDatas().empty() || !std::ranges::all_of(tools.MissionDatas(), &UserMissionData::IsClaimed)) return;
    tools.AddMissionRate();
    tools.GenerateMissions(places, true);
}

void MissionPage::CheckAndUpdateProgress() {
    if (!Owner::User) return;
    // While the page is active, no new board is dealt, so the missions don't change under the
    // player's eyes.
    if (!Instant || !Instant->isPageActive()) GenerateMission();
    NavigationBar::UpdateNotifOnMenu(MenuType::mission, Owner::Tools()->Mission->MissionNotifCount());
    using Status = User::Inspector::UserAchievementData::claimingStatus;
    // An achievement is reported again at each call for as long as it waits to be claimed, so the
    // receiver has to cope with repeats.
    for (const auto& each : Owner::User->Progression->Achievements)
        if (each.GetClaimingStatus() == Status::canclaim) PlatformService::Behaviour::Current().CompletedAchievement(each.achievementID());
}

// The board is dealt before the refreshes, which only read it. The countdown and the start of a
// new day run this again, so each step must bear being repeated on an open page.
void MissionPage::OnInit() {
    if (!Owner::User) return ClosePage();
    GenerateMission();
    NavigationContainer::Open(*this, navigationContainerData);
    ResourcePage::OpenPage(layer::ContentPage, ResourcePage::Style::OnlyResourse,
                           {GameResource::ResourceType::Coin, GameResource::ResourceType::Gem});
    RefreshMissionObjs();
    RefreshBonusMission();
    InitChestBox();
    CheckAndUpdateProgress();
}

// Places the chests below the bonus, as wide as it is: four are narrower than three.
void MissionPage::InitChestBox() {
    FestivalManager::OnChestList(chestObjs);
    // Init runs once on each chest as part of the counting, so this line can't be dropped even if
    // the count were known. Chests whose Init returns false don't add to the count.
    const auto count = std::ranges::count_if(chestObjs, [](const auto& chest) { return chest->Init(); });
    constexpr int space = 700;
    const int width = count > 3 ? 166 : 218;
    for (const auto& chest : chestObjs) chest->GetNode()->Get<engine::Widget>()->SetSize(width, 366);
    // The first and last chest together span 700. Four chests of 166 stand (700 - 166) / 3 = 178
    // apart, three of 218 stand 241 apart. With fewer than three the divisor stays 2, which keeps
    // that spacing and avoids a division by zero for a single chest.
    chests->cellWidth = float(space - width) / float(count > 3 ? count - 1 : 2);
    chests->GetNode()->SetLocalPosition({float(width / 2 - space - 40), 219, 0});
    chests->LayOut();
}

// What can be claimed comes first, what is done last.
void MissionPage::RefreshMissionObjs() {
    // Sorting works on a separate list, so the order in the player's tools stays as dealt;
    // missions with the same key keep that order here.
    std::vector<UserMissionData> missions = Owner::Tools()->Mission->MissionDatas();
    std::ranges::stable_sort(missions, {}, [](const UserMissionData& each) {
        return each.IsClaimed() ? 2 : each.requestData().isCompleted() ? 0 : 1;
    });
    FillList(*ui_grid, pBar, missions, [](DailyMissionObj& row, const UserMissionData& each) { row.Init(each); });
}

void MissionPage::RefreshBonusMission() {
    const auto& mine = Owner::User->Progression->Mission;
    // At least 1, because the bar divides by it.
    const std::int32_t price = std::max(GameConfigData::missionBonus.max_bonuspoint, 1);
    const bool isFull = Owner::Tools()->Mission->IsBonusFull();
    const auto reward = mine.BonusReward();
    ui_imgReward->texture = reward ? reward->Information().Icon() : nullptr;
    rewardName->text = reward ? reward->Information().Name() + ' ' + function_string::Times(reward->Amount) : "";
    rewardGround->paint = engine::Load<engine::Paint>(isFull ? "sun" : "well");
    ui_textProgress->text = std::to_string(mine.BonusPoint()) + " / " + std::to_string(price);
    ui_imgProgressBar->SetValue(engine::Clamp01(float(mine.BonusPoint()) / float(price)));
    ui_btClaimBonus->isEnabled = isFull && reward;
    const auto show = [label = ui_textTimeExpire](const std::string& left) {
        if (label) label->text = LanguageTools::LoadDescription("mission_new", {left});
    };
    TimeCountDown::InitOnUpdateTimeExpire(
        ui_textTimeExpire->GetNode(), Owner::User->Record->DailyLogin().TimeReset(), show,
        engine::Bound(this, [this] { GameUtility::StartNewDay(engine::Bound(this, [this] { OnInit(); })); }));
}

void MissionPage::ClaimMission(const UserMissionData& mission) {
    // Both parts are redrawn, since a claimed mission moves to the end of the board and may add to
    // the bonus.
    Claims::Take(*this, Bucket::UserProgression::CliamMission(mission), [this](const Claims::Given&) {
        RefreshMissionObjs();
        RefreshBonusMission();
    });
}
void MissionPage::OnClaimBonus() {
    Claims::Take(*this, Bucket::UserProgression::ClaimBonusMission(), [this](const Claims::Given&) { RefreshBonusMission(); });
}

std::vector<Page::Sample> MissionPage::GetSamples() {
    return {{}, {"full", [] { Owner::Tools()->Mission->AddBonusPoint(GameConfigData::missionBonus.max_bonuspoint); }}};
}
