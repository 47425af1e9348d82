// The board after a match: it shows what the record has gained, can be tapped through at any speed, and leads into the next room.
#include "HudBench.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "player/SamplePlayer.h"
#include "player/tools/AllTools.h"
#include "screens/hud/end/GameOverPage.h"
#include "screens/hud/end/LevelUpPage.h"
#include "screens/hud/end/SummaryBoardPage.h"
#include "screens/hud/end/WinningStreakPage.h"

namespace {

// Checks what follows a match of four, from the game over page to the board and on to the code of
// the next room. The match is either ended for real or left aside while the board gets a reward
// from Gain(), whose numbers can be worked out beforehand. Pages open and count up over time, so
// the tests let the bench run before they look. Board() dereferences the current page and may be
// called only once one is open.
struct Summary : testing::Test {
    using Reward = GameReward::Endgame::EndgameRewardData;

    Summary() {
        match.Open("mode_ffa", 4);
        match.FirstTurn();
    }
    SummaryBoardPage& Board() { return *SummaryBoardPage::Instant; }
    bool Wait(const std::function<bool()>& test, double seconds = 20) { return match.bench.RunUntil(test, seconds, 0.05); }
    bool IsShown(const char* name) {
        const engine::Node* node = engine::FindNode(name);
        return node && node->IsActive();
    }
    // The rewards of a ranked match.
    Reward Gain(std::int32_t exp, std::int32_t rank) {
        Reward r;
        r.Match.launchMode = LaunchMode::Find(LaunchMode::LaunchType::COMPETE);
        r.AllRampagePoints = 300;
        // The base for the points on the board: 1190 and a gain of 5 must end at 1,195.
        r.Previous.RankExp = 1190;
        r.ProgressReward.RankExp = rank;
        // Counts from no experience at all, so exp alone decides the level and how full the bar
        // is.
        r.ProgressReward.LvPlayer = ProgressSystem::LevelData::UpdateExp(0, exp, ProgressSystem::ProgressType::player);
        r.Resources = {{GameResource::ResourceType::Exp, exp}, {GameResource::ResourceType::Coin, 90}};
        return r;
    }

    HudBench match;
    const SamplePlayer player;
};

TEST_F(Summary, AfterAPlainMatchOneTapsThroughToTheWayOut) {
    match.Turn().OnFixGameOver_byFlag(PlayingData::player->userTeam());
    ASSERT_TRUE(Wait([] { return bool(GameOverPage::Instant); }));
    ASSERT_TRUE(Wait([&] { return IsShown("main"); }));
    match.bench.Tap("main");
    ASSERT_TRUE(Wait([] { return bool(SummaryBoardPage::Instant); }));
    const double opened = engine::GameTime();
    ASSERT_TRUE(Wait([&] { return Board().Next->GetNode()->IsActive(); }));
    // Fails only if Next took 3 seconds or more to appear and the player's bar still hadn't
    // reached its level.
    EXPECT_TRUE(Board().progressBoard->Player->isAtLevel() || engine::GameTime() - opened < 3);
    Board().OnNext();
    ASSERT_TRUE(Wait([&] { return Board().ExitOnly->GetNode()->IsActive(); }));
    EXPECT_EQ(Board().allPlayer->avatarObjs.size(), 4u);
    EXPECT_FALSE(Board().PlayAgain->GetNode()->IsActive()) << "nobody plays again offline";
    Board().OnHome();
    // The second call acts like a double tap: the board and the arena must still both go.
    Board().OnHome();
    EXPECT_TRUE(Wait([] { return !SummaryBoardPage::Instant && !ArenaManager::Instant; }));
}

TEST_F(Summary, BarsEndAtTheNewProgress) {
    // A loss isn't taken off on the board: 1190 with a change of -30 still reads 1,190 and not
    // 1,160.
    const struct {
        const char* name;
        std::int32_t exp, rank;
        bool isRankUp;
        const char* points;
    } cases[] = {{"plain", 50, 5, false, "1,195"}, {"a new level", 250, 5, false, "1,195"}, {"points lost", 50, -30, false, "1,190"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Reward gain = Gain(c.exp, c.rank);
        gain.ProgressReward.isRankUp = c.isRankUp;
        SummaryBoardPage::OpenPage(gain, 0);
        // This runs again at each step of the wait, so a level-up page that opens in the meantime
        // is closed and can't hold up Next.
        ASSERT_TRUE(Wait([&] {
            if (LevelUpPage::Instant) LevelUpPage::Instant->ClosePage();
            return Board().Next->GetNode()->IsActive();
        }));
        // Lets the bars and the running points come to rest before their end values are read.
        match.bench.Run(3);
        const SummaryProgressboard& shown = *Board().progressBoard;
        EXPECT_EQ(shown.Player->ui_textLv->text, std::to_string(gain.ProgressReward.LvPlayer.Level));
        EXPECT_NEAR(shown.Player->ui_ExpBar->GetValue(), gain.ProgressReward.LvPlayer.Subtract.Percent, 0.01);
        EXPECT_EQ(shown.RankUp->ui_textLv->text, c.points);
        EXPECT_EQ(shown.label_rampagepoint->ui_text->text, "300");
        EXPECT_FALSE(engine::FindNode("feats")->Get<engine::SoundSource>()) << "the sound of running points";
    }
}

TEST_F(Summary, APartyIsToldThatItHadNoRankPointsOnlyWhenItHadNone) {
    for (const std::int32_t points : {0, 1}) {
        Reward gain = Gain(50, points);
        // The two rounds sit on either side of the limit: a single point is enough to keep the
        // note away.
        gain.Match.isPublic = false;
        SummaryBoardPage::OpenPage(gain, 0);
        match.bench.Run(0.5);
        EXPECT_EQ(IsShown("unranked"), points == 0);
    }
}

TEST_F(Summary, ALevelOrAStreakBurstsOpenAndLeavesNothingBehind) {
    // The volume must be above zero, or the music couldn't be found lower than it further down.
    Sound::OnChangeBgmVolume(0.8f, false);
    Reward gain = Gain(250, 40);
    gain.ProgressReward.isRankUp = true;
    gain.WinningStreakReward = {.RankExp = 10, .BattlePass = 0, .MissionBonus = 3, .GiftCoin = 2};
    SummaryBoardPage::OpenPage(gain, 0);
    // The streak page comes before the level page, and only where the feature is unlocked, so the
    // test dismisses it here and then waits for the other.
    if (FeatureUnlocking::isUnlockedFeature(FeatureDefine::winstreak)) {
        ASSERT_TRUE(Wait([] { return bool(WinningStreakPage::Instant); }));
        EXPECT_FALSE(WinningStreakPage::Instant->btn_close->isEnabled);
        match.bench.Run(1.2);
        EXPECT_TRUE(WinningStreakPage::Instant->btn_close->isEnabled);
        WinningStreakPage::Instant->OnDes();
    }
    ASSERT_TRUE(Wait([] { return bool(LevelUpPage::Instant); }));
    match.bench.Run(0.1);
    EXPECT_EQ(LevelUpPage::Instant->label_header->text, std::to_string(gain.ProgressReward.LvPlayer.Level));
    EXPECT_LT(Sound::MusicVolume(), Sound::volume_Bgm());
    // Clears the board while the level page is still open. That page must go with it, and the
    // music that was turned down must return to its set volume.
    Page::Clear(engine::Ref<Page>(SummaryBoardPage::Instant));
    match.bench.Run(0.2);
    EXPECT_FALSE(LevelUpPage::Instant);
    EXPECT_FLOAT_EQ(Sound::MusicVolume(), Sound::volume_Bgm());
}

// A player who leaves a running match sees whether the others go on.
TEST_F(Summary, AfterLeavingOthersPlayOnOnlyIfSeveralAreAlive) {
    for (const PlayingData* player : PlayingData::Ready())
        if (!player->isSelf()) player->playingInfo().Update({.isBot = false});
    const auto read = [&] {
        // An empty reward with -1, where the other tests pass 0, opens the board for a player who
        // has left early.
        SummaryBoardPage::OpenPage({}, -1);
        match.bench.Frame();
        Board().OnNext();
        EXPECT_TRUE(Wait([&] { return Board().allPlayer->avatarObjs.size() == 4; }));
        std::string signs;
        for (const auto& card : Board().allPlayer->avatarObjs)
            signs += card->crown->IsActiveSelf() ? "won " : card->playing->IsActiveSelf() ? "plays " : "out ";
        return signs;
    };
    EXPECT_EQ(read(), "out plays plays plays ");
    for (const int seat : {2, 3}) {
        // OnDead() isn't called here, so both places that hold the death, stateData and localdata,
        // are set by hand.
        PlayingData::OfSeat(seat)->stateData->isDead.Set(true);
        PlayingData::OfSeat(seat)->localdata.isDead = true;
    }
    // With seats 2 and 3 dead, one other player is left alive and gets the crown. The player who
    // left is out both times.
    EXPECT_EQ(read(), "out won out out ");
}

TEST(SummaryReplay, TheNextRoomFollowsFromTheLast) {
    // The last two digits count up and wrap from 99 to 00. Team 1 keeps the number and adds its
    // own suffix, which is dropped at the next count, so ABCD12-1 leads to ABCD13. Without digits,
    // the last two characters give way to 01.
    const struct {
        const char* old;
        std::int32_t team;
        const char* next;
    } cases[] = {
        {"ABCD12", -1, "ABCD13"}, {"ABCD99", -1, "ABCD00"}, {"ABCD12", 1, "ABCD12-1"}, {"ABCD12-1", -1, "ABCD13"}, {"PANDA", -1, "PAN01"}};
    for (const auto& c : cases) EXPECT_EQ(SummaryReplay::NextCode(c.old, c.team), c.next) << c.old;
}

}  // namespace
