// How long buffs last, and how some of them change what their holder chooses.
#include <gmock/gmock.h>

#include "MatchBench.h"
#include "gamedata/Rows.h"
#include "match/hand/ActionStatus.h"

namespace {

// The tests use a small buff table of their own, so they don't depend on how the game's buffs are
// tuned.
class Buffs : public testing::Test {
protected:
    Buffs() {
        match.Open("mode_ffa", 3);
        match.FirstTurn();
        // The columns after the last one filled in may be left out. A Formula without a duration
        // means no time limit, as "short" shows.
        BuffData::InitDataTable(Rows(R"(
            BuffID  | BuffEffect      | Formula                | Affects | Model | DisplayBuff | DisplayDuration | Addition | BuffType
            long    | none            | duration:2,            | silent
            short   | none            |                        | unmove
            again   | lure            | duration:2,buffID:'short',
            float   | none            |                        | outworld
            dizzy   | dizzy
            beer    | beer
            blind   | blind
            silent  | silent          | duration:2,
            ponds   | actionspacetype | blockID:'block_pond',)"));
        me = PlayingData::player.get();
        // A fixed turn to count from: the tests move this number instead of playing turns.
        PlayingRoom::TurnRunningNumber.Set(10);
    }
    ~Buffs() override { GameDataTableManager::Reset(); }  // the next match gets the game's own rows again
    static BuffData& Row(const char* id) { return *BuffData::GetBuffDataData(id); }
    void Give(const char* id) { me->buffs()->AddBuff(Row(id), nullptr); }
    bool Has(const char* id) const { return me->buffs()->isHave(Row(id)); }
    // Ends the turn for this player's buffs alone, without moving the turn number.
    void EndTurn() {
        Core::CoreBuff::Endturn e(me);
        e.CallEvent(Core::Call::caster);
    }

    MatchBench match;
    PlayingData* me = nullptr;
};

TEST_F(Buffs, LastForTheTurnsOfAllLivingPlayers) {
    Give("long");
    // Two rounds of three living players make 6 turns.
    EXPECT_EQ(me->buffs()->GetDuration(Row("long")), 6);
    EXPECT_TRUE(me->buffs()->IsAffect(Affect::silent));
    PlayingRoom::TurnRunningNumber.Set(12);
    PlayingData::OfSeat(2)->stateData->isDead.Set(true);
    // With two alive the whole span is 2 * 2 = 4 turns, and 2 of them have passed since turn 10.
    // The length is worked out anew at each question, not fixed when the buff is given.
    EXPECT_EQ(me->buffs()->GetDuration(Row("long")), 2) << "a death shortens it";
    Give("long");
    EXPECT_EQ(me->buffs()->GetDuration(Row("long")), 4) << "the new one replaces it";
    EXPECT_EQ(me->stateData->Buffs.Formula().Count(), 1u);
    // The second one was given at turn 12 and lasts 4, so 16 is the first turn without it.
    // OnUpdate is what takes it away.
    PlayingRoom::TurnRunningNumber.Set(16);
    me->buffs()->OnUpdate();
    EXPECT_FALSE(Has("long") || me->buffs()->IsAffect(Affect::silent));

    Give("short");
    me->buffs()->OnUpdate();
    EXPECT_TRUE(Has("short")) << "it has no time limit";
    EndTurn();
    EXPECT_FALSE(Has("short"));
}

TEST_F(Buffs, DontReachPlayersWhoAreDeadOrOutOfTheWorld) {
    Give("float");
    // The refusal is silent: AddBuff reports nothing here, and the buff just isn't there
    // afterwards.
    Give("long");
    EXPECT_FALSE(Has("long"));
    // "float" has to go first, so that the second refusal can come from the death alone.
    me->buffs()->DesBuff(Row("float"));
    me->localdata.isDead = true;
    Give("long");
    EXPECT_FALSE(Has("long"));
}

// The mark is sent with the event: a calculation alone uses nothing up.
TEST_F(Buffs, ApplyOnceInACalculation) {
    Give("again");
    // The question itself leaves the mark, so asking twice gives two different answers. ForgetUses
    // wipes the marks and the buff counts again.
    EXPECT_TRUE(me->buffs()->IsBuffOnceTime(Row("again")));
    EXPECT_FALSE(me->buffs()->IsBuffOnceTime(Row("again")));
    EXPECT_EQ(me->buffs()->GetBuffData().size(), 1u);
    PlayerBuff::ForgetUses();
    EXPECT_TRUE(me->buffs()->IsBuffOnceTime(Row("again")));
    // This is the lasting use: the buff leaves GetBuffData but stays in GetBuffLocalData.
    me->buffs()->UpdateBuff(Row("again"), "unactive", "0");
    EXPECT_TRUE(me->buffs()->GetBuffData().empty());
    EXPECT_EQ(me->buffs()->GetBuffLocalData().size(), 1u) << "it is still worn";
}

TEST_F(Buffs, CanMisdirectTheirHolder) {
    const Blocks open = BlockAreaSystem::GetBlockAvalible();
    // A result of 1 means that the choice was left alone, more that it was scattered, and -1 that
    // at least one try ended without any block.
    const auto ends = [&](const char* buff, bool isWalk, WalkType walk, const Blocks& blocks) {  // how many places forty tries end at
        Give(buff);
        std::set<BlockObj*> chosen;
        for (int i = 0; i < 40; ++i) {
            Core::CoreBuff::WalkDir step(me);
            step.blocks = blocks;
            step.blockSelection = open[0];
            step.walk = std::int32_t(walk);
            Core::CoreBuff::ActionDir aim(me);
            aim.blocks = blocks;
            aim.blockSelection = open[0];
            // Both events are filled in alike, but just one is called, so a buff is tested on
            // walking or on aiming and never on both at once.
            isWalk ? step.CallEvent(Core::Call::caster) : aim.CallEvent(Core::Call::caster);
            chosen.insert(isWalk ? step.blockSelection : aim.blockSelection);
        }
        me->buffs()->DesBuff(Row(buff));
        return chosen.contains(nullptr) ? -1 : int(chosen.size());
    };
    // "beer" scatters normal walks, while a warp, an empty list of blocks and an aim leave the
    // choice as it was. "dizzy" does the reverse and scatters aims but not walks; "blind" scatters
    // both.
    EXPECT_GT(ends("beer", true, WalkType::normal, open), 5);
    EXPECT_EQ(ends("beer", true, WalkType::warp, open), 1);
    EXPECT_EQ(ends("beer", true, WalkType::normal, {}), 1);
    EXPECT_EQ(ends("beer", false, {}, open), 1);
    EXPECT_GT(ends("dizzy", false, {}, open), 5);
    EXPECT_EQ(ends("dizzy", true, WalkType::normal, open), 1);
    EXPECT_GT(ends("blind", true, WalkType::normal, open), 5);
    EXPECT_GT(ends("blind", false, {}, open), 5);
    EXPECT_EQ(ends("blind", false, {}, {}), -1) << "without a target there is none to miss";
}

TEST_F(Buffs, SilenceIsWashedOff) {
    BlockObj& pond = *BlockAreaSystem::Around(*me->block(), 0, 1).front();
    pond.RoomBlockData.BlockDataID.Set("block_pond");
    // Setting the ID changes the data of the room; OnUpdate makes the block follow it before the
    // buff looks at it.
    pond.OnUpdate();
    Give("ponds");
    Core::CoreBuff::ActionDir aim(me);
    aim.blocks = {me->block(), &pond};
    aim.CallEvent(Core::Call::calculate);
    EXPECT_THAT(aim.blocks, testing::ElementsAre(&pond));
    // The player's own block is dropped from the list altogether, not moved to the ignored ones.
    EXPECT_TRUE(aim.ignoreBlocks.empty());

    Give("silent");
    Core::CoreBuff::SeleteAction card(me);
    card.CallEvent(Core::Call::caster);
    EXPECT_EQ(card.actionItemStatus, std::int32_t(ActionItemStatus::Block));
    Core::CoreBuff::Walking step(me);
    step.target = &pond;
    // The turn number hasn't moved since the buff was given, so it can't have run out: the step
    // onto the pond is what removes it.
    step.CallEvent(Core::Call::caster);
    EXPECT_FALSE(Has("silent"));
}

}  // namespace
