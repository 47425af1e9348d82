/*
 * Turns one achievement into a card with its name, tier, progress and reward. The claiming status
 * drives nearly all of it: whether numbers or a word are shown, how strongly the card is painted
 * and whether it can be claimed. A claim goes up to the AchievementContent above the card, whose
 * callback decides how it is carried out.
 */
#include "screens/progression/missions/AchievementObj.h"

#include "engine/widgets/Piece.h"
#include "foundation/text/function_string.h"
#include "gamedata/language/LanguageTools.h"
#include "screens/progression/missions/AchievementContent.h"

void AchievementObj::Init(const User::Inspector::UserAchievementData& achievement, bool isOwner) {
    using Status = User::Inspector::UserAchievementData::claimingStatus;
    userdata.emplace(achievement);
    const Mission::AchievementData& row = *achievement.AchievementData();
    const Status status = achievement.GetClaimingStatus();
    const bool isDone = status != Status::inprogress;
    // The stored tier counts what is behind the player. A tier of 2 shows as 3 while there is more
    // to earn or claim, and stays 2 once the status is claimed.
    const std::int32_t tier = achievement.tier(), shown = status == Status::claimed ? tier : tier + 1;
    ui_imgIcon->texture = row.DisplayIcon();
    lb_name->text = row.Name();
    if (shown > 1) lb_name->text += " (" + LanguageTools::LoadName("lv", "level", std::to_string(shown)) + ')';

    const MemoRequestData goal = achievement.requestData();
    const auto write = [](double number) { return function_string::WithGroups(std::int64_t(number)); };
    lb_progress->text = isDone ? LanguageTools::LoadName("completed") : write(goal.Progress()) + " / " + write(goal.MaxValue);
    ui_imgProgress->SetValue(isDone ? 1 : engine::Clamp01(goal.PercentToComplete()));
    ui_content->SetAlpha(status == Status::claimed ? 0.5f : 1);

    const GameReward::RewardData* reward = achievement.reward();
    const bool isOpen = isOwner && status == Status::canclaim;
    t_reward->SetActive(isOwner && reward && status != Status::claimed);
    ui_imgRewardIcon->texture = reward ? reward->Information().Icon() : nullptr;
    lb_rewardAmount->text = reward ? write(reward->Amount) : "";
    bt_claim->GetNode()->SetActive(isOpen);
    GetNode()->Get<engine::Piece>()->ring = isOpen ? 8 : 0;
}

void AchievementObj::OnClaim() {
    GetNode()->GetAbove<AchievementContent>()->claim(*userdata, engine::Bound(this, [this] { Init(*userdata, true); }));
}
