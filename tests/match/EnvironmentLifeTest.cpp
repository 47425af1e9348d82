// What lies on a block, from its set-up to its end: whom it hurts, what it gives, and when it goes.
#include <gmock/gmock.h>

#include "MatchBench.h"
#include "match/activity/GameActivityManager.h"
#include "match/board/EnvironmentManager.h"
#include "match/effects/ArenaReward.h"
#include "match/event/ChooseGround.h"
#include "match/event/EventService.h"
#include "match/event/RanderCallbackCenter.h"
#include "match/event/Walk.h"

namespace {

using Core::Call::calculate, Core::Call::caster;

// Each text is what Tell must return after one stage of FromSetUpToTheEnd, word for word. Empty
// means no heart lost, no buff and the thing still in place; "-1 gone" means one heart lost and
// the thing used up.
struct Life {
    const char* id;
    const char *under, *entered, *left;  // how it affects a player who stands there, who walks in, and who walks out again
    const char *struck, *opened;
    int ends;                            // of turns that it lasts; 0: any number
};
// Tests lay a thing on `here`, raise moments on that block by hand and read the outcome with Tell.
// `ev` ties the helpers together: Lay sets it, and IsThere and Tell ask about it, so Lay has to
// come before either of them.
class EnvironmentLife : public testing::Test {
protected:
    EnvironmentLife() {
        match.Open("mode_ffa", 4);
        match.FirstTurn();
        ClearMeadow();
        // The front row needs at least three blocks, because `beside` is the one after its middle.
        const Blocks& row = BlockAreaSystem::Board()->blocks2D().front();
        here = row[row.size() / 2];
        beside = row[row.size() / 2 + 1];
        maker = PlayingData::Ready()[0];
        visitor = PlayingData::Ready()[1];
        for (std::size_t i = 0; i < PlayingData::Ready().size(); ++i)
            Stand(*PlayingData::Ready()[i], *BlockAreaSystem::GetBlockBorder(0)[i * 3]);
    }

    // Whatever was laid last is what IsThere and Tell report on. To add something without changing
    // the subject, call OnPlayingAdd directly, as the test of smoke, light and oil does.
    void Lay(const char* id) {
        ev = EnvironmentData::GetEnvironmentData(id);
        here->EnvironmentInBlock.OnPlayingAdd(*ev, maker, nullptr);
    }
    // Leaves the maker with this one passive, at its highest value. A second call replaces the
    // first passive instead of adding to it.
    void Learn(PassiveAbility passive) {
        const AbilityData& row = *AbilityData::GetAbilityDataByEffect(passive);
        auto& compact = maker->playingInfo().playingCompact;
        compact.Data = compact.Stored();
        compact.Data.Passive = core::Json::Object();
        compact.Data.Passive.Set(row.ID, row.PassiveMaxValue());
        compact.Save();
    }
    void Walk(BlockObj& to) { EventRenderManager::Walk::DiractWalking({.playing = visitor, .targetBlock = &to}); }

    // Runs one moment on `here` through both phases, calculate and then caster, with a new Moment
    // each time but the same event formula, and then hands that formula to the callbacks. `fill`
    // runs once per phase, so it should only set fields and not count or change anything.
    template <class Moment, class Fill> void Fire(Fill fill) {
        const Service::Formula event;
        for (const Core::Call phase : {calculate, caster}) {
            Moment e(here);
            e.formula = event;
            fill(e);
            e.CallEvent(phase);
        }
        EventRenderManager::RanderCallbackCenter::CallBack(TurnState::None, nullptr, event, -1);
    }
    void Strike(const char* action, PlayingData& by) {
        Fire<Core::CoreEnvironment::Hit>([&](auto& e) {
            e.playing = &by;
            e.action = ActionData::GetActionData(action);
        });
    }
    // Raises the end of a turn for `here` alone and doesn't move the match to its next turn, so a
    // loop of these calls counts exactly the ends that the thing has seen.
    void EndTurnOf(PlayingData& player) {
        Fire<Core::CoreEnvironment::Endturn>([&](auto& e) { e.playing = &player; });
    }

    // Both the data and its parent object must be found on `here`; one without the other counts as
    // gone.
    bool IsThere() const {
        return here->EnvironmentInBlock.IsHaveEnvironmentData(*ev) && here->EnvironmentInBlock.GetParentEnvironmentObj(*ev);
    }
    // "-1 hide gone": hearts, buffs, and whether it is still there. Afterwards hearts and buffs are reset.
    std::string Tell(PlayingData& player) {
        std::string told;
        const auto add = [&](const std::string& word) { told += (told.empty() ? "" : " ") + word; };
        if (const std::int32_t lost = player.stateData->Hp.CountPoint()) add("-" + std::to_string(lost));
        const Service::Formula buffs = player.stateData->Buffs.Formula();
        for (const auto& buff : buffs.GetFormulaDatas()) add(buff->Name);
        if (!IsThere()) add("gone");
        // Clearing hearts and buffs makes each Tell report only what happened to this player since
        // the previous one. "gone" is about the block, so it shows up for whichever player is
        // asked.
        player.stateData->ResetState();
        player.buffs()->OnUpdate();
        return told;
    }

    MatchBench match;
    BlockObj *here = nullptr, *beside = nullptr;
    PlayingData *maker = nullptr, *visitor = nullptr;
    EnvironmentData* ev = nullptr;
};

// Takes each row through five stages: laid under the visitor, walked into, walked out of, struck
// and outlasted, then opened. The thing is laid anew before a stage wherever the one before may
// have used it up.
TEST_F(EnvironmentLife, FromSetUpToTheEnd) {
    const Life lives[] = {
        {"env_act_1", "", "-1", "", "", "gone", 8},
        {"env_act_7", "bf_30", "bf_30", "", "", "gone", 8},
        {"env_act_8", "", "gone", "", "", "gone", 0},
        {"env_act_12", "", "", "", "", "gone", 5},
        {"env_act_14", "bf_14", "bf_14", "bf_14", "", "gone", 8},
        {"env_act_10", "", "", "", "-1 gone", "gone", 12},
        {"env_act_11", "", "", "", "", "gone", 0},
        {"env_nat_6", "", "", "", "gone", "gone", 0},
        {"env_act_9", "", "gone", "", "gone", "gone", 4},
        {"env_act_13", "bf_28", "bf_28", "", "", "gone", 0},
        {"env_gact_1", "", "gone", "", "gone", "gone", 0},
        {"env_gact_2", "", "gone", "", "gone", "gone", 0},
        {"env_gact_3", "", "gone", "", "gone", "gone", 0},
        {"env_gact_6", "", "", "", "", "gone", 0},
    };
    const auto& rows = BlockAreaSystem::Board()->blocks2D();
    for (std::size_t i = 0; i < std::size(lives); ++i) {
        const Life& life = lives[i];
        SCOPED_TRACE(life.id);
        // Gives each row a block of its own, so nothing is left over from the row before: rows 0
        // to 7 use the front line, and row 9 gets rows[2][1]. The board needs at least three
        // lines, with eight blocks in the first.
        here = rows[i / 8 * 2][i % 8];
        beside = BlockAreaSystem::Filter_IgnoreRedZone(BlockAreaSystem::Around(*here, 0, 1)).back();
        Stand(*visitor, *here);
        Lay(life.id);
        EXPECT_EQ(Tell(*visitor), life.under);
        // Stepping out first makes the next walk a real entry. Anything the step out does to the
        // visitor is counted under `entered` as well.
        Walk(*beside);
        Walk(*here);
        EXPECT_EQ(Tell(*visitor), life.entered);
        // Needed for rows such as env_act_9, which the walk in has just removed; without it there
        // would be nothing to walk out of.
        Lay(life.id);
        Walk(*beside);
        EXPECT_EQ(Tell(*visitor), life.left);

        Lay(life.id);
        // The visitor strikes from `beside`, so the heart that env_act_10 takes here is lost
        // without standing on it.
        Strike("act_1", *visitor);  // a grenade breaks everything breakable
        EXPECT_EQ(Tell(*visitor), life.struck);

        Lay(life.id);
        int ends = 0;
        // Stops at the end that removes the thing: env_act_9 gives 4. A row with 0 has to survive
        // all 20 ends, since the cap is then the expected count.
        for (; IsThere() && ends < 20; ++ends) EndTurnOf(*maker);
        EXPECT_EQ(ends, life.ends ? life.ends : 20);
        Tell(*visitor);  // resets what it did to the visitor meanwhile

        Lay(life.id);
        EventRenderManager::ChooseGround::NpcOpenBlock({here}, nullptr, {}, false);
        EXPECT_EQ(Tell(*visitor), life.opened);
    }
}

// Covers three cases: laid on a pond, either thing is gone at once; a fire already burning as the
// rain begins lasts until the next start of a turn; a fire laid during the rain is gone at once.
TEST_F(EnvironmentLife, WaterAndRainPutFireOut) {
    Become(*here, "block_pond");
    for (const char* id : {"env_act_1", "env_act_7"}) {
        Lay(id);
        EXPECT_FALSE(IsThere()) << id;
    }
    // The pond would put the next fire out by itself, and then the check before the start of the
    // turn would fail.
    Become(*here, "block_grass");
    Lay("env_act_1");
    // The rain is looked up through the formula of `ev`, so env_act_1 has to be laid before this
    // line.
    GameActivityManager::Tools::Set(*GameActivityData::GetActionData(ev->Formula()["rain_id"].Text), 1);
    EXPECT_TRUE(IsThere());
    Fire<Core::CoreEnvironment::Startturn>([&](auto& e) { e.playing = maker; });
    EXPECT_FALSE(IsThere());
    Lay("env_act_1");
    EXPECT_FALSE(IsThere());
    EXPECT_TRUE(here->BlockStatusData.isGrass());
}

TEST_F(EnvironmentLife, OilBurnsOnWhenFireMeetsIt) {
    // Puts the visitor's character on all blocks around at once, so the damage doesn't depend on
    // which of them the fire picks. The same loop at the end takes it off again.
    for (BlockObj* near : BlockAreaSystem::Around(*here, 0, 2)) near->Put(*visitor->character(), true);  // wherever the fire spreads
    Lay("env_act_8");
    Strike("act_13", *maker);
    EXPECT_TRUE(here->BlockStatusData.isHaveEvirionmentCallEffect(CallEffect::firewall));
    // "gone" is the oil, which is still `ev`; the firewall that took its place is a separate
    // effect on the block, checked above.
    EXPECT_EQ(Tell(*visitor), "-2 gone");
    for (BlockObj* near : BlockAreaSystem::Around(*here, 0, 2)) near->Put(*visitor->character(), false);
}

// The lower thing comes first and the thrown ones after it, without Lay, so that IsThere still
// asks about the lower one. The block isn't cleared between rounds, so the second and third are
// laid among what was thrown before.
TEST_F(EnvironmentLife, SmokeLightAndOilLieOverWhatStandsThere) {
    for (const char* below : {"env_act_2", "env_act_9", "env_act_10"}) {
        Lay(below);
        for (const char* thrown : {"env_act_7", "env_act_8", "env_act_12"})
            here->EnvironmentInBlock.OnPlayingAdd(*EnvironmentData::GetEnvironmentData(thrown), visitor, nullptr);
        EXPECT_TRUE(IsThere()) << below;
    }
}
// The opposite order: a trap laid after env_act_7 and env_act_8 must neither remove them nor be
// refused. Clearing before each trap keeps the count at exactly three.
TEST_F(EnvironmentLife, TrapsLieInTheGroundBelowThem) {
    for (const char* trap : {"env_act_2", "env_act_3", "env_act_4", "env_act_5", "env_act_13", "env_act_16"}) {
        ClearMeadow();
        for (const char* id : {"env_act_7", "env_act_8", trap}) Lay(id);
        EXPECT_EQ(here->EnvironmentInBlock.EnvironmentObjs().size(), 3u) << trap;
    }
    ClearMeadow();
    for (const char* id : {"env_act_7", "env_act_2"}) Lay(id);
    Walk(*here);
    match.bench.Run(3);
    // Both things act on one step: the trap takes the heart and is gone, being the last one laid,
    // while bf_30 comes from env_act_7, which stays.
    EXPECT_EQ(Tell(*visitor), "-1 bf_30 gone");
    EXPECT_TRUE(here->BlockStatusData.isHaveEvirionmentCallEffect(CallEffect::smoke));
}

// Two patches burn within one event, and each shot must land within two blocks of the patch it
// came from. The patches lie half a front row apart, so targets mixed up between them would show.
TEST_F(EnvironmentLife, EachPatchOfOilBurnsOnAroundItself) {
    struct Shots : Stage {
        std::vector<std::pair<BlockObj*, BlockObj*>> all;
        void Shoot(std::string_view, BlockObj& from, BlockObj& to, Done, bool) override { all.emplace_back(&from, &to); }
    };
    auto stage = std::make_unique<Shots>();
    // The reference is taken before the stage is handed to MatchView, which owns it from then on;
    // it holds only while that stage stays in place.
    const Shots& shots = *stage;
    MatchView::Get().stage = std::move(stage);
    BlockObj* const patches[] = {here, BlockAreaSystem::Board()->blocks2D().front().front()};
    for (BlockObj* patch : patches) {
        here = patch;
        Lay("env_act_8");
    }
    const Service::Formula event;
    // Both patches are calculated before either is carried out, unlike in Fire, which knows only
    // `here`. The second phase thus meets a formula that has been through both calculations.
    for (const Core::Call phase : {calculate, caster})
        for (BlockObj* patch : patches) {
            Core::CoreEnvironment::Hit e(patch);
            e.playing = maker;
            e.action = ActionData::GetActionData("act_13");
            e.formula = event;
            e.CallEvent(phase);
        }
    EXPECT_EQ(shots.all.size(), 4u);
    for (const auto& [from, to] : shots.all) EXPECT_TRUE(BlockAreaSystem::isHaveBlock(to, BlockAreaSystem::Around(*from, 0, 2)));
}

// env_act_12 lasts five ends, here four of the maker's and one of the visitor's. The buff goes to
// whoever stands on the block, even its maker, and not to the visitor beside it.
TEST_F(EnvironmentLife, LightBlindsTheOtherSide) {
    Stand(*visitor, *beside);
    Stand(*maker, *here);
    Lay("env_act_12");
    for (int i = 0; i < 4; ++i) EndTurnOf(*maker);
    EXPECT_EQ(Tell(*visitor), "");
    EndTurnOf(*visitor);  // everybody's turns count, not only its maker's
    EXPECT_EQ(Tell(*visitor), "gone");
    EXPECT_EQ(Tell(*maker), "bf_23 gone");
}

TEST_F(EnvironmentLife, TheFlytrapBitesNearbyPlayers) {
    Lay("env_nat_6");
    EndTurnOf(*maker);
    EXPECT_EQ(Tell(*visitor), "");
    Stand(*visitor, *beside);
    int bites = 0;
    for (int i = 0; i < 60; ++i) {
        EndTurnOf(*maker);
        // Only a bite that leaves the plant standing counts, because "-1 gone" would not match.
        // Tell also resets the hearts, so bites don't add up.
        bites += Tell(*visitor) == "-1";
    }
    // 0.59 + 0.41 / 6 is about 0.66 a turn, or 39.5 bites in 60, so 26 to 53 pass.
    EXPECT_NEAR(bites, 60 * (0.59 + 0.41 / 6), 14);  // it mostly bites a player in sight, otherwise any block in reach
}

// A victim sets the pit's end: it holds for five ends and closes at the sixth, taking the buff
// with it. With nobody inside, the same pit outlasts the 20 ends in FromSetUpToTheEnd.
TEST_F(EnvironmentLife, ThePitHoldsItsVictimUntilItCloses) {
    Lay("env_act_13");
    Walk(*here);
    for (int i = 0; i < 5; ++i) EndTurnOf(*maker);
    // Asks for the buff directly, because Tell would wipe it and the last check would prove
    // nothing.
    EXPECT_TRUE(IsThere() && visitor->buffs()->isHave(*BuffData::GetBuffDataData("bf_28")));
    EndTurnOf(*maker);
    EXPECT_EQ(Tell(*visitor), "gone");
}

TEST_F(EnvironmentLife, MakersLearnToPutSpikesIntoPitsAndBotsIntoTurrets) {
    Learn(PassiveAbility::TargetLocked);
    Lay("env_act_13");
    Walk(*here);
    // The pit stays after a fall, so each new entry costs a heart again. The loop ends with one
    // more entry that hasn't been told yet.
    for (int falls = 0; falls < 2; ++falls) {
        EXPECT_EQ(Tell(*visitor), "-1 bf_28");
        Walk(*beside);
        Walk(*here);
    }
    visitor->buffs()->AddBuff(*BuffData::GetBuffDataData("bf_28"), maker);
    // Throws away what the last entry did, so that the walk to the block where the visitor already
    // is starts from a clean state.
    Tell(*visitor);
    Walk(*here);
    EXPECT_EQ(Tell(*visitor), "") << "the visitor only stayed";
    Walk(*beside);

    Learn(PassiveAbility::SplitSpiderbot);
    const EnvironmentData& left = *EnvironmentData::GetEnvironmentData("env_act_2");
    std::size_t most = 0;
    for (int i = 0; i < 30; ++i) {
        Lay("env_act_9");
        Strike("act_1", *visitor);
        // Counts the maker's env_act_2 on the whole arena, since what a broken turret leaves
        // needn't lie on `here`. How many it leaves varies, hence the 30 tries and the highest
        // count.
        most = std::max(most, EnvironmentObj::FindEnvironmentOnArena(left.ID, maker).size());
    }
    EXPECT_GE(most, 2u);
}

// What falls from the sky: a box for the player who opens it, by hand or from afar; a sunflower with energy; a moonflower heals.
TEST_F(EnvironmentLife, GiftsGoToThePlayerWhoTakesThem) {
    struct Hand : BattleConsole {
        int cards = 0, energy = 0;
        void KeepItem(const ItemDrop::ItemData& item, BlockObj*) override {
            ++(item.itemType == ItemDrop::ItemData::ItemType::energy ? energy : cards);
        }
    };
    const auto take = [this](const char* id, bool isStruck, PlayingData& taker) {
        auto console = std::make_unique<Hand>();
        const Hand& hand = *console;
        MatchView::Get().console = std::move(console);
        // Takes one heart beforehand so that healing can be seen: "-1 gone" means the gift didn't
        // heal, "gone" alone means it did.
        taker.stateData->Hp.AddStack(EventService::CreateEvent::Hit(nullptr, taker, "before", 1));
        Stand(taker, *beside);
        Lay(id);
        // Either way the taker starts from `beside`: a strike opens the gift from there, a walk
        // opens it by stepping in.
        isStruck ? Strike("act_1", taker) : EventRenderManager::Walk::DiractWalking({.playing = &taker, .targetBlock = here});
        match.bench.Run(1);
        return std::tuple(hand.cards, hand.energy, Tell(taker));
    };
    for (const bool isStruck : {false, true}) {
        const auto [cards, energy, told] = take("env_gact_1", isStruck, *maker);
        EXPECT_TRUE(cards >= 2 && cards <= 3 && energy >= 1 && energy <= 2) << cards << " cards, " << energy << " energy";
        EXPECT_EQ(told, "-1 gone");
    }
    // The visitor empties the box too, yet nothing reaches the console.
    EXPECT_EQ(take("env_gact_1", false, *visitor), std::tuple(0, 0, "-1 gone"));
    EXPECT_EQ(take("env_gact_2", false, *maker), std::tuple(0, 2, "-1 gone"));
    EXPECT_EQ(take("env_gact_3", false, *visitor), std::tuple(0, 0, "gone"));
}

TEST_F(EnvironmentLife, TheTurretFiresAtFriendAndFoeAndIsGone) {
    Stand(*visitor, *beside);
    int hits = 0;
    for (int i = 0; i < 90; ++i) {
        Lay("env_act_9");
        // One turn left instead of the usual four, so the single end below makes it fire and
        // vanish.
        here->EnvironmentInBlock.OnPlayerUpdate(*ev, "duration", "1");
        EndTurnOf(*maker);
        EXPECT_FALSE(IsThere());
        hits += Tell(*visitor) == "-1 gone";
    }
    const double all = double(BlockAreaSystem::GetBlockAvalible().size());
    // Each of three shots comes a third of the time: one always hits, the others hit 7 and 8 of
    // all blocks. With 60 blocks that is 90 * 1.25 / 3 = 37.5 hits.
    EXPECT_NEAR(hits, 90 * (1 + 7 / all + 8 / all) / 3, 15);  // a saw always hits the player, a cannon or a coil may
}

TEST_F(EnvironmentLife, TheWardSparesItsMaker) {
    Lay("env_act_10");
    Strike("act_1", *maker);
    EXPECT_EQ(Tell(*maker), "gone");
}

// The energy is a running total over all strikes, so the last two expectations of 1 mean that
// nothing was added.
TEST_F(EnvironmentLife, SomePassivesGiveEnergyForBreakingThings) {
    struct Gains : BattleConsole {
        std::int32_t energy = 0;
        void Keep(std::string_view, std::int32_t amount, BlockObj*, std::function<void()>) override { energy += amount; }
    };
    auto seat = std::make_unique<Gains>();
    const Gains& gains = *seat;
    MatchView::Get().console = std::move(seat);
    PlayingData& me = *PlayingData::player;
    const auto strike = [&](const char* what, PlayingData& by) {
        Lay(what);
        Strike("act_1", by);
        return gains.energy;
    };
    const auto learn = [&me](const core::Json& passives) {
        me.playingInfo().playingCompact.Data.Passive = passives;
        me.playingInfo().playingCompact.Save();
    };
    learn(core::Json::Object());
    EXPECT_EQ(strike("env_nat_1", me), 0);
    learn(core::Json::Object().Set("ab_break_energy", 1));
    EXPECT_EQ(strike("env_nat_1", me), 1);
    EXPECT_EQ(strike("env_act_1", me), 1) << "nothing breaks fire";
    EXPECT_EQ(strike("env_nat_1", *PlayingData::OfSeat(1)), 1) << "somebody else did";
}

}  // namespace
