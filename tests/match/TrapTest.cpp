// Every trap against every way to set it off.
#include <gmock/gmock.h>

#include "MatchBench.h"
#include "board/EnvironmentManager.h"
#include "match/event/ChooseGround.h"
#include "match/event/TakeAction.h"
#include "match/event/Walk.h"

namespace {

using std::string;

// A match in which nobody moves by himself: "me" beside a block with a trap of somebody else, "near" beyond it.
struct Ground {
    MatchBench match;
    PlayingData *me = nullptr, *near = nullptr, *maker = nullptr;
    BlockObj *home = nullptr, *at = nullptr, *beyond = nullptr;

    Ground() {
        MatchView::Get().console = std::make_unique<BattleConsole>();
        match.Open("mode_ffa", 4);
        match.FirstTurn();
        for (BlockObj* b : BlockAreaSystem::All()) {  // a bare meadow
            EnvironmentManager::Tools::DesAll(*b);
            b->OnUpdate();
        }
        me = PlayingData::players[0].get(), near = PlayingData::players[1].get(), maker = PlayingData::players[2].get();
        at = BlockAreaSystem::All()[BlockAreaSystem::All().size() / 2];
        home = BlockAreaSystem::Around(*at, 0, 1).front();
        beyond = BlockAreaSystem::Around(*at, 0, 1).back();
        Put(*me, *home);
        Put(*near, *beyond);
        match.bench.Run(3);
    }
    void Put(PlayingData& who, BlockObj& where) {
        EventRenderManager::Walk::DiractWalking({.playing = &who, .targetBlock = &where, .walk = WalkType::forcemove});
    }

    void Lay(const string& row) {
        if (!row.empty()) at->EnvironmentInBlock.OnPlayingAdd(*EnvironmentData::GetEnvironmentData(row), maker, nullptr);
    }
    void SetOff(const string& way, const string& row) {
        if (way == "enter" || way == "twice") EventRenderManager::Walk::Call(*me, at, WalkType::normal);
        if (way == "twice") {
            match.bench.RunUntil([&] { return me->block() == at && !me->character()->IsWalking(); }, 3, 0.02);
            Put(*near, *at);
        }
        if (way == "open") EventRenderManager::ChooseGround::NpcOpenBlock({at}, nullptr, Service::Formula("system_call", true), true);
        if (way == "blow") EventRenderManager::TakeAction::Call(*me, *ActionData::GetActionData("act_16"), *at);  // a mallet
        if (way == "under") {  // one that springs as it is laid
            ActionData& laying = *ActionData::GetActionData("act_151");
            laying.Formula.AddOrUpdateFormula("environmentID", row);
            EventRenderManager::TakeAction::Call(*me, laying, *beyond);
        }
        match.bench.Run(6);
    }
    static int Lost(const PlayingData& who) { return who.stateData->Hp.CountPoint(); }
    string Where(const PlayingData& who) const {
        return who.block() == home ? "home" : who.block() == at ? "there" : who.block() == beyond ? "beyond" : "thrown";
    }
};

struct Case {
    string row, way;
    int mine, nears;       // hearts lost
    string where;          // am I then
    int opened;            // blocks that broke
    string buff = {};      // mine
};

class Traps : public testing::TestWithParam<Case> {};

TEST_P(Traps, BurstOnceAndAreGone) {
    const Case& c = GetParam();
    Ground g;
    if (c.way != "under") g.Lay(c.row);
    g.SetOff(c.way, c.row);
    EXPECT_EQ(Ground::Lost(*g.me), c.mine);
    EXPECT_EQ(Ground::Lost(*g.near), c.nears);
    EXPECT_EQ(g.Where(*g.me), c.where);
    EXPECT_EQ(std::ranges::count_if(BlockAreaSystem::All(), &BlockObj::isOpenedBlock), c.opened);
    EXPECT_EQ(g.at->EnvironmentInBlock.GetEnvironmentData().size(), 0u);
    EXPECT_TRUE(g.at->EnvironmentInBlock.EnvironmentObjs().empty());
    if (!c.buff.empty()) {
        EXPECT_TRUE(g.me->buffs()->isHave(*BuffData::GetBuffDataData(c.buff)));
    }
    EXPECT_FALSE(g.match.Turn().IsPauseTiming()) << "somebody still waits for it";
}

INSTANTIATE_TEST_SUITE_P(All, Traps,
                         testing::Values(Case{"env_act_2", "enter", 1, 0, "there", 0},           //
                                         Case{"env_act_2", "open", 0, 0, "home", 1},             //
                                         Case{"env_act_2", "blow", 1, 0, "home", 0},             //
                                         Case{"env_act_2", "twice", 1, 0, "there", 0},           //
                                         Case{"env_act_2", "under", 0, 1, "home", 0},            //
                                         Case{"env_act_3", "enter", 0, 0, "there", 0, "bf_16"},  //
                                         Case{"env_act_3", "open", 0, 0, "home", 1},             //
                                         Case{"env_act_3", "blow", 0, 0, "home", 0},             //
                                         Case{"env_act_4", "enter", 0, 0, "thrown", 0},          //
                                         Case{"env_act_4", "open", 0, 0, "home", 1},             //
                                         Case{"env_act_5", "enter", 2, 2, "there", 7},           //
                                         Case{"env_act_5", "open", 2, 2, "home", 7},             //
                                         Case{"env_act_16", "enter", 1, 0, "there", 0},
                                         Case{"env_act_3", "twice", 0, 0, "there", 0, "bf_16"}, Case{"env_act_3", "under", 0, 0, "home", 0},
                                         Case{"env_act_4", "blow", 0, 0, "home", 0}, Case{"env_act_4", "twice", 0, 0, "thrown", 0},
                                         Case{"env_act_4", "under", 0, 0, "home", 0}, Case{"env_act_5", "blow", 2, 2, "home", 7},
                                         Case{"env_act_5", "twice", 2, 2, "there", 7}, Case{"env_act_5", "under", 0, 2, "home", 7},
                                         Case{"env_act_16", "open", 0, 0, "home", 1}, Case{"env_act_16", "blow", 1, 0, "home", 0},
                                         Case{"env_act_16", "twice", 1, 0, "there", 0}, Case{"env_act_16", "under", 0, 1, "home", 0}),
                         [](const auto& info) { return info.param.row + info.param.way; });

}  // namespace
