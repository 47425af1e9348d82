// Whole matches with their figures: what is seen follows the rules.
#include <gmock/gmock.h>

#include "arena/Arena.h"
#include "arena/StartArena.h"
#include "arena/figure/PlayerFigure.h"
#include "match/EveryAction.h"
#include "match/MatchBench.h"

namespace {

const CharacterFigure* FigureOf(const PlayingData& player) {
    return dynamic_cast<const PlayerFigure&>(*player.character()->look).GetFigure();
}

TEST(ShownMatch, EverybodyStandsWhereTheRulesSay) {
    MatchBench match;
    StartArena();
    AssetsBundleHandle::OpenBuilt(PROJECT_FOLDER "/build/content");
    match.Open("mode_ffa", 4);
    match.FirstTurn();
    for (std::int32_t turn = 1; turn < 60 && !match.IsOver(); ++turn) {
        ASSERT_TRUE(match.WaitForTurn(turn)) << "the match hangs\n" << MatchBench::Note();
        match.bench.Run(0.3);
        for (const PlayingData* player : PlayingData::Ready()) {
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

}  // namespace
