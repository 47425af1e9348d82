// Every trap against every way to set it off.
#include <gmock/gmock.h>

#include "MatchBench.h"
#include "match/board/EnvironmentManager.h"
#include "match/event/ChooseGround.h"
#include "match/event/TakeAction.h"
#include "match/event/Walk.h"

namespace {

using std::string;

// A match in which nobody moves by themselves: "me" beside a block with another player's trap, "near" beyond it.
struct TrapGround {
    MatchBench match;
    PlayingData *me = nullptr, *near = nullptr, *maker = nullptr;
    BlockObj *home = nullptr, *at = nullptr, *beyond = nullptr, *far = nullptr;  // a spring throws to the last one

    TrapGround() {
        MatchView::Get().console = std::make_unique<BattleConsole>();
        match.Open("mode_ffa", 4);
        match.FirstTurn();
        // Whatever the map has put on the blocks goes first: it would change the hearts, the buffs
        // and the number of opened blocks that the table expects.
        for (BlockObj* b : BlockAreaSystem::All()) {  // a bare meadow
            EnvironmentManager::Tools::DesAll(*b);
            b->RoomBlockData.BlockDataID.Set(BlockData::GetBlockData(BlockType::Lawn)->ID);
            b->OnUpdate();
        }
        me = PlayingData::players[0].get();
        near = PlayingData::players[1].get();
        maker = PlayingData::players[2].get();
        // The block of the trap is taken from the middle of the list. home and beyond are the two
        // ends of the same list of neighbours, so they differ as long as it has more than one
        // entry.
        at = BlockAreaSystem::All()[BlockAreaSystem::All().size() / 2];
        home = BlockAreaSystem::Around(*at, 0, 1).front();
        beyond = BlockAreaSystem::Around(*at, 0, 1).back();
        far = BlockAreaSystem::Around(*at, 2, 3).front();
        // The target of the throw is fixed here, before a spring is laid, so that "thrown" in the
        // table means one known block.
        EnvironmentData& spring = *EnvironmentData::GetEnvironmentData("env_act_4");
        spring.debug.isDebug = true;
        spring.debug.Formula.AddOrUpdateFormula("toBlock", far->ID);
        Put(*me, *home);
        Put(*near, *beyond);
        // Both walks must be over before SetOff begins, or a late arrival could set off the trap.
        match.bench.Run(3);
    }
    void Put(PlayingData& who, BlockObj& where) {
        EventRenderManager::Walk::DiractWalking({.playing = &who, .targetBlock = &where, .walk = WalkType::forcemove});
    }

    // An empty row lays nothing. The trap belongs to maker, so it is another player's for both
    // "me" and "near".
    void Lay(const string& row) {
        if (!row.empty()) at->EnvironmentInBlock.OnPlayingAdd(*EnvironmentData::GetEnvironmentData(row), maker, nullptr);
    }
    // "dug" and "under" affect a player on the block of the trap: it was placed there and waits, or goes off as it is placed.
    void SetOff(const string& way, const string& row) {
        // The seed is set before anything else happens in the case, so each run draws the same
        // numbers.
        engine::SeedRandom(2);  // burrs fly anywhere: here, past everybody
        if (way == "dug") {
            // The player stands here before the trap is laid. That way it is the opening of the
            // block that sets it off, not a step onto it.
            Put(*near, *at);
            match.bench.Run(3);
        }
        // For "under" the trap is laid further down by an action, on the block beyond instead of
        // this one.
        if (way != "under") Lay(row);
        match.bench.Run(1);
        if (way == "enter" || way == "twice") EventRenderManager::Walk::Call(*me, at, WalkType::normal);
        if (way == "twice") {
            // The second player must come right after the first has stopped, while the trap may
            // still be going off. The small steps of 0.02 seconds keep that moment from being
            // missed, as a spring soon throws the first player away.
            match.bench.RunUntil([&] { return me->block() == at && !me->character()->IsWalking(); }, 3, 0.02);
            Put(*near, *at);
        }
        // Both ways open the block with no player behind it. They differ in who stands there:
        // nobody for "open", "near" for "dug".
        if (way == "open" || way == "dug")
            EventRenderManager::ChooseGround::NpcOpenBlock({at}, nullptr, Service::Formula("system_call", true), false);
        if (way == "blow") EventRenderManager::TakeAction::Call(*me, *ActionData::GetActionData("act_16"), *at);  // a mallet
        if (way == "under") {
            // The action takes the trap to lay from its formula, so the row is written there
            // first. Its target is the block on which "near" stands.
            ActionData& laying = *ActionData::GetActionData("act_151");
            laying.Formula.AddOrUpdateFormula("environmentID", row);
            EventRenderManager::TakeAction::Call(*me, laying, *beyond);
        }
        // Throws, blasts and buffs need time to play out. The test compares the result after this
        // wait.
        match.bench.Run(6);
    }

    // Where the player is, the hearts lost, and the buffs: "there -1 bf_16".
    string Tell(const PlayingData& who) const {
        const BlockObj* block = who.block();
        // The first match counts, and a block that is none of the four gives "elsewhere". Hearts
        // are told when some are lost, and buffs follow: a player who is unhurt and free of buffs
        // at home gives just "home".
        string told = block == home ? "home" : block == at ? "there" : block == beyond ? "beyond" : block == far ? "thrown" : "elsewhere";
        if (const int lost = who.stateData->Hp.CountPoint()) told += " -" + std::to_string(lost);
        const Service::Formula buffs = who.stateData->Buffs.Formula();
        for (const auto& buff : buffs.GetFormulaDatas()) told += ' ' + buff->Name;
        return told;
    }
};

struct TrapCase {
    string row, way, me, near;
    // Left out in the table where no block may be open at the end.
    int broken = 0;  // blocks
};

class Traps : public testing::TestWithParam<TrapCase> {};

// Each case gets a new ground, sets off one trap in one way and compares both players, the board
// and what is left of the trap.
TEST_P(Traps, BurstOnceAndAreGone) {
    const TrapCase& c = GetParam();
    TrapGround g;
    g.SetOff(c.way, c.row);
    EXPECT_EQ(g.Tell(*g.me), c.me);
    EXPECT_EQ(g.Tell(*g.near), c.near);
    // The whole board is counted, so a block that opens far away fails the case too.
    EXPECT_EQ(std::ranges::count_if(BlockAreaSystem::All(), &BlockObj::isOpenedBlock), c.broken);
    // Both blocks are looked at because "under" lays its trap on the one beyond. The data and the
    // objects made for it are kept apart, so each must be empty.
    for (const BlockObj* b : {g.at, g.beyond}) {
        EXPECT_TRUE(b->EnvironmentInBlock.GetEnvironmentData().empty());
        EXPECT_TRUE(b->EnvironmentInBlock.EnvironmentObjs().empty());
    }
    // A turn clock that is still paused here means that some step of the event has not reported
    // its end.
    EXPECT_FALSE(g.match.Turn().IsPauseTiming()) << "somebody still waits for it";
}

constexpr const char *mine = "env_act_2", *cage = "env_act_3", *spring = "env_act_4", *tnt = "env_act_5", *burr = "env_act_16";

// Five traps times six ways make thirty cases. The "twice" rows show that a trap bursts once: with
// the mine, the first player has "there -1" and the second, on the same block, "there" without a
// loss. The test's name joins row and way, as in "env_act_2enter", which must be unique and free
// of spaces.
INSTANTIATE_TEST_SUITE_P(All, Traps,
                         testing::Values(TrapCase{mine, "enter", "there -1", "beyond"},           //
                                         TrapCase{mine, "open", "home", "beyond", 1},             //
                                         TrapCase{mine, "dug", "home", "there -1", 1},            //
                                         TrapCase{mine, "blow", "home -1", "beyond"},             //
                                         TrapCase{mine, "under", "home", "beyond -1"},            //
                                         TrapCase{mine, "twice", "there -1", "there"},            //
                                         TrapCase{cage, "enter", "there bf_16", "beyond"},        //
                                         TrapCase{cage, "open", "home", "beyond", 1},             //
                                         TrapCase{cage, "dug", "home", "there", 1},               //
                                         TrapCase{cage, "blow", "home", "beyond"},                //
                                         TrapCase{cage, "under", "home", "beyond bf_16"},         //
                                         TrapCase{cage, "twice", "there bf_16", "there"},         //
                                         TrapCase{spring, "enter", "thrown", "beyond"},           //
                                         TrapCase{spring, "open", "home", "beyond", 1},           //
                                         TrapCase{spring, "dug", "home", "there", 1},             //
                                         TrapCase{spring, "blow", "home", "beyond"},              //
                                         TrapCase{spring, "under", "home", "thrown"},             //
                                         TrapCase{spring, "twice", "thrown", "there"},            //
                                         TrapCase{tnt, "enter", "there -2", "beyond -2", 7},      //
                                         TrapCase{tnt, "open", "home -2", "beyond -2", 7},        //
                                         TrapCase{tnt, "dug", "home -2", "there -1", 7},          //
                                         TrapCase{tnt, "blow", "home -2", "beyond -2", 7},        //
                                         TrapCase{tnt, "under", "home", "beyond -2", 7},          //
                                         TrapCase{tnt, "twice", "there -2", "there -2", 7},       //
                                         TrapCase{burr, "enter", "there -1", "beyond"},           //
                                         TrapCase{burr, "open", "home", "beyond", 1},             //
                                         TrapCase{burr, "dug", "home", "there -1", 1},            //
                                         TrapCase{burr, "blow", "home -1", "beyond"},             //
                                         TrapCase{burr, "under", "home", "beyond -1"},            //
                                         TrapCase{burr, "twice", "there -1", "there"}),
                         [](const auto& info) { return info.param.row + info.param.way; });

}  // namespace
