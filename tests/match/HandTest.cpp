// What the player has at hand: cards, energy, abilities.
#include "MatchBench.h"
#include "match/hand/Hand.h"

namespace {

using testing::ElementsAre;

struct OwnHand : testing::Test {
    // Has to stay the first member: its constructor reads the tables in which the two cards below
    // are looked up.
    MatchBench match;
    ActionData &bomb = *ActionData::GetActionData("act_1"), &shield = *ActionData::GetActionData("act_9");

    OwnHand() {
        match.Open("mode_ffa", 4);
        match.FirstTurn();
    }
    static std::vector<std::string> SeenByOthers() { return PlayingData::player->stateData->ActionItems.List(); }
};

TEST_F(OwnHand, MergesAllMaterialsOrNone) {
    Hand::AddNewActionCard(bomb, 2);
    Hand::AddNewActionCard(shield, 1);
    // One shield is there and two are asked for, so the bombs stay at hand as well.
    EXPECT_FALSE(Hand::Merge({{&bomb, 2}, {&shield, 2}}));
    // The same card named twice adds up: 2 + 1 is more than the two bombs there are.
    EXPECT_FALSE(Hand::Merge({{&bomb, 2}, {&bomb, 1}}));
    EXPECT_EQ(Hand::AmountOf(bomb), 2);
    EXPECT_THAT(SeenByOthers(), ElementsAre("act_1", "act_9"));
    // Both bombs are used up, and a card with nothing left disappears from the list that others
    // see.
    EXPECT_TRUE(Hand::Merge({{&bomb, 2}}));
    EXPECT_THAT(SeenByOthers(), ElementsAre("act_9"));
    EXPECT_FALSE(Hand::UpdateActionAmount(bomb, -1));
}

TEST_F(OwnHand, PaysForAbilities) {
    const AbilityData& named = *AbilityData::GetAbilityData("ab_yip_0");  // costs 4
    const AbilityData& other = *AbilityData::GetAbilityData("ab_yip_1");
    EXPECT_FALSE(Hand::isCanUse(named));
    // Returns the new amount, held between 0 and the maximum: adding 1000 ends at the maximum,
    // taking 1000 at 0.
    EXPECT_EQ(Hand::UpdateEnergy(1000), PlayingSetting::maxEnergyCharge());
    EXPECT_TRUE(Hand::isCanUse(named));
    EXPECT_EQ(Hand::UpdateEnergy(-1000), 0);
    PlayingData::player->buffs()->AddBuff(*BuffData::GetBuffDataData("bf_29"), nullptr);  // pays for all of them ...
    EXPECT_TRUE(Hand::isFreeUsingAbility(other));
    // Naming an ability narrows the same buff: what was free a moment ago has its price again.
    PlayingData::player->buffs()->Find("bf_29")->values.AddOrUpdateFormula("FreeAbilityID", named.ID);  // ... or for one
    EXPECT_TRUE(Hand::isFreeUsingAbility(named));
    EXPECT_FALSE(Hand::isFreeUsingAbility(other));
}

}  // namespace
