/*
 * Makes one view for each row of the achievement table and keeps the claims in the record, as a
 * number under each achievement's ID. Initialize has to run first, since lookups and the count of
 * claimable ones go through the list it fills.
 */
#include "player/tools/UtilsAchievement.h"

#include <algorithm>

#include "player/record/UserProperty.h"

OwnerTools::ObjectUtility* UtilsAchievement::Initialize(User::UserData& user) {
    ObjectUtility::Initialize(user);
    List& all = user.Progression->Achievements;
    for (const Mission::AchievementData* row : Mission::AchievementData::AchievementDatas.All()) {
        all.emplace_back(*row, user);
        if (user.isOwner() && row->MaxTier() > 0 && all.back().isClaimed()) CompletedAchievement(row->ID);
    }
    return this;
}

const UtilsAchievement::List& UtilsAchievement::UserAchievementDatas() const { return m_userData->Progression->Achievements; }
const UtilsAchievement::UserAchievementData* UtilsAchievement::GetAchievementData(std::string_view id) const {
    for (const UserAchievementData& one : UserAchievementDatas())
        if (one.achievementID() == id) return &one;
    return nullptr;
}

// Adds one to the stored number without looking at the progress, so the caller checks first that
// the tier can be claimed.
void UtilsAchievement::Claim(const UserAchievementData& one) {
    modify();
    Service::NodeBooking(m_userProperty().GameData.Progression.Achievement).AddValue(one.achievementID(), 1);
}
std::int32_t UtilsAchievement::AchivementNotifCount() const {
    return std::int32_t(
        std::ranges::count(UserAchievementDatas(), UserAchievementData::claimingStatus::canclaim, &UserAchievementData::GetClaimingStatus));
}
