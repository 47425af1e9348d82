// Both ladders: of the player's levels, and of the pass.
#include "engine/Random.h"
#include "player/api/BucketProgression.h"
#include "player/api/BucketShop.h"
#include "player/views/Profile.h"
#include "screens/progression/levels/LevelRewardPage.h"
#include "screens/progression/pass/BattlePassPage.h"
#include "shared/SharedScreen.h"

namespace {

// Drives the two pages that show a LevelLadder, the level rewards and the pass, and checks their
// jump buttons, what can be claimed and what a claim changes. The tests alter the player's record
// through Owner, open the page, and let the bench run before they read what is shown. The clock is
// set before each test, because deadlines and the running season depend on it.
struct Ladders : SharedScreen {
    Ladders() { bench.SetTime("2026-12-19 12:30:00"); }
    // Writes the back and the onward button as text, with "- " for a hidden one. "12 30 " offers
    // the way back to level 12 and on to 30.
    static std::string Jumps(const LevelLadder& ladder) {
        std::string shown;
        for (const Obj* button : {ladder.obj_help_first.Get(), ladder.obj_help_last.Get()})
            shown += button->GetNode()->IsActive() ? button->label_count->text + ' ' : "- ";
        return shown;
    }
    // Gives the player just the experience at which the level begins. The level must have a row in
    // the table.
    void SetLevel(std::int32_t level) { Owner::Tools()->Progression->SetUserExp(PlayerProgressData::GetByLv(level)->Exp); }
};

TEST_F(Ladders, LeadBackToThePlayersLevelAndOnToTheNextMultipleOfTen) {
    SetLevel(12);
    LevelRewardPage* page = LevelRewardPage::OpenPage();
    bench.Run(0.5);
    const LevelLadder& ladder = *page->ladder;
    EXPECT_EQ(Jumps(ladder), "- 20 ");
    page->ladder->OnMoveToLast();
    bench.Run(2);
    // The first jump went from 12 to 20. From there 30 is the next ten, and the player's own level
    // is now out of sight, so the way back appears.
    EXPECT_EQ(Jumps(ladder), "12 30 ");
    page->ladder->MovetoLevel(50);
    bench.Run(2);
    EXPECT_EQ(Jumps(ladder), "12 - ");
    page->ladder->OnMoveToFirst();
    bench.Run(2);
    EXPECT_EQ(Jumps(ladder), "- 20 ");
}

// After scrolling, the cell of the chosen level shows another one.
TEST_F(Ladders, TheChosenLevelStaysChosenWhileItsCellShowsOthers) {
    SetLevel(30);
    LevelRewardPage* page = LevelRewardPage::OpenPage();
    page->Select(25);
    bench.Run(0.5);
    page->ladder->MovetoLevel(50);
    bench.Run(2);
    // The claim must go to level 25, chosen before the scrolling, and not to what its cell shows
    // now. Level 30 staying open proves that nothing else was taken.
    page->OnCliam();
    EXPECT_FALSE(Owner::Tools()->Progression->IsCanClaimLevelReward(25));
    EXPECT_TRUE(Owner::Tools()->Progression->IsCanClaimLevelReward(30));
    EXPECT_TRUE(page->obj_claim->IsActive());
}

// Whatever the record says, a button can be pressed exactly when its claim brings something.
TEST_F(Ladders, ButtonsAndClaimsAgree) {
    LevelRewardPage* page = LevelRewardPage::OpenPage();
    bench.Run(0.5);
    for (int round = 0; round < 200; ++round) {
        SetLevel(engine::RandomWhole(1, 51));
        // The account is up to 20 days old, or has no creation time at all, so bonuses are met
        // before, after and without a deadline.
        Owner::User->m_userproperty->Profile.CreateAt =
            engine::RandomWhole(0, 9) ? Service::Time::TimeServer::master.UnixTime() - engine::RandomWhole(0, 20 * 86400) : 0;
        const std::int32_t level = engine::RandomWhole(0, 2) ? engine::RandomWhole(1, 4) * 5 : engine::RandomWhole(2, 51);
        page->Select(level);
        const ProgressData* row = PlayerProgressData::GetByLv(level);
        const auto isOpen = [](const engine::Button& button) { return button.GetNode()->IsActive() && button.isEnabled; };
        // Both buttons are read before either claim, because a claim changes the record they were
        // drawn from.
        const bool isReward = isOpen(*page->btn_levelClaim), isBonus = isOpen(*page->btn_missionButton);
        EXPECT_EQ(isReward, bool(Bucket::UserProgression::CliamLevelUpReward(row))) << level;
        EXPECT_EQ(isBonus, bool(Bucket::UserProgression::CliamLevelUpMissionReward(row))) << level;
        // Forgets the claims in every twentieth round. Otherwise nearly all levels would end up
        // claimed; in between, repeated levels test that a second claim brings nothing.
        if (round % 20 == 0) {
            Owner::User->m_userproperty->GameData.Progression.LevelCliamsReward.clear();
            Owner::User->m_userproperty->GameData.Progression.LevelMissionCliamsReward.clear();
        }
    }
}

TEST_F(Ladders, AClaimedBonusHasNoDeadline) {
    SetLevel(6);
    Owner::User->m_userproperty->Profile.CreateAt = Service::Time::TimeServer::master.UnixTime() - 60 * 3600;  // the last of three days
    LevelRewardPage* page = LevelRewardPage::OpenPage();
    page->Select(5);
    bench.Run(0.5);
    // Three days are 72 hours and 60 of them have passed, so 12 hours are left.
    EXPECT_NE(page->lb_missionDetail->text.find("12:00:00"), std::string::npos);
    page->OnCliamMission();
    bench.Run(0.5);
    EXPECT_EQ(page->lb_missionDetail->text, LanguageTools::LoadName("claimed"));
}

TEST_F(Ladders, ThePassBringsItsRewardsOnceAndThePaidOnesAfterThePurchase) {
    const BattlePassSeasonInfo& season = *BattlePassSeasonInfo::GetAvalibleBattlePassInfo();
    UtilsBattlePass& pass = *Owner::Tools()->BattlePass;
    pass.SetBattlePassPoint(season, 0);
    BattlePassPage::OpenPage();
    bench.Run(0.5);
    EXPECT_EQ(BattlePassPage::Instant->ui_textBPLevel->text, "0");
    EXPECT_EQ(Jumps(*BattlePassPage::Instant->ladder), "- 10 ");
    pass.SetBattlePassPoint(season, 100);
    // Opened again so that the page shows the new points.
    BattlePassPage::OpenPage();
    bench.Run(0.5);
    EXPECT_EQ(pass.GetNotifCountCanClaim(season), 2);
    bench.Tap("free/icon");
    EXPECT_EQ(pass.GetNotifCountCanClaim(season), 1);
    bench.Tap("free/icon");  // the same one again
    EXPECT_EQ(pass.GetNotifCountCanClaim(season), 1);
    bench.Tap("buy");
    bench.Run(0.5);
    bench.Tap("yes");
    bench.Run(0.5);
    EXPECT_TRUE(pass.IsPremium(season));
    // One free reward was still waiting, and the purchase opens two paid ones: 1 + 2 = 3.
    EXPECT_EQ(pass.GetNotifCountCanClaim(season), 3);
    bench.Tap("premium/claim");
    EXPECT_EQ(pass.GetNotifCountCanClaim(season), 2);
    // The season just bought is in this list too, so a second purchase of it must fail like the
    // others.
    for (const BattlePassSeasonInfo* other : BattlePassSeasonInfo::BattlePassInfos.All())
        EXPECT_FALSE(Bucket::UserShopping::BuyBattlePassPremium(*other)) << "it is over, still to come, or already owned";
}

}  // namespace
