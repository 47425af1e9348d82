// A player's own profile: what he has reached is claimed there.
#include "screens/social/PlayerProfilePage.h"

#include "player/tools/UtilsAchievement.h"
#include "player/views/Progression.h"
#include "shared/SharedScreen.h"

namespace {

struct ProfileOfHis : SharedScreen {
    static std::int32_t Waiting() { return Owner::Tools()->Achievement->AchivementNotifCount(); }
    static std::int32_t Claimed() {
        std::int32_t tiers = 0;
        for (const auto& goal : Owner::Tools()->Achievement->UserAchievementDatas()) tiers += goal.tier();
        return tiers;
    }
};

TEST_F(ProfileOfHis, GoalsGiveWhatTheyBringUntilNoneWaits) {
    ASSERT_GT(Waiting(), 0);
    PlayerProfilePage* page = PlayerProfilePage::Open(Owner::User);
    bench.Run(0.5);
    bench.Tap("achievementTab");
    bench.Run(0.5);
    while (Waiting() > 0) {
        const std::int32_t before = Claimed();
        EXPECT_TRUE(page->t_notifAchievement->IsActive());
        bench.Tap("claim");  // the first one; its next tier may wait already
        ASSERT_EQ(Claimed(), before + 1);
        bench.Run(0.5);
    }
    EXPECT_FALSE(page->t_notifAchievement->IsActive());
}

}  // namespace
