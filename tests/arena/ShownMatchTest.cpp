// Whole matches with their figures: what is shown follows the rules.
#include <gmock/gmock.h>

#include "arena/Arena.h"
#include "arena/StartArena.h"
#include "arena/figure/PlayerFigure.h"
#include "match/EveryAction.h"
#include "match/Island.h"
#include "match/MatchBench.h"
#include "match/bots/BotSystem.h"

namespace {

// The figure is looked up anew at each use through the player's character.
const CharacterFigure* FigureOf(const PlayingData& player) {
    return PlayerFigure::FigureOf(player.character());
}

TEST(ShownMatch, EverybodyStandsWhereTheRulesSay) {
    MatchBench match;
    StartArena();
    AssetsBundleHandle::OpenBuilt(PROJECT_FOLDER "/build/content");
    match.Open("mode_ffa", 4);
    match.FirstTurn();
    // Sixty turns are the limit, and a match that is over earlier ends the loop without a failure.
    for (std::int32_t turn = 1; turn < 60 && !match.IsOver(); ++turn) {
        ASSERT_TRUE(match.WaitForTurn(turn)) << "the match hangs\n" << MatchBench::Note();
        // The rules are ahead of the picture: figures get 0.3 s to arrive before they are
        // compared.
        match.bench.Run(0.3);
        for (const PlayingData* player : PlayingData::Ready()) {
            // A dead player has no place to compare, and a walking one is between two blocks.
            if (!player->isAlive() || player->character()->IsWalking()) continue;
            const CharacterFigure* figure = FigureOf(*player);
            ASSERT_TRUE(figure);
            const float room = player->block()->Characters().size() > 1 ? 0.43f : 0.01f;  // they stand side by side
            EXPECT_LT(engine::Distance(figure->GetNode()->GetPosition(), Arena::Place(*player->block())->GetPosition()), room)
                << player->userName() << " in turn " << turn;
            EXPECT_EQ(figure->isVisiblePhysicalBody(), player->character()->isVisiblePhysicalBody())
                << player->userName() << " in turn " << turn;
        }
    }
}

TEST(ShownMatch, EveryActionEndsWithItsPicture) {
    MatchBench match;
    StartArena();
    AssetsBundleHandle::OpenBuilt(PROJECT_FOLDER "/build/content");
    EveryAction(match).Play(8);
}

// Nodes of the scene, without the effects that wait for their next use.
std::size_t Count(const std::vector<engine::Node*>& nodes) {
    std::size_t count = 0;
    // Counts each node with all its descendants. A node named pool is left out together with
    // everything below it, since the number of waiting copies depends on what was played before.
    for (const engine::Node* node : nodes)
        if (node->name != "pool") count += 1 + Count(node->GetChildren());
    return count;
}

TEST(ShownMatch, IslandActivitiesLeaveNothingBehind) {
    MatchBench match;
    StartArena();
    AssetsBundleHandle::OpenBuilt(PROJECT_FOLDER "/build/content");
    Island island(match, "whole");
    // The turn and the bots are stopped, so the activities are the only reason for nodes to come
    // and go.
    match.Turn().OnStopTurn();
    BotSystem::OnGameOverStopBot();
    const auto all = GameActivityData::GameActivityDatas.All();
    const auto play = [&](int times) {
        for (int i = 0; i < times; ++i) {
            // The index wraps around, so any number of plays goes through the activities in their
            // order.
            EXPECT_TRUE(island.Happen(all[std::size_t(i) % all.size()]->ID));
            Island::Clear();
        }
        match.bench.Run(10);  // until the last smoke is gone
        return Count(engine::GetRootNodes());
    };
    // The first round plays each activity once and is the measure, as things that are made once
    // and kept are then already counted. A hundred more plays must not add a single node.
    const std::size_t once = play(int(all.size()));
    EXPECT_EQ(play(100), once);
}

}  // namespace
