// A player's own profile, where achievements are claimed.
#include "screens/social/PlayerProfilePage.h"

#include "engine/widgets/inside/Pick.h"
#include "flow/NoServer.h"
#include "player/tools/UtilsAchievement.h"
#include "player/views/Profile.h"
#include "player/views/Progression.h"
#include "screens/shared/bar/ResourcePage.h"
#include "shared/SharedScreen.h"

namespace {

// Opens the player's own profile and uses it through taps and keys: claiming achievements, editing
// the name and opening other pages above it. Waiting and Claimed read the achievement tools
// directly, so what the page does can be compared with the player's data. The tests let the bench
// run after each step before they look at the page again.
struct OwnProfilePage : SharedScreen {
    static std::int32_t Waiting() { return Owner::Tools()->Achievement->AchivementNotifCount(); }
    // Each claim raises the tier of one goal by one, so the sum over all goals grows by exactly
    // one per claim.
    static std::int32_t Claimed() {
        std::int32_t tiers = 0;
        for (const auto& goal : Owner::Tools()->Achievement->UserAchievementDatas()) tiers += goal.tier();
        return tiers;
    }
};

TEST_F(OwnProfilePage, AllFinishedGoalsCanBeClaimed) {
    // With nothing waiting, the loop below would be skipped and claiming would go untested.
    ASSERT_GT(Waiting(), 0);
    PlayerProfilePage* page = PlayerProfilePage::Open(Owner::User);
    bench.Run(0.5);
    bench.Tap("achievementTab");
    bench.Run(0.5);
    while (Waiting() > 0) {
        const std::int32_t before = Claimed();
        EXPECT_TRUE(page->t_notifAchievement->IsActive());
        bench.Tap("claim");  // the first one; its next tier may wait already
        // This has to be an ASSERT: if a tap claimed nothing, the number waiting would stay above
        // zero and the loop would never end.
        ASSERT_EQ(Claimed(), before + 1);
        bench.Run(0.5);
    }
    EXPECT_FALSE(page->t_notifAchievement->IsActive());
}

TEST_F(OwnProfilePage, ARefusedNameIsDroppedWhenItsFieldCloses) {
    PlayerProfilePage* page = PlayerProfilePage::Open(Owner::User);
    bench.Run(0.5);
    const std::string name = Owner::User->Profile->DisplayName();
    // The field is left in two ways, by a tap elsewhere and by escape. The second round also shows
    // that the refused "Al" is gone when the field opens again.
    for (const bool isTap : {true, false}) {
        bench.Tap("plate");
        bench.Run(0.2);
        EXPECT_EQ(page->self.ui_input->GetText(), name);
        page->self.ui_input->SetText("Al");
        bench.PressKey(engine::Key::enter);
        EXPECT_TRUE(page->self.ui_input->error->IsActive());
        isTap ? bench.Tap("tray") : bench.PressKey(engine::Key::escape);
        bench.Run(0.1);
        EXPECT_FALSE(page->self.ui_input->GetNode()->IsActive());
    }
    EXPECT_EQ(Owner::User->Profile->DisplayName(), name);
}

// Pages opened from it cover it, and it is as before once they have closed.
TEST_F(OwnProfilePage, GiftsPicturesAndFinishingMovesOpenAboveIt) {
    // It needs a name to last until the end of the test; a temporary would be gone after this
    // line.
    const NoServer noServer{bench};
    PlayerProfilePage* page = PlayerProfilePage::Open(Owner::User);
    bench.Run(0.5);
    // The spot is measured once, while nothing covers the page, and is asked about again after
    // each page opens and closes.
    const engine::Vec3 at = engine::Root::Get()->camera->ToScreen(page->self.btn_avatar->GetPosition());
    // Takes the topmost node under that spot and climbs to the page it belongs to, or gives null
    // if nothing is hit.
    const auto top = [&] {
        const auto hit = engine::PickAt({at.x, at.y}).node;
        return hit ? hit->GetAbove<Page>() : nullptr;
    };
    for (const char* button : {"btn_reward", "btn_avatar", "btn_finishHim"}) {
        SCOPED_TRACE(button);
        // From the second round on, this also checks that the page opened before has closed.
        EXPECT_EQ(top(), page);
        bench.Tap(button);
        bench.Run(0.5);
        ASSERT_NE(top(), page);
        ResourcePage::Instant->OnBack();
        bench.Run(0.5);
    }
    EXPECT_EQ(top(), page);
}

}  // namespace
