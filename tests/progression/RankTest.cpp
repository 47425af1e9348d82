// Ranks, seasons and boards.
#include "player/api/BucketProgression.h"
#include "player/views/Profile.h"
#include "player/views/Resource.h"
#include "player/views/Stat.h"
#include "screens/flow/FlowParts.h"
#include "screens/progression/rank/RankTirePage.h"
#include "screens/progression/rank/SeasonRewardPage.h"
#include "shared/SharedScreen.h"

namespace {

// Checks the rewards for ranks and for finished seasons, and the world board with the player's own
// row. Each test starts in December 2026 without season ranks, which are cleared both in the saved
// record and in the view made from it. Moving the clock to March 2027 ends that season and begins
// another.
struct Ranks : SharedScreen {
    Ranks() {
        bench.SetTime("2026-12-19 12:30:00");
        Owner::User->m_userproperty->GameData.Progression.SeasonRank.clear();
        Owner::User->Progression->SeasonRank.clear();
    }
    // The points must be stored first, because the season's rank is worked out from them.
    static void SetPoints(std::int32_t points) {
        Owner::Tools()->Stat->UpdateStat(User::Inspector::Stat::Key::RankExp, points);
        Owner::Tools()->SeasonRank->UpdateSeasonRank();
    }
    // The number on the cup for the present season. It leaves out bronze, so it can be lower than
    // what TakeAll() returns.
    static std::int32_t Waiting() {
        return Owner::Tools()->SeasonRank->CountRankRewards(Owner::Tools()->SeasonRank->GetAvalibleUserSeasonRank());
    }
    // Takes all rewards for new ranks on the page, and counts them.
    std::int32_t TakeAll() {
        RankTirePage::OpenAnew();
        bench.Run(0.5);
        RankDisplay& shown = *RankTirePage::Instant->rankDisplay;
        std::int32_t taken = 0;
        // Goes on until the claim button disappears. Coins and gems are added up because a rank
        // may pay in either.
        for (; shown.btn_claim->GetNode()->IsActive(); ++taken) {
            const std::int32_t coins = Owner::User->Resource->Coin(), gems = Owner::User->Resource->Gem();
            shown.OnCliamRankUp();
            EXPECT_GT(Owner::User->Resource->Coin() + Owner::User->Resource->Gem(), coins + gems);
        }
        return taken;
    }
};

TEST_F(Ranks, PayByTheHigherOfTheBestAndThePresentRank) {
    SetPoints(950);  // gold
    SetPoints(100);  // and down again
    // The best rank of the season counts, so the fall to 100 points doesn't cost the player silver
    // and gold.
    EXPECT_EQ(Waiting(), 2);
    EXPECT_EQ(TakeAll(), 3) << "bronze, which the cup doesn't count, silver and gold";
    EXPECT_EQ(Waiting(), 0);
    EXPECT_EQ(TakeAll(), 0);

    SetPoints(950);
    // The points are carried over, but the new season has no best rank yet. Here the present rank
    // must open the rewards.
    bench.SetTime("2027-03-05 12:00:00");  // a new season, without a match so far
    RankTirePage::OpenAnew();
    bench.Run(0.5);
    EXPECT_EQ(Waiting(), 2);
    EXPECT_EQ(TakeAll(), 3);
}

TEST_F(Ranks, ASeasonThatIsOverPaysOnceAndTheMenuWaitsForNobody) {
    SetPoints(950);
    const auto openMenu = [this] {
        FlowParts::Get().screens.ShowSeasonReward(Note("menu"));
        bench.Run(1);
    };
    openMenu();
    EXPECT_EQ(Story(), "menu ") << "it still runs";
    bench.SetTime("2027-03-05 12:00:00");
    openMenu();
    // The page of the finished season holds the menu back until it is closed or claimed.
    EXPECT_EQ(Story(), "");
    bench.Tap("back");
    bench.Run(1);
    EXPECT_EQ(Story(), "menu ");
    // Going back took nothing, so the reward is offered again.
    openMenu();
    const auto boxes = [] { return ItemBag::ItemBagData::GetItemBagData("box_toy")->UserItemBag(); };
    const std::int32_t before = boxes();
    SeasonRewardPage::Instant->OnClaimSeasonReward();
    bench.Run(1);
    EXPECT_EQ(boxes(), before + 1);
    EXPECT_EQ(Story(), "menu ");
    openMenu();
    // The season is paid by now, so the menu opens without the page.
    EXPECT_EQ(Story(), "menu ");
}

TEST_F(Ranks, ABoardThatDoesntAnswerStillShowsThePlayersOwnRow) {
    RankTirePage::OpenPage()->tab = "rank_world";
    bench.Run(0.5);
    WorldRankDisplay& world = *RankTirePage::Instant->worldrankDisplay;
    world.Load("winCount");
    // An empty board stands for a missing answer. The loading sign must go, and the player's row
    // shows the own wins with a dash for the place.
    world.Show("winCount", {});
    EXPECT_FALSE(world.t_loading->IsActive());
    EXPECT_NE(world.t_noData->text, "");
    EXPECT_EQ(world.obj_selfInLeaderboard->point->text, std::to_string(Owner::User->Stat->WinCount()));
    EXPECT_EQ(world.obj_selfInLeaderboard->worldrank->text, "–");

    using Profile = User::Model::Profile;
    WorldRankDisplay::Board board;
    for (std::int32_t i = 0; i < 50; ++i)
        board.push_back(
            {i, 5000 - i, Bucket::Profile::View(Profile{.PlayerID = std::to_string(i), .DisplayName = "[b]" + std::to_string(i)})});
    // Places count from zero, so index 30 is shown as 31. In the same way player "1" below is
    // shown in place 2.
    board[30].Profile = *Owner::User->Profile;
    world.Show("killCount", board);
    EXPECT_EQ(world.t_noData->text, "");
    EXPECT_EQ(world.obj_selfInLeaderboard->worldrank->text, "31");
    world.OnSelectCharacter("1");  // a player whose record can't be read
    bench.Run(1);
    EXPECT_EQ(world.obj_characterDetail->worldrank->text, "2");
    // The tag in the name stays as typed, and what the board knows is shown even though the
    // player's record can't be read.
    EXPECT_EQ(world.obj_characterDetail->playerName->text, "[b]1");
    EXPECT_TRUE(world.face->GetNode()->IsActive());
}

}  // namespace
