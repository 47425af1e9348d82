// Dead players still help: they mark a block, and earn points when somebody strikes there.
#include <gtest/gtest.h>

#include "screens/hud/dead/DeadPing.h"

#include "match/MatchBench.h"

namespace {

// Follows the marks of dead players from their registration to each way they end: a blow on the
// block, a new mark elsewhere, the opening of the block, and the passing of turns. Death is set
// directly in the state data, as registration depends on it. The steps build on one another, since
// the same two blocks and players are used throughout.
TEST(DeadPing, PaysOnceAndEnds) {
    MatchBench match;
    match.Open("mode_ffa", 4);
    match.FirstTurn();
    PlayingData &me = *PlayingData::player, &bot = *PlayingData::Ready()[1], &living = *PlayingData::Ready()[2];
    const Blocks free = BlockAreaSystem::GetBlockAvalible();
    BlockObj &first = *free[0], &second = *free[1];
    const ActionData* sword = ActionData::GetActionData("act_10");
    const auto points = [&] { return me.stateData->RampagePoint.Int(); };

    DeadPing::Register(me, first.ID);
    EXPECT_FALSE(DeadPing::isMarked(first.ID)) << "the living have no such marks";
    me.stateData->isDead.Set(true);
    bot.stateData->isDead.Set(true);
    DeadPing::Register(me, first.ID);
    DeadPing::Register(bot, first.ID);
    EXPECT_TRUE(DeadPing::isMarked(first.ID));
    const std::int32_t before = points();
    // One blow by a living player settles the marks of both dead players on this block, so none is
    // left for the second blow below.
    first.OnHitBlock(living, sword);
    EXPECT_GT(points(), before);
    EXPECT_FALSE(DeadPing::isMarked(first.ID)) << "both have ended";
    const std::int32_t paid = points();
    first.OnHitBlock(living, sword);
    EXPECT_EQ(points(), paid) << "later blows pay nothing";

    DeadPing::Register(me, first.ID);
    DeadPing::Register(me, second.ID);
    EXPECT_FALSE(DeadPing::isMarked(first.ID)) << "one at a time";
    second.OpenBlock(0, false);
    EXPECT_FALSE(DeadPing::isMarked(second.ID));

    DeadPing::Register(me, first.ID);
    // The turns are counted up by hand and the end of digging is announced each time. The mark has
    // to be gone after five of them at the latest.
    for (int turn = 0; turn < 5 && DeadPing::isMarked(first.ID); ++turn) {
        PlayingRoom::TurnRunningNumber.Set(PlayingRoom::TurnRunningNumber.Int() + 1);
        TurnBaseManager::customEvent.EndDig.CallAll();
    }
    EXPECT_FALSE(DeadPing::isMarked(first.ID)) << "it expires";
}

}  // namespace
