// The board of missions: dealt in the menu, claimed on its page.
#include "screens/progression/missions/MissionPage.h"

#include <set>

#include "player/views/Resource.h"
#include "shared/SharedScreen.h"

namespace {

// Follows the board of missions from its dealing in the menu, through the claims on its page, to
// the harder board after it. Menu() does what entering the menu does: it deals a board when one is
// due and leaves a running one alone. Rate() tells how hard the board is, and rises only after a
// cleared board was closed.
struct Missions : SharedScreen {
    UtilMission& Tools() { return *Owner::Tools()->Mission; }
    void Menu() { MissionPage::CheckAndUpdateProgress(); }
    // Progress counts from StartValue, so a start far below the present value finishes each
    // mission without a match.
    void FinishAll() {
        for (const auto& mission : Tools().MissionDatas()) mission.Raw().StartValue = -1000;
    }
    std::int32_t Rate() { return Owner::User->Progression->Mission.MissionRate(); }
};

TEST_F(Missions, AreDealtInTheMenuButNotBeforeTheyAreOpen) {
    Tools().ResetPerDay();
    Owner::Tools()->Progression->SetUserExp(0);
    Menu();
    EXPECT_TRUE(Tools().MissionDatas().empty());
    EXPECT_EQ(Rate(), 0) << "an empty board is not a cleared one";
    Owner::Tools()->Progression->SetUserExp(1000);
    Menu();
    EXPECT_EQ(Tools().MissionDatas().size(), 5u);
    const auto first = Tools().MissionDatas().front();
    Menu();
    // A second visit to the menu must not deal again, or missions under way would be lost.
    EXPECT_EQ(Tools().MissionDatas().front(), first);
}

TEST_F(Missions, AHarderBoardFollowsOnceAClearedOneIsClosed) {
    FinishAll();
    MissionPage::OpenPage();
    bench.Run(0.5);
    while (Tools().MissionNotifCount() > 0) {
        const std::int32_t waiting = Tools().MissionNotifCount(), coins = Owner::User->Resource->Coin();
        bench.Tap("claim");  // the first one
        EXPECT_GT(Owner::User->Resource->Coin(), coins);
        // An assertion, not an expectation: if a tap claimed nothing, the loop would never end.
        ASSERT_EQ(Tools().MissionNotifCount(), waiting - 1);
        bench.Run(0.5);
        if (engine::FindNode("yes")) bench.Tap("yes");  // several rewards are shown on cards
        bench.Run(0.5);
    }
    // Claiming everything doesn't raise the rate yet; that takes the closed page and the next
    // Menu().
    EXPECT_EQ(Rate(), 0);
    EXPECT_TRUE(MissionPage::Instant->ui_btClaimBonus->isEnabled);
    MissionPage::Instant->OnClaimBonus();
    EXPECT_FALSE(MissionPage::Instant->ui_btClaimBonus->isEnabled);
    MissionPage::Instant->onClose();
    bench.Run(0.5);
    Menu();
    EXPECT_EQ(Rate(), 1);
    EXPECT_FALSE(Tools().MissionDatas().front().IsClaimed());
}

TEST_F(Missions, EachDayDrawsItsBonus) {
    std::set<std::int32_t> drawn;
    // The bonus is drawn by chance, so 60 days are given for each one to turn up at least once.
    for (int day = 0; day < 60; ++day) {
        Tools().ResetPerDay();
        drawn.insert(Owner::User->Progression->Mission.RewardIndex());
    }
    EXPECT_EQ(drawn.size(), Mission::MissionData::GetMissionBonusRewardData().size());
}

}  // namespace
