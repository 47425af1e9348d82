// What matches add to the player's record, and what can be claimed for them, by the tables that the game ships with.
#include <set>

#include "builder/CatalogueOfTheGame.h"
#include "engine/Random.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/progress/ProgressData.h"
#include "gamedata/progress/SeasonRankData.h"
#include "player/api/BucketGame.h"
#include "player/api/BucketProgression.h"
#include "player/tools/AllTools.h"
#include "player/tools/MemoRequestData.h"
#include "player/views/Inventory.h"
#include "player/views/Resource.h"
#include "player/views/Stat.h"

namespace {

// Gives each test a fresh player at level 10 who owns one hero, cha_0. Tests play matches through
// Bucket::Game::OnGameOver() and compare the record before and after. The player is registered
// globally, so the destructor clears it.
class MatchEnd : public CatalogueOfTheGame {
protected:
    MatchEnd() {
        // A fixed date, so that results don't change with the day on which the tests run.
        bench.SetTime("2026-12-10 12:00:00");
        const auto record = std::make_shared<User::UserProperty>(User::UserProperty::Fresh("fox"));
        record->GameData.Progression.Exp = PlayerProgressData::GetByLv(10)->Exp;  // everything is unlocked
        me = User::UserData::Make(record, true);
        // Match() plays with this hero, so by default the player owns the one who fights.
        me->Tools->Character->AddNewCharacter(*Character::CharacterData::GetCharacterData("cha_0"));
    }
    ~MatchEnd() override { User::UserData::Clear(); }

    // The id is what tells matches apart: a second match with the same id brings nothing. Tests
    // change the other fields on the returned copy.
    MatchResult Match(const std::string& id, RampageType outcome) const {
        return {.matchID = id,
                .modeID = "mode_ffa",
                .launchMode = LaunchMode::Find(LaunchMode::LaunchType::COMPETE),
                .playerCount = 4,
                .characterID = "cha_0",
                .isBlessing = true,
                .feats = {{RampageType::PlayEnd, 1}, {outcome, 1}},
                .rampagePoints = 500};
    }
    // The whole record as text, so that comparing two of them finds a change in fields that a test
    // doesn't name. RawData() is called for its effect only; its result is dropped.
    std::string Now() const {
        me->RawData(true);
        return me->m_userproperty->Serialize();
    }
    std::shared_ptr<User::UserData> me;
};

TEST_F(MatchEnd, PaysOnceForEachMatchAndCountsWinsInARow) {
    // The last three numbers are what stands after the match. "a" comes again directly and once
    // more after "b", and neither counts; nor does a match without an id. Losing "d" ends the
    // streak at 0 but leaves the longest at 3, so "e" gives 4 wins, a streak of 1 and a longest of
    // 3.
    const struct { const char* id; RampageType outcome; bool isNew; int wins, streak, longest;
    } matches[] = {
        {"a", RampageType::Win, true, 1, 1, 1},  {"a", RampageType::Win, false, 1, 1, 1}, {"b", RampageType::Win, true, 2, 2, 2},
        {"a", RampageType::Win, false, 2, 2, 2}, {"", RampageType::Win, false, 2, 2, 2},  {"c", RampageType::Win, true, 3, 3, 3},
        {"d", RampageType::Lose, true, 3, 0, 3}, {"e", RampageType::Win, true, 4, 1, 3},
    };
    for (const auto& m : matches) {
        SCOPED_TRACE(m.id);
        const std::string before = Now();
        // Taken before the match, because the reward is checked as a difference.
        const std::int32_t coins = me->Resource->Coin(), exp = me->m_userproperty->GameData.Progression.Exp;
        const auto brought = Bucket::Game::OnGameOver(Match(m.id, m.outcome));
        EXPECT_EQ(Now() != before, m.isNew);
        if (m.isNew) {
            // What the player is told must be what was paid.
            EXPECT_EQ(me->Resource->Coin() - coins,
                      GameReward::RewardData::GetTotalResource(brought.Resources, GameResource::ResourceType::Coin));
            EXPECT_GT(me->m_userproperty->GameData.Progression.Exp, exp);
            // Among the new matches only "c" reaches a streak of three, so it alone brings this
            // reward.
            EXPECT_EQ(brought.WinningStreakReward.has_value(), m.streak >= 3);
        }
        EXPECT_EQ(me->Stat->WinCount(), m.wins);
        EXPECT_EQ(me->Stat->WinStreak(), m.streak);
        EXPECT_EQ(me->Stat->WinStreakMaximum(), m.longest);
    }
    // The new wins a, b, c and e; the repeated ones and the lost one add nothing.
    EXPECT_EQ(me->Tools->Memo->GetMemoValue("arena/cha_0/mode_ffa/win"), 4);

    MatchResult rented = Match("f", RampageType::Win);
    rented.characterID = "cha_3";
    // Must be made before the match, as it counts from now on. The four earlier wins are left out,
    // so one more win makes the progress 1 and not 5.
    const auto wins = MemoRequestData::GetMissionRequestData(*me, "arena/@allchar/mode_ffa/win", 5, {}, MemoRequestData::fromNow);
    Bucket::Game::OnGameOver(rented);
    EXPECT_EQ(wins.Progress(), 1) << "with a hero that the player doesn't own";
}

// Wins once without a streak and once with a streak of nine, and takes from the gifts received
// those that the streak reward tells of. The rest is what the win brings by itself, and must be
// equal. Say a win brings 2 gifts and the streak 3 more: 5 received less 3 told leaves 2, the same
// as without a streak.
TEST_F(MatchEnd, TellsOfNoMoreGiftsForAStreakThanItBrings) {
    for (int flags = 0; flags < 5; ++flags)
        for (const bool isBlessing : {true, false}) {
            const auto win = [&](int streak) {
                // Sets the streak directly, so nine wins needn't be played first. Each call sets
                // its own, so it doesn't matter which of the two compared calls runs first.
                me->Tools->Stat->UpdateStat(User::Inspector::Stat::Key::WinStreak, streak);
                // Each combination needs an id of its own, such as "93b" for a streak of 9, 3
                // flags and a blessing. A repeated id would bring nothing and spoil the
                // comparison.
                MatchResult match = Match(std::to_string(streak) + std::to_string(flags) + (isBlessing ? "b" : ""), RampageType::Win);
                match.feats[RampageType::Flag] = flags;
                match.isBlessing = isBlessing;
                const int before = me->Tools->ItemBag->FindItemBagOfCount("material_gift");
                const auto brought = Bucket::Game::OnGameOver(match);
                // Without a streak reward nothing was told, which counts as 0.
                const int told = brought.WinningStreakReward ? brought.WinningStreakReward->GiftCoin : 0;
                return me->Tools->ItemBag->FindItemBagOfCount("material_gift") - before - told;
            };
            EXPECT_EQ(win(0), win(9)) << flags << " flags, blessed: " << isBlessing;
        }
}

TEST_F(MatchEnd, AWinNeverCostsRankPointsNorPassesTheirCeiling) {
    const std::int32_t most = GameConfigData::player.max_mmr;
    // Starts at the bottom, in the middle, just under the ceiling, on it and above it. The count
    // of wins goes on over all starting points, so the ids run from w1 to w36 without repeating.
    for (std::int32_t i = 0, wins = 0; const std::int32_t points : {0, 1200, most - 3, most - 1, most, most + 50}) {
        for (i = 0; i < 6; ++i) {
            // Puts the points back before each match, so all six begin at the same place, while
            // the winning streak goes on growing.
            me->Tools->Stat->UpdateStat(User::Inspector::Stat::Key::RankExp, points);
            Bucket::Game::OnGameOver(Match("w" + std::to_string(++wins), RampageType::Win));
            const std::int32_t now = std::int32_t(me->Stat->RankExp());
            // Below the ceiling a win has to bring something, even when only one point is left.
            EXPECT_TRUE(now > points || points >= most) << points;
            // From one below the ceiling, only the ceiling itself passes both checks. From 50
            // above it, the points must stay exactly as they are: a win neither adds to them nor
            // cuts them back.
            EXPECT_TRUE(now >= points && now <= std::max(points, most)) << points << " became " << now;
        }
    }
}

TEST_F(MatchEnd, NoMissionAsksForWhatAnotherOneAsks) {
    UtilMission& board = *me->Tools->Mission;
    // Twenty boards, since a single one could have different goals by luck.
    for (int i = 0; i < 20; ++i) {
        // Two missions are set beforehand, so the new ones must differ from these as well as from
        // each other.
        board.FixMissions({Mission::MissionData::GetMissionData("ms_daily_flag"), Mission::MissionData::GetMissionData("ms_daily_hit")},
                          {});
        board.GenerateMissions(5, false);
        std::set<std::string> goals;
        // The set drops equal keys, so a board of five that repeats a goal leaves fewer than five
        // here.
        for (const auto& mission : board.MissionDatas()) goals.insert(mission.MissionData()->MemoKey);
        ASSERT_EQ(goals.size(), 5u);
    }
}

// Tries every claim three times: before playing, after twenty wins, and when nothing is left. The
// first and last time, no claim may succeed and the record must stay the same to the letter.
TEST_F(MatchEnd, NothingIsClaimedBeforeItIsEarnedOrTwice) {
    using Progression = Bucket::UserProgression;
    const auto* nextLevel = PlayerProgressData::GetByLv(11);
    me->Tools->Mission->GenerateMissions(GameConfigData::missionConfig.max_missionpertimes, false);
    // Copies taken once, so that later rounds claim the same missions and achievements even if the
    // player's own lists change.
    const std::vector missions = me->Tools->Mission->MissionDatas();
    const std::vector achievements = me->Progression->Achievements;
    const auto* season = SeasonRankData::GetAvalibleSeasonRankData(true);
    // With any of these missing, a count of 0 below would prove nothing.
    ASSERT_TRUE(nextLevel && !missions.empty() && !achievements.empty() && season);
    const auto claimAll = [&] {
        std::vector<Bucket::Given> claimed{Progression::CliamLevelUpReward(nextLevel), Progression::CliamSeasonRankReward(*season)};
        for (const auto& mission : missions) claimed.push_back(Progression::CliamMission(mission));
        for (const auto& achievement : achievements) claimed.push_back(Progression::CliamAchievement(achievement));
        // A claim that was refused comes back without a value, so this is the number that
        // succeeded.
        return std::ranges::count_if(claimed, &Bucket::Given::has_value);
    };
    const std::string before = Now();
    EXPECT_EQ(claimAll(), 0);
    EXPECT_EQ(Now(), before);

    for (int i = 0; i < 20; ++i) Bucket::Game::OnGameOver(Match("m" + std::to_string(i), RampageType::Win));
    EXPECT_GE(claimAll(), 2);  // the level at least, and a mission or achievement for playing
    // Goes on until a whole round brings nothing. A claim that could be repeated for ever would
    // keep the test here.
    while (claimAll()) {}      // achievements have several steps
    const std::string after = Now();
    EXPECT_EQ(claimAll(), 0);
    EXPECT_EQ(Now(), after);
}

}  // namespace
