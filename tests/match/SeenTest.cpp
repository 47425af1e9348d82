// What a player sees of the others: who hides, what they wear, and that it stays so.
#include <gmock/gmock.h>

#include <set>

#include "MatchBench.h"
#include "match/event/RanderCallbackCenter.h"

namespace {

using Sight = CharacterLook::Sight;

// Stands in for a drawn character and only remembers what it was told: the last sight, the props
// now worn, and how often it was pushed into an object or made to stand. The tests read these
// through Seen::Of.
struct Figure : CharacterLook {
    Sight sight = Sight::visible;
    std::set<std::string> worn;
    int pushes = 0, stands = 0;
    bool isInside = false;  // of a pond or a refuge
    void Show(Sight now) override { sight = now; }
    void AddProp(const std::string&, const std::string& id) override { worn.insert(id); }
    // An empty ID takes off everything. The cast to void gives both branches the same type, which
    // the conditional operator needs.
    void DesProp(const std::string& id) override { id.empty() ? worn.clear() : void(worn.erase(id)); }
    void PushToObject(bool in) override {
        ++pushes;
        isInside = in;
    }
    void Stand(BlockObj&) override { ++stands; }
};

// The same for a block, of which only the grass matters here.
struct Ground : BlockLook {
    bool isClosed = false;  // the grass around the local player
    void GrassHiding(bool isHidden) override { isClosed = isHidden; }
};

class Seen : public testing::Test {
protected:
    Seen() {
        // The looks have to be set up before the match opens, because Of() and isClosed cast
        // without checking and rely on every look being a Figure or a Ground.
        MatchView::Get().makeBlock = [](auto&) { return std::make_unique<Ground>(); };
        MatchView::Get().makeCharacter = [](auto&) { return std::make_unique<Figure>(); };
        MatchView::Get().console = std::make_unique<BattleConsole>();
        match.Open("mode_ffa", 4);
        match.FirstTurn();
        ClearMeadow();
        me = PlayingData::player.get();
        other = PlayingData::OfSeat(1);
        // The other player begins in grass and so hidden from me; several tests take this as their
        // starting point.
        Become(*other->block(), "block_grass");
    }
    static Figure& Of(const PlayingData& player) { return static_cast<Figure&>(*player.character()->look); }
    static BuffData& Buff(const char* id) { return *BuffData::GetBuffDataData(id); }
    // The empty formula changes nothing by itself, but the work that follows an event still runs
    // and could undo what was shown before.
    static void Event() {
        EventRenderManager::RanderCallbackCenter::CallBack(TurnState::None, nullptr, Service::Formula(), -1);
    }

    MatchBench match;
    PlayingData *me = nullptr, *other = nullptr;
};

// The other player never leaves the grass, so sight has to follow the last OnHide call and not
// fall back to hidden when an event passes.
TEST_F(Seen, RevealedPlayersStayVisibleAfterTheEvent) {
    ASSERT_EQ(Of(*other).sight, Sight::hidden);
    other->character()->OnHide(false);
    Event();
    EXPECT_EQ(Of(*other).sight, Sight::visible);
    other->character()->OnHide();
    EXPECT_EQ(Of(*other).sight, Sight::hidden);
}

TEST_F(Seen, BuffsHideAndShowAsTheyComeAndGo) {
    // Adds the buff in my name and returns the sight right away, so a change must show without
    // waiting for an event.
    const auto with = [&](const char* id) {
        other->buffs()->AddBuff(Buff(id), me);
        return Of(*other).sight;
    };
    EXPECT_EQ(with("bf_16"), Sight::visible) << "caged in the grass";
    other->buffs()->DesBuff(Buff("bf_16"));
    EXPECT_EQ(Of(*other).sight, Sight::hidden);
    EXPECT_EQ(with("bf_22"), Sight::ghost) << "only the player who set the mark sees its target";
    // The grass has to go first, or it would have a say in the sight that the smoke is tested for.
    Become(*other->block(), "block_lawn");
    EXPECT_EQ(with("bf_30"), Sight::ghost) << "smoke";

    PlayingData& rabbit = *PlayingData::OfSeat(2);
    // The passive is in place before the buff comes, as the sight is read directly after AddBuff.
    rabbit.playingInfo().playingCompact.Data.Passive = core::Json::Object().Set("ab_jam_2", 1);
    rabbit.playingInfo().playingCompact.Save();
    rabbit.buffs()->AddBuff(Buff("bf_6"), &rabbit);
    EXPECT_EQ(Of(rabbit).sight, Sight::hidden) << "leaves";
    rabbit.buffs()->DesBuff(Buff("bf_6"));
    EXPECT_EQ(Of(rabbit).sight, Sight::visible);
}

// Moves the player by both ways there are: twice by walking, and once by the room's word alone.
// Each time the grass has to close over the new block and open again over the one left behind.
TEST_F(Seen, GrassClosesOverThePlayerOnEveryBlock) {
    const auto isClosed = [](const BlockObj& b) { return static_cast<Ground&>(*b.look).isClosed; };
    BlockObj &home = *me->block(), &next = *BlockAreaSystem::Around(home, 0, 1).front();
    for (BlockObj* block : {&home, &next}) Become(*block, "block_grass");
    me->character()->MoveTo(next, WalkType::normal, true, {}, {});
    EXPECT_TRUE(isClosed(next) && !isClosed(home));
    me->character()->MoveTo(home, WalkType::normal, true, {}, {});
    EXPECT_TRUE(isClosed(home) && !isClosed(next));
    // Only the room's data says that the player is on the next block; TakeRoomsMatch has to bring
    // the view after it.
    me->stateData->BlockPosition.Set(next.ID);
    ArenaManager::Instant->TakeRoomsMatch();
    EXPECT_TRUE(isClosed(next) && !isClosed(home));
}

TEST_F(Seen, DeadPlayersStayVisible) {
    other->character()->OnActive(true);
    other->display()->OnDead(me);
    // Going inactive comes after the death. The player still lies in grass, which would hide
    // somebody alive.
    other->character()->OnActive(false);
    EXPECT_EQ(Of(*other).sight, Sight::visible);
}

// Sets the room's data directly, as if it had changed while the line was down, and lets
// TakeRoomsMatch bring the figures into step with it.
TEST_F(Seen, TheRoomSaysWhatIsWornAfterABrokenLine) {
    other->buffs()->AddBuff(Buff("bf_1"), nullptr);
    other->buffs()->AddBuff(Buff("bf_22"), me);
    PlayingData& third = *PlayingData::OfSeat(2);
    third.buffs()->AddBuff(Buff("bf_1"), nullptr);
    CharacterManager::OnViewBodyUnhideAllPlayer(true);  // as if the player stood on a ramp
    // Kept as text, so that the room can give the third player exactly the same buffs back later.
    const std::string buffs = third.stateData->Buffs.Text();
    // Counted beforehand, to show that catching up neither pushes the figure into an object nor
    // makes it stand anew.
    const int pushes = Of(*other).pushes, stands = Of(*other).stands;

    other->stateData->Buffs.Set(Service::Formula());
    third.stateData->Buffs.Set(Service::Formula("bf_16", true));
    ArenaManager::Instant->TakeRoomsMatch();
    EXPECT_THAT(Of(*other).worn, testing::IsEmpty());
    // The mark is gone from the room's list and so is the view from the ramp, which leaves only
    // the grass to decide.
    EXPECT_EQ(Of(*other).sight, Sight::hidden);
    // The prop of bf_1 must be gone as well, as ElementsAre allows nothing besides bf_16.
    EXPECT_THAT(Of(third).worn, testing::ElementsAre("bf_16"));

    third.stateData->Buffs.Set(buffs);
    ArenaManager::Instant->TakeRoomsMatch();
    EXPECT_THAT(Of(third).worn, testing::ElementsAre("bf_1"));
    EXPECT_EQ(Of(*other).pushes, pushes) << "the player was in no pond";
    EXPECT_EQ(Of(*other).stands, stands);
}

TEST_F(Seen, APlayerWhosePondBrokeMeanwhileStandsInTheOpen) {
    BlockObj& pond = *BlockAreaSystem::Around(*me->block(), 0, 1).front();
    Become(pond, "block_pond");
    me->character()->MoveTo(pond, WalkType::normal, true, {}, {});
    ASSERT_TRUE(Of(*me).isInside);
    // Changes only the room's data, so the figure still counts as inside until the room's match is
    // taken.
    pond.RoomBlockData.isRedZone.Set(true);
    ArenaManager::Instant->TakeRoomsMatch();
    EXPECT_FALSE(Of(*me).isInside);
}

TEST_F(Seen, AStunWhileChoosingEndsTheTurnEarly) {
    const std::int32_t now = PlayingRoom::TurnRunningNumber.Int();
    // The stun has to fall in the Walk state, so the test first waits for it and gives up if it
    // doesn't come within the limit.
    ASSERT_TRUE(match.bench.RunUntil([&] { return match.Turn().ThisTurnState() == TurnState::Walk; }, 5, 0.1));
    me->buffs()->AddBuff(Buff("bf_31"), other);
    Event();
    // The limit of 8 carries the test: a turn that ended only later would fail it.
    EXPECT_TRUE(match.bench.RunUntil([&] { return PlayingRoom::TurnRunningNumber.Int() > now; }, 8, 0.1));
}

TEST_F(Seen, PlayersOnARampSeeEverybodyAlsoAfterAFlight) {
    BlockObj& ramp = *BlockAreaSystem::Around(*me->block(), 0, 1).front();
    ramp.EnvironmentInBlock.OnPlayingAdd(*EnvironmentData::GetEnvironmentData("env_nat_3"), nullptr, nullptr);
    me->buffs()->AddBuff(Buff("bf_13"), nullptr);
    // The player arrives on the ramp while bf_13 is still on, and the sight is checked only once
    // it is removed. The end of the flight has to notice the ramp by itself, without another step.
    me->character()->MoveTo(ramp, WalkType::warp, true, {}, {});
    me->buffs()->DesBuff(Buff("bf_13"));
    EXPECT_EQ(Of(*other).sight, Sight::ghost);
    // Leaving the ramp takes its view away, and the grass hides the other player again.
    me->character()->MoveTo(*BlockAreaSystem::Around(ramp, 0, 1).front(), WalkType::normal, true, {}, {});
    EXPECT_EQ(Of(*other).sight, Sight::hidden);
}

// Players who get these in their own turn have them in the next one, and are rid of them in the one after.
TEST_F(Seen, BuffsFromThePlayersOwnTurnLastForTheNext) {
    for (const char* id : {"bf_2", "bf_12", "bf_16", "bf_17", "bf_28", "bf_31"}) {
        // Read anew for each buff, since has(2) leaves the number 8 turns further on.
        const std::int32_t now = PlayingRoom::TurnRunningNumber.Int();
        const auto has = [&](int rounds) {
            // With four players a round is 4 turns: from turn 5, has(1) looks at turn 9 and has(2)
            // at turn 13. OnUpdate is what lets buffs run out.
            PlayingRoom::TurnRunningNumber.Set(now + 4 * rounds);
            other->buffs()->OnUpdate();
            return other->buffs()->isHave(Buff(id));
        };
        PlayingRoom::PlayerTurn.Set(other->userSeat());
        // The turn must be the other player's and have started before the buff is added, so that
        // it counts as one from their own turn.
        other->display()->OnStartTurn(now);
        other->buffs()->AddBuff(Buff(id), nullptr);
        EXPECT_TRUE(has(1)) << id;
        EXPECT_FALSE(has(2)) << id;
    }
}

// A cage that drops on a player in another's turn, or just before their own, holds as long as one that they walked into: for the
// next walk.
TEST_F(Seen, AHoldCostsOneWalkWhoeverLaidIt) {
    // Every buff is laid once in my turn and once in the other player's, and has to end at the
    // same time in both.
    for (const PlayingData* turn : {me, other})
        for (const char* id : {"bf_12", "bf_16", "bf_17", "bf_28", "bf_31"}) {
            // One past the running number, so the buff is given for a turn that is about to come.
            // With now at 10 it must still hold in turn 13 and be gone in turn 14, when the round
            // of four is complete.
            const std::int32_t now = PlayingRoom::TurnRunningNumber.Int() + 1;
            const auto hasIn = [&](int turns) {
                PlayingRoom::TurnRunningNumber.Set(now + turns);
                other->buffs()->OnUpdate();
                return other->buffs()->isHave(Buff(id));
            };
            PlayingRoom::PlayerTurn.Set(turn->userSeat());
            other->buffs()->AddBuff(Buff(id), me, now);
            EXPECT_TRUE(hasIn(3)) << id;  // that of the last player before me
            EXPECT_FALSE(hasIn(4)) << id;
        }
}

}  // namespace
