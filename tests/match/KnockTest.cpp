// Blows that throw everybody they meet: friends are not hurt, but still thrown.
#include <gmock/gmock.h>

#include "MatchBench.h"
#include "match/event/TakeAction.h"

namespace {

class Knocks : public testing::TestWithParam<const char*> {};

TEST_P(Knocks, ThrowTeammatesTooButNotTheAttacker) {
    MatchBench match;
    MatchView::Get().console = std::make_unique<BattleConsole>();
    match.Open("mode_ffa", 4);
    match.FirstTurn();
    ClearMeadow();
    PlayingData &me = *PlayingData::player, &mate = *PlayingData::OfSeat(1);
    // From here on the mate is a friend, while its seat and its place in the list stay the same.
    mate.playingInfo().UpdateTeam(me.userTeam());
    BlockObj& home = *BlockAreaSystem::All()[BlockAreaSystem::All().size() / 2];
    BlockObj& target = *BlockAreaSystem::Around(home, 0, 1).front();
    // Everybody first goes to a border block of their own, by seat, so that no third player is in
    // the way. The two who matter are placed afterwards.
    for (PlayingData* player : PlayingData::Ready()) Stand(*player, *BlockAreaSystem::GetBlockBorder(0)[std::size_t(player->userSeat())]);
    Stand(me, home);
    Stand(mate, target);

    ActionData& blow = *ActionData::GetActionData(GetParam());
    EventRenderManager::TakeAction::Call(me, blow, target);
    match.bench.Run(6);
    EXPECT_NE(mate.block(), &target);
    EXPECT_EQ(mate.stateData->Hp.CountPoint(), 0);
    // A quick dash carries the one who strikes onto the target block, which the mate must have
    // left; any other effect leaves that player at home.
    EXPECT_EQ(me.block(), blow.ActionEffect == ActionEffect::QuickDash ? &target : &home);
}

INSTANTIATE_TEST_SUITE_P(All, Knocks, testing::Values("act_122", "act_194"));

}  // namespace
