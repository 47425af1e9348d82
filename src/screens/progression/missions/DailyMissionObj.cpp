/*
 * Fills one row of the mission board and passes its claim up to the MissionPage above it. A row is
 * in one of three states, and exactly one of way, bt_claim and done is visible for them.
 */
#include "screens/progression/missions/DailyMissionObj.h"

#include "core/NumberText.h"
#include "foundation/text/function_string.h"
#include "screens/progression/missions/MissionPage.h"
#include "ui/lists/FillList.h"

void DailyMissionObj::Init(const User::Inspector::UserMissionData& mission) {
    userMissionData = mission;
    const Mission::MissionData& row = *mission.MissionData();
    ui_imgIcon->texture = mission.DisplayIcon();
    lb_name->text = mission.DisplayName();
    lb_bonusPoint->text = '+' + std::to_string(row.BonusPoint);
    FillList(*rewardContainer, obj_missionReward, row.Rewards(), [](Obj& chip, const GameReward::RewardData& reward) {
        chip.icon->texture = reward.Information().Icon();
        chip.label_count->text = function_string::WithGroups(reward.Amount);
    });

    const MemoRequestData goal = mission.requestData();
    const auto number = [](double value) { return std::to_string(std::int64_t(value)); };
    // A goal without a value has nothing to divide by, so it reads 1 / 1 with a full bar. Progress
    // 3 of 5 reads 3 / 5 and fills 0.6.
    lb_progress->text = goal.Value > 0 ? number(goal.Progress()) + " / " + number(goal.Value) : "1 / 1";
    ui_imgProgress->SetValue(goal.Value > 0 ? engine::Clamp01(float(goal.Progress() / goal.Value)) : 1);

    // isOpen excludes claimed missions, because a claimed one still has a completed goal.
    const bool isClaimed = mission.IsClaimed(), isOpen = !isClaimed && goal.isCompleted();
    GetNode()->Get<engine::Piece>()->ring = isOpen ? 8 : 0;
    content->SetAlpha(isClaimed ? 0.5f : 1);
    way->SetActive(!isClaimed && !isOpen);
    bt_claim->GetNode()->SetActive(isOpen);
    done->SetActive(isClaimed);
}

void DailyMissionObj::OnClaim() { GetNode()->GetAbove<MissionPage>()->ClaimMission(userMissionData); }
