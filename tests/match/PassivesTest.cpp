// How much a passive changes the number that it is asked about.
#include <gmock/gmock.h>

#include "MatchBench.h"
#include "gamedata/Rows.h"
#include "gamedata/heroes/AbilityData.h"
#include "match/buffs/PassiveManager.h"

namespace {

// "sure" always succeeds where luck decides, "never" never does, "half" is worth 0.5 a level, at most 1.
TEST(Passives, ChangeNumbersByTheirRule) {
    // One question to PassiveManager: value names the row that the player owns at this level,
    // number goes in and becomes has to come out.
    struct Case {
        PassiveAbility passive;
        const char* value;
        double level, number, becomes;
    };
    using enum PassiveAbility;
    // RampageBonus adds half of 12 and gives 18. ProtectRank halves 15 to 7.5, which is rounded to
    // 8. FireSplit at level 5 counts as level 2, so 2 x 0.5 = 1 and the result is 100. EnergyRepel
    // gives 1 whatever number goes in, and LeafHide leaves its number alone.
    constexpr Case cases[] = {
        {RecycleBonus, "sure", 1, 3, 4},      {RecycleBonus, "never", 1, 3, 3},      {BreakBlockItem, "sure", 1, 2, 3},
        {EnergyRepel, "sure", 1, 0, 1},       {EnergyRepel, "sure", 1, 7, 1},        {Multicast, "sure", 1, 3, 6},
        {Multicast, "never", 1, 3, 3},        {RampageBonus, "half", 1, 12, 18},     {ProtectRank, "half", 1, 15, 8},
        {FireSplit, "half", 1, 0, 50},        {FireSplit, "half", 5, 0, 100},        {AccidentallyShots, "half", 1, 2, 3},
        {AccidentallyShots, "half", 0, 2, 0}, {PullbackEmp, "half", 1, 6, 3},        {PullbackEmp, "half", 0, 6, 6},
        {SplashDagger, "sure", 2, 0, 1},      {BreakBlockEnergy, "half", 1, 0, 0.5}, {LeafHide, "sure", 1, 9, 9},
    };
    MatchBench match;
    match.Open("mode_ffa", 2);
    PlayingData& me = *PlayingData::player;
    for (const Case& c : cases) {
        SCOPED_TRACE(std::string(core::NameOf(c.passive)) + ' ' + c.value);
        const std::string effect(core::NameOf(c.passive));
        // The table is filled again for each case, so the same three IDs carry whichever effect is
        // being asked about.
        AbilityData::InitDataTable(
            Rows("AbilityID | AbilityType | AbilityEffect | Formula | ActionID | EnergyCharge | isCostumeOption | CostumeOption\n"
                 "sure | Passive | " +
                 effect +
                 " | value:1,maxvalue:1,\n"
                 "never | Passive | " +
                 effect +
                 " | value:0,\n"
                 "half | Passive | " +
                 effect + " | value:0.5,maxvalue:2,splitcount:3,"));
        // Replaces the whole object, so no passive of the previous case is left to disturb this
        // one.
        me.playingInfo().playingCompact.Data.Passive = core::Json::Object().Set(c.value, c.level);
        me.playingInfo().playingCompact.Save();
        EXPECT_EQ(PassiveManager::Calculate(c.passive, c.number, me), c.becomes);
        EXPECT_EQ(PassiveManager::Calculate(PassiveAbility::CoinBonus, c.number, me), c.number) << "the player doesn't have this one";
        AreaData area;
        area.max = 2;
        PassiveManager::Grow(c.passive, area, me);
        // Only whole steps widen the area. "sure" adds 1 to the 2 and gives 3; "half" at level 1
        // adds 0.5, which is cut to 0 and leaves 2; at level 5 it counts as level 2, adds 1 and
        // gives 3.
        EXPECT_EQ(area.max, c.level > 0 && c.value == std::string("sure")
                                ? 3
                                : 2 + std::int32_t(std::min(c.level, 2.) * (c.value == std::string("half") ? 0.5 : 0)));
    }
    GameDataTableManager::Reset();  // the next match gets the game's own rows again
}

}  // namespace
