// The player's achievements. Each has tiers; the record holds how many were claimed.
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

    void Claim(const UserAchievementData&);  // the present tier was taken: the next one begins
    std::int32_t AchivementNotifCount() const;  // how many can be claimed

    static inline core::Above<void(const std::string& id)> CompletedAchievement;  // reported to the platform at each start
};
