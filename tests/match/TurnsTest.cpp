// What effects do to players whose turns come later: real turns, in which nobody acts but the test.
#include <gmock/gmock.h>

#include "MatchBench.h"
#include "match/activity/GameActivityTurns.h"
#include "match/board/WinnerObj.h"
#include "match/bots/BotData.h"
#include "match/event/ChooseGround.h"
#include "match/event/EventService.h"
#include "match/event/RanderCallbackCenter.h"
#include "match/event/TakeAction.h"
#include "match/event/Walk.h"

namespace {

// A match with as many players as the mode allows, in which the turns run by themselves. The tests
// step through them with Next and WaitFor.
struct Turns {
    MatchBench match;
    PlayingData* me;
    BlockObj *home, *beside;

    explicit Turns(const std::string& mode) {
        MatchView::Get().console = std::make_unique<BattleConsole>();
        match.Open(mode, PlayModeData::GetPlayModeData(mode)->MaxPlayer);
        match.FirstTurn();
        ClearMeadow();
        match.Turn().IsAutoOpenBlock = false;
        GameActivityTurns::Init({});
        // This covers every player who is ready, "me" included, so that no bot moves in a turn
        // that the test lets pass.
        for (PlayingData* player : PlayingData::Ready()) player->localdata.botData->focusState = TurnState::None;
        me = PlayingData::player.get();
        // "me" starts in the middle of the first row, with a neighbour to the right. In a row of 7
        // blocks, home is number 3 and beside number 4, counted from 0.
        const Blocks& row = BlockAreaSystem::Board()->blocks2D().front();
        home = row[row.size() / 2];
        beside = row[row.size() / 2 + 1];
        Stand(*me, *home);
    }
    static std::int32_t Now() { return PlayingRoom::TurnRunningNumber.Int(); }
    // Goes on to the following turn, whoever it belongs to.
    void Next() { match.WaitForTurn(Now() + 1); }
    // Returns without passing a turn if it is already this player's. To reach the player's next
    // turn, call Next first. The loop has no limit of its own, so the player must still be due a
    // turn.
    void WaitFor(const PlayingData& player) {
        while (!player.isMyTurn()) Next();
        match.bench.RunUntil([&] { return player.display()->IsTurn(); }, 60, 0.1);
    }
    // Takes one heart at a time, without an attacker: from three hearts, two hits leave one. A
    // player who has one or none is not hit.
    static void LeaveOneHeart(PlayingData& player) {
        while (player.stateData->Hp.RemainPoint() > 1)
            player.stateData->Hp.AddStack(EventService::CreateEvent::Hit(nullptr, player, "before", 1));
    }
    static void Break(const Blocks& blocks) { EventRenderManager::ChooseGround::NpcOpenBlock(blocks, nullptr, {}, true); }
    static BuffData& Buff(const char* id) { return *BuffData::GetBuffDataData(id); }
};

// Whether the player walks in during their own turn, or is thrown in during another's.
TEST(RealTurns, AHoldCostsOneTurnInEveryMode) {
    // Three modes, two traps and two ways in make twelve cases, each in a match of its own.
    for (const char* mode : {"mode_duel", "mode_ffa", "mode_team"})
        for (const char* trap : {"env_act_13", "env_act_3"})
            for (const bool isEntered : {true, false}) {
                SCOPED_TRACE(std::string(mode) + ' ' + trap + (isEntered ? " entered" : " thrown"));
                Turns t(mode);
                PlayingData& maker = *PlayingData::Ready().back();  // whose turn comes before mine
                EnvironmentData& row = *EnvironmentData::GetEnvironmentData(trap);
                t.WaitFor(isEntered ? *t.me : maker);
                t.beside->EnvironmentInBlock.OnPlayingAdd(row, &maker, nullptr);
                if (isEntered) EventRenderManager::Walk::Call(*t.me, t.beside, WalkType::normal);
                else EventRenderManager::Walk::DiractWalking({.playing = t.me, .targetBlock = t.beside, .walk = WalkType::sping});
                // The move and the trap must be over before the hold is checked and the turns are
                // counted.
                t.match.bench.Run(4);
                ASSERT_TRUE(t.me->buffs()->IsAffect(Affect::unmove));
                std::string held;
                for (int turn = 0; turn < 3; ++turn) {
                    t.Next();
                    t.WaitFor(*t.me);
                    held += t.me->buffs()->IsAffect(Affect::unmove) ? "held " : "free ";
                }
                EXPECT_EQ(held, "held free free ");
                // The hold ends without moving the player.
                EXPECT_EQ(t.me->block(), t.beside);
            }
}

// Only a player on the block where a boar comes down is hit by the boots.
TEST(RealTurns, FastBootsHurtNobodyOnTheWay) {
    Turns t("mode_ffa");
    PlayingData &passed = *PlayingData::OfSeat(1), &met = *PlayingData::OfSeat(2);
    const Blocks& row = BlockAreaSystem::Board()->blocks2D().front();
    BlockObj& landing = *row[row.size() / 2 + 2];
    // The walk leads from home over the neighbour to the block after it, so one player is passed
    // and the other is met.
    Stand(passed, *t.beside);
    Stand(met, landing);
    // The stored data is loaded, its passives are replaced by this single one, and the result is
    // saved. Without the save the change would stay in the working copy.
    t.me->playingInfo().playingCompact.Data = t.me->playingInfo().playingCompact.Stored();
    t.me->playingInfo().playingCompact.Data.Passive = core::Json::Object().Set("ab_roc_3", 1);
    t.me->playingInfo().playingCompact.Save();
    t.WaitFor(*t.me);
    // This buff is the sign for the player who is passed: it must still be there after the walk.
    // For the player who is met, exactly one lost heart is expected.
    passed.buffs()->AddBuff(t.Buff("bf_1"), nullptr);
    t.me->buffs()->AddBuff(t.Buff("bf_2"), nullptr);
    EventRenderManager::Walk::Call(*t.me, &landing, WalkType::normal);
    t.match.bench.Run(3);
    EXPECT_TRUE(passed.buffs()->isHave(t.Buff("bf_1")));
    EXPECT_EQ(met.stateData->Hp.CountPoint(), 1);
}

TEST(RealTurns, AFlareBlindsTheOtherSide) {
    for (const char* mode : {"mode_duel", "mode_ffa", "mode_team"}) {
        SCOPED_TRACE(mode);
        Turns t(mode);
        t.WaitFor(*t.me);
        // Everybody stands on the same block, so distance makes no difference and the team alone
        // decides who is blinded.
        for (PlayingData* player : PlayingData::Ready()) Stand(*player, *t.beside);
        t.home->EnvironmentInBlock.OnPlayingAdd(*EnvironmentData::GetEnvironmentData("env_act_12"), t.me, nullptr);
        while (!t.home->EnvironmentInBlock.GetEnvironmentData().empty()) t.Next();
        // Having the buff must equal being on another team. One check therefore covers both sides:
        // the others are blinded, and my own team is not.
        for (const PlayingData* player : PlayingData::Ready())
            EXPECT_EQ(player->buffs()->isHave(t.Buff("bf_23")), !player->isTeamOf(*t.me)) << player->userSeat();
    }
}

// After a death, the fallen player's later turns are missing from the count, not those already played.
TEST(RealTurns, ADeathDoesNotShortenAStun) {
    // Six cases in which seat 3 is stunned during my turn. If turns go by seat, seat 1 has already
    // played when it falls after 2 turns, while seat 2 falls after 0 turns with its turn still to
    // come. The stun must last equally long in both.
    for (const int fallen : {1, 2})
        for (const int before : {0, 1, 2}) {  // turns that pass until the death
            SCOPED_TRACE(std::to_string(fallen) + " falls after " + std::to_string(before));
            Turns t("mode_ffa");
            PlayingData& last = *PlayingData::OfSeat(3);
            t.WaitFor(*t.me);
            last.buffs()->AddBuff(t.Buff("bf_15"), t.me);
            for (int i = 0; i < before; ++i) t.Next();
            // The death is declared directly, so it comes exactly after the chosen number of
            // turns.
            PlayingData::OfSeat(fallen)->display()->OnDead(nullptr);
            // Both ends are checked: the stun must still hold in the stunned player's own turn,
            // and be gone when mine comes round again.
            t.WaitFor(last);
            EXPECT_TRUE(last.buffs()->isHave(t.Buff("bf_15")));
            t.WaitFor(*t.me);
            EXPECT_FALSE(last.buffs()->isHave(t.Buff("bf_15")));
        }
}

TEST(RealTurns, ASilencedPlayerIsToldSoAndTheTurnGoesOn) {
    struct Ears : BattleConsole {
        std::vector<NotifType> heard;
        void OpenNotice(const Notice& notice) override { heard.push_back(notice.type); }
    };
    Turns t("mode_ffa");
    auto console = std::make_unique<Ears>();
    const Ears& ears = *console;
    // This must come after Turns, whose constructor puts in a console of its own. The move hands
    // over the pointer, not the object, so ears stays valid while this console is in use.
    MatchView::Get().console = std::move(console);
    t.WaitFor(*t.me);
    // Noted before the walk, since nothing in the test ends the turn: it has to go on by itself
    // within 8 seconds.
    const std::int32_t now = t.Now();
    t.me->buffs()->AddBuff(t.Buff("bf_17"), nullptr);
    EventRenderManager::Walk::Call(*t.me, t.beside, WalkType::normal);
    EXPECT_TRUE(t.match.bench.RunUntil([&] { return t.Now() > now; }, 8, 0.1));
    EXPECT_THAT(ears.heard, testing::Contains(NotifType::Silenced));
}

// Bots end their turn with the step on to the flag: what they took a moment ago must not be found any more.
TEST(RealTurns, AFlagThatIsTakenComesBackElsewhere) {
    Turns t("mode_ffa");
    while (!WinnerObj::FlagObj()) t.Next();
    t.WaitFor(*t.me);
    // Remembered before the walk, because the flag has another block afterwards.
    BlockObj* taken = WinnerObj::BlockFlag();
    EventRenderManager::Walk::Call(*t.me, taken, WalkType::normal);
    // The turn ends at once, with no time in between for the walk to play out.
    t.me->display()->OnTimeOut(false);
    t.Next();
    EXPECT_EQ(t.me->stateData->WinnerPoint.CountPoint(), 1);
    // There must be a flag before its block can be compared.
    ASSERT_TRUE(WinnerObj::FlagObj());
    EXPECT_NE(WinnerObj::BlockFlag(), taken);
}

// It takes a moment until the player is declared dead.
TEST(RealTurns, APlayerWithoutHeartsCannotStrike) {
    Turns t("mode_ffa");
    PlayingData& foe = *PlayingData::OfSeat(1);
    Stand(foe, *t.beside);
    t.WaitFor(*t.me);
    t.LeaveOneHeart(*t.me);
    // Losing the block takes the last heart. No time passes until the strike, so the death is
    // still to be declared.
    t.Break({t.home});
    // Makes sure that the strike comes from a player who still counts as alive. Otherwise the test
    // would pass without trying anything.
    ASSERT_TRUE(t.me->isAlive());
    EventRenderManager::TakeAction::Call(*t.me, *ActionData::GetActionData("act_0"), *t.beside);
    t.Next();
    EXPECT_FALSE(t.me->isAlive());
    EXPECT_EQ(foe.stateData->Hp.CountPoint(), 0);
}

// The code that would have declared the death ended with the connection.
TEST(RealTurns, APlayerWhoWasDyingAsTheConnectionBrokeDies) {
    Turns t("mode_ffa");
    PlayingData& foe = *PlayingData::OfSeat(1);
    t.LeaveOneHeart(foe);
    foe.stateData->Hp.AddStack(EventService::CreateEvent::Hit(nullptr, foe, "last", 1));
    // No time has passed since the last hit, so the death is still open when the match is taken up
    // again here. That has to settle it, and must leave the healthy player alone.
    ArenaManager::Instant->TakeRoomsMatch();
    EXPECT_FALSE(foe.isAlive());
    EXPECT_FALSE(foe.character()->isReady());
    EXPECT_TRUE(t.me->isAlive());
}

struct End : BattleConsole {
    // Empty until the game is over, which tells a game still running from one that ended with -1,
    // without a winner.
    std::optional<std::int32_t> winner;
    void OpenGameOver(std::int32_t w) override { winner = w; }

    static const End& Watch() {
        // Call this after Turns has been made, as its constructor replaces the console. The
        // reference holds until the next replacement.
        MatchView::Get().console = std::make_unique<End>();
        return static_cast<const End&>(*MatchView::Get().console);
    }
};

TEST(RealTurns, NobodyWinsWhenTheLastTwoFallAtOnce) {
    Turns t("mode_duel");
    const End& end = End::Watch();
    Stand(*PlayingData::OfSeat(1), *t.beside);
    t.WaitFor(*t.me);
    for (PlayingData* player : PlayingData::Ready()) t.LeaveOneHeart(*player);
    t.Break({t.beside, t.home});
    // Seat 1 is declared dead first. My turn then ends while my own death may still be on its way,
    // and this must not make me the winner.
    t.match.bench.RunUntil([] { return !PlayingData::OfSeat(1)->isAlive(); }, 20, 0.1);
    t.me->display()->OnTimeOut(false);  // the turn ends as its player falls
    t.match.bench.RunUntil([&] { return end.winner.has_value(); }, 20, 0.1);
    // An empty winner is not equal to -1, so a game that doesn't end fails here too.
    EXPECT_EQ(end.winner, -1);
}

// They are declared dead one after the other, when the island is already gone.
TEST(RealTurns, TheLastPlayerStandingAsTheIslandBreaksWins) {
    Turns t("mode_ffa");
    const End& end = End::Watch();
    t.WaitFor(*t.me);
    // Everybody else is left with one heart, so that losing the block under them is enough to
    // bring them down.
    for (PlayingData* player : PlayingData::Ready())
        if (player != t.me) t.LeaveOneHeart(*player);
    t.Break(BlockAreaSystem::Filter_DiCut(BlockAreaSystem::All(), {t.home}));
    BlockAreaSystem::AdvanceRound();
    t.match.bench.RunUntil([&] { return end.winner.has_value(); }, 20, 0.1);
    EXPECT_EQ(end.winner, t.me->userTeam());
}

}  // namespace
