/*
 * Sorts a copy of a player's achievements by completion and status, then gives it to a list whose
 * callback fills one AchievementObj per row.
 */
#include "screens/progression/missions/AchievementContent.h"

#include "player/UserData.h"

using User::Inspector::UserAchievementData;

void AchievementContent::Init(User::UserData& player, Claim take) {
    claim = std::move(take);
    std::vector<UserAchievementData> all = player.Progression->Achievements;
    std::ranges::stable_sort(all, std::greater(), [](const UserAchievementData& each) { return each.requestData().PercentToComplete(); });
    // Being stable, this sort groups by status and keeps the completion order within each group.
    std::ranges::stable_sort(all, {}, &UserAchievementData::GetClaimingStatus);
    reuseScrollViewFixSize->Init(std::int32_t(all.size()), [all, isOwner = player.isOwner()](engine::Node& cell, std::int32_t row) {
        cell.Get<AchievementObj>()->Init(all[std::size_t(row)], isOwner);
    });
}
