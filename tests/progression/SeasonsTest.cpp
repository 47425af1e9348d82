// Two seasons of a player who plays, claims, leaves and restarts at random.
#include <ctime>
#include <set>

#include "engine/Random.h"
#include "player/api/BucketProgression.h"
#include "player/views/Record.h"
#include "player/views/Stat.h"
#include "screens/flow/FlowParts.h"
#include "screens/progression/daily/DailyLoginPage.h"
#include "screens/progression/missions/MissionPage.h"
#include "screens/progression/pass/BattlePassPage.h"
#include "screens/progression/rank/RankTirePage.h"
#include "screens/progression/rank/SeasonRewardPage.h"
#include "shared/SharedScreen.h"

namespace {

// Lives through 200 days of chance and checks that no reward comes twice and that the menu opens
// each time. A day sets the clock, opens the menu and changes the points; some days also claim
// everything, restart or open the menu again. All rewards are noted by key in one set, given,
// which lies outside the player's record. A claim that got lost in a restart therefore shows up as
// a reward that came twice.
struct TwoSeasons : SharedScreen {
    // Restart() puts its own user data in place, which must not reach the next test.
    ~TwoSeasons() override { User::UserData::Clear(); }

    std::set<std::string> given;
    // Notes a reward only when it was really given, so one that was passed over may still come
    // later. insert() reports false for a key it already holds.
    void Once(const std::string& what, bool isGiven) {
        if (isGiven) {
            EXPECT_TRUE(given.insert(what).second) << what << " came twice";
        }
    }
    // The game was killed, and reads what it had saved.
    static void Restart() {
        const auto read = std::make_shared<User::UserProperty>();
        // The record goes through JSON into a new object, so whatever isn't written there is lost,
        // as it would be in a real restart.
        core::FromJson(core::ToJson(*Owner::User->m_userproperty), *read, {.file = "record"});
        User::UserData::Make(read, true);
    }
    void CloseAll() {
        // Walks over a copy, because closing a page may change the list.
        for (const auto& page : std::vector(Page::Pages))
            if (page && page->isPageActive()) page->onClose();
        bench.Run(0.2);
    }

    void OpenMenu(std::int32_t day) {
        Bucket::UserProgression::DailyReset();
        FlowParts::Get().screens.ShowSeasonReward(Note("season"));
        bench.Run(0.1);
        if (SeasonRewardPage::Instant) {
            // The ID is copied before the claim, because afterwards GetSeason() may be null or
            // name another season. Either one means that this season was paid.
            const std::string season = SeasonRewardPage::GetSeason()->ID;
            if (engine::RandomWhole(0, 2)) SeasonRewardPage::Instant->OnClaimSeasonReward();
            Once(season, !SeasonRewardPage::GetSeason() || SeasonRewardPage::GetSeason()->ID != season);
        }
        CloseAll();
        // Claimed or just closed, the page must let the menu go on, and only once.
        EXPECT_EQ(Story(), "season ") << day;
        FlowParts::Get().screens.ShowDailyLogin(Note("gift"));
        bench.Run(0.1);
        // Read before the claim. When the menu opens a second time on a day whose gift was taken,
        // this is false and nothing is noted.
        const bool isWaiting = !Owner::User->Record->DailyLogin().IsClaim();
        if (DailyLoginPage::Instant && engine::RandomWhole(0, 3)) DailyLoginPage::Instant->OnClaim();
        Once("day " + std::to_string(day), isWaiting && Owner::User->Record->DailyLogin().IsClaim());
        CloseAll();
        EXPECT_EQ(Story(), "gift ") << day;
        MissionPage::CheckAndUpdateProgress();
    }
    void Play() {
        // The points are drawn anew and not added up, so the rank jumps both up and down within a
        // season.
        Owner::Tools()->Stat->UpdateStat(User::Inspector::Stat::Key::RankExp, engine::RandomWhole(0, 2600));
        Owner::Tools()->SeasonRank->UpdateSeasonRank();
        if (const auto* pass = BattlePassSeasonInfo::GetAvalibleBattlePassInfo())
            Owner::Tools()->BattlePass->AddBattlePassPoint(*pass, engine::RandomWhole(0, 12));
    }
    // Everything that the badges of the ticket and the cup count can be claimed.
    void ClaimAll() {
        UtilsBattlePass& pass = *Owner::Tools()->BattlePass;
        if (const auto* season = BattlePassSeasonInfo::GetAvalibleBattlePassInfo()) {
            BattlePassPage::OpenPage();
            bench.Run(0.05);
            // The paid track is opened before the count is taken, so its rewards are part of it.
            if (engine::RandomWhole(0, 20) == 0) pass.ActivePremium(*season);
            std::int32_t counted = pass.GetNotifCountCanClaim(*season);
            for (const auto& track : {season->BP_FreemiumDatas(), season->BP_PremiumDatas()})
                for (const BattlePassData* level : track) {
                    if (!pass.IsCanClaim(*season, *level)) continue;
                    BattlePassPage::Instant->ClaimReward(*level);
                    Once(season->ID + " " + level->ID, true);
                    --counted;
                }
            // Each claim took one off, so zero means that the badge had promised exactly what
            // could be claimed.
            EXPECT_EQ(counted, 0);
            EXPECT_EQ(pass.GetNotifCountCanClaim(*season), 0);
        }
        if (const SeasonRankData* season = SeasonRankData::GetAvalibleSeasonRankData()) {
            RankTirePage::OpenPage();
            bench.Run(0.05);
            RankDisplay& shown = *RankTirePage::Instant->rankDisplay;
            while (shown.btn_claim->GetNode()->IsActive()) {
                const auto mine = Owner::Tools()->SeasonRank->GetAvalibleUserSeasonRank();
                // The rank is named before the claim, since afterwards the next one is in its
                // place. The season's ID in the key lets the same rank pay again next season.
                Once(season->ID + " " + Owner::Tools()->SeasonRank->GetNextRankNotYetClaim(mine)->RankName, true);
                shown.OnCliamRankUp();
            }
            EXPECT_EQ(Owner::Tools()->SeasonRank->CountRankRewards(Owner::Tools()->SeasonRank->GetAvalibleUserSeasonRank()), 0);
        }
        CloseAll();
    }
};

TEST_F(TwoSeasons, GiveNothingTwiceAndTheMenuAlwaysOpens) {
    constexpr std::int64_t december = 1796126400, day = 86400;  // 1 December 2026, 12:00
    // The last day is 1 December plus 199 days, 18 June 2027, so the run passes the change of
    // season.
    for (std::int32_t i = 0; i < 200; ++i) {
        const std::time_t noon = december + i * day;
        char text[32];
        std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", std::gmtime(&noon));
        bench.SetTime(text);
        OpenMenu(i);
        Play();
        if (engine::RandomWhole(0, 4) == 0) ClaimAll();
        // Comes after the claims, so they have to survive the restart before the menu may open
        // again on the same day.
        if (engine::RandomWhole(0, 5) == 0) Restart();
        if (engine::RandomWhole(0, 5) == 0) OpenMenu(i);
    }
    // Proves that a season's reward was really given; otherwise the run could pass without ever
    // testing one.
    EXPECT_TRUE(given.contains("season_1"));
}

}  // namespace
