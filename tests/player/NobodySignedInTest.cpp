// Players without the game server, and players whom it has matched.
#include "player/Possessions.h"

#include "foundation/settings/GameSetting.h"
#include "player/UserModel.h"
#include "player/server/NakamaUtility.h"

namespace {

TEST_F(Possessions, AnOfflinePlayersHeroHasTheAbilitiesShown) {
    // The fixture has a player already; the offline one has to take its place as the owner.
    User::UserData::Clear();
    // On only while the player is made, so that the setting, which is global, doesn't reach the
    // checks or the tests after this one.
    GameSetting::setting().isFullMyPassive = true;
    const auto offline = UserModel::CreatePlayerDummyOffline("Offline", true, &Hero("fox"));
    GameSetting::setting().isFullMyPassive = false;
    EXPECT_EQ(Owner::User, offline);
    const auto hero = offline->PlayerEntity->CharacterDefault();
    EXPECT_EQ(hero.CharacterID(), "fox");
    EXPECT_THAT(hero.Raw().AbilityUsing, testing::ElementsAre("abi_hit", "abi_run", "abi_dig"));
    // One more than the hero uses: abi_dash is there but not among those chosen.
    EXPECT_THAT(hero.Abilities(), testing::ElementsAre("abi_hit", "abi_run", "abi_dash", "abi_dig"));
    EXPECT_EQ(offline->Stat->RankExp(), 980);

    const auto tried = UserModel::GetTryHeroData(Hero("owl"));
    EXPECT_THAT(tried.Raw().AbilityUsing, testing::ElementsAre("abi_hit", "abi_run"));
    EXPECT_EQ(tried.Abilities().size(), 3u);
    // Trying a hero doesn't give it to the player.
    EXPECT_FALSE(offline->Inventory->FindCharacter("owl"));
}

TEST(Party, AgreesOnItsHandlerAndTeamsWithoutMessages) {
    using namespace NakamaUtility;
    const Users met{{"b", "x-1-red"}, {"a", "y-2-red"}, {"d", "z-3-blue"}, {"c", "w-4-green"}};
    // The step comes before the body, so the orders tried run from the one after b, a, d, c up to
    // d, c, b, a: 16 of the 24.
    for (Users users = met; std::ranges::next_permutation(users, {}, &wire::game::Presence::userId).found;) {
        EXPECT_EQ(ChooseUserHandle(users).userId, "a");
        std::string teams;
        for (const char* id : {"a", "b", "c", "d", "nobody"}) teams += std::to_string(TeamIndexOrder(users, id, 5));
        // One digit each for a, b, c, d and nobody. The two reds are in team 0, green and blue in
        // team 1, and an unknown id gets 0.
        EXPECT_EQ(teams, "00110");
    }
    EXPECT_TRUE(IsOtherTeamFull(met, 4));
    EXPECT_FALSE(IsOtherTeamFull(met, 6));
    EXPECT_FALSE(IsOtherTeamFull({}, 4));
    EXPECT_EQ(GetMyTeam(""), "");
}

}  // namespace
