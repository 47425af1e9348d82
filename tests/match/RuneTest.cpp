// Runes lie near the edge, for the local player only.
#include <gtest/gtest.h>

#include "match/MatchBench.h"
#include "match/counted/RuneManager.h"

namespace {

using RuneManager::RuneType;

// Takes one rune through everything that may happen to its block: a hit by another player, a
// helping action and a hit by its owner. A second rune then goes when the block is opened.
TEST(Runes, AreCollectedByTheirOwnPlayerAndBreakWithTheirBlock) {
    MatchBench match;
    match.Open("mode_ffa", 4);
    match.FirstTurn();
    BlockObj& block = *BlockAreaSystem::GetBlockAvalible().front();
    PlayingData& me = *PlayingData::player;
    PlayingData& other = *PlayingData::Ready().back();
    const auto put = [&] { RuneManager::OnCreatedRune({.runeType = RuneType::Rampage, .block = &block}); };
    // Asks for exactly one rune on this block, so a doubled rune fails just as a missing one does.
    const auto lies = [&] { return std::ranges::count(RuneManager::Runes(), &block, &RuneManager::RuneData::block) == 1; };

    put();
    put();
    EXPECT_TRUE(lies()) << "one on each block";
    const ActionData* sword = ActionData::GetActionData("act_10");
    block.OnHitBlock(other, sword);
    match.bench.Run(1);
    EXPECT_TRUE(lies()) << "not for others";
    // Taken before the rune is collected, so that the rise in points can be seen afterwards.
    const std::int32_t points = me.stateData->RampagePoint.Int();
    block.OnHitBlock(me, ActionData::GetActionData("act_8"));
    match.bench.Run(1);
    EXPECT_TRUE(lies()) << "help collects nothing";
    block.OnHitBlock(me, sword);
    match.bench.Run(1);
    EXPECT_FALSE(lies());
    EXPECT_GT(me.stateData->RampagePoint.Int(), points);
    // The first rune is gone by now, so opening the block needs a new one to break.
    put();
    block.OpenBlock(0, false);
    EXPECT_FALSE(lies());
}

}  // namespace
