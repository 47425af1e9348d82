// His achievements. Each has tiers; what is saved is how many he has claimed.
#pragma once
#include "core/Above.h"
#include "player/OwnerTools.h"
#include "player/views/Progression.h"

class UtilsAchievement : public OwnerTools::ObjectUtility {
public:
    using UserAchievementData = User::Inspector::UserAchievementData;
    using List = std::vector<UserAchievementData>;

    ObjectUtility* Initialize(User::UserData&) override;
    const List& UserAchievementDatas() const;
    const UserAchievementData* GetAchievementData(std::string_view id) const;

    // First the reward of the present tier, then the claim, which begins the next one.
    void CollectRewards(const List&);
    void Claim(const UserAchievementData&);
    std::int32_t AchivementNotifCount() const;  // so many can be claimed

    static inline core::Above<void(const std::string& id)> CompletedAchievement;  // told to the platform at each start
};
