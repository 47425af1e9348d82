// What a player owns, and what changes it.
#include "player/Possessions.h"

#include "player/record/UserProperty.h"
#include "player/tools/MemoRequestData.h"

namespace {

using GameReward::RewardData;
using enum GameResource::ResourceType;

// Drives the signed-in player through its tools and checks the effect in its views, in the record
// below them and in the memo counters. Rewards, piles, prices, equipment, rented heroes, boosters,
// purchase limits, daily offers, logins and goals each have a test with a new player from the
// fixture. Most expected numbers follow from the fixture's tables, so a changed row there can
// break tests here. Where time matters, a test moves the clock with bench.Run or passes a date of
// its own.
TEST_F(Possessions, EveryRewardLandsWhereItBelongs) {
    const RewardData::List rewards{{Coin, 100},
                                   {Exp, 120},
                                   {Item("wood"), 3},
                                   {Item("badge"), 1},
                                   {Item("badge"), 1},
                                   RewardData(Hero("fox")),
                                   RewardData(Suit("hat")),
                                   RewardData(*DurableData::GetDurableData("shovel_gold")),
                                   {Hero("fox"), 60}};
    EXPECT_TRUE(RewardData::AddRewardsToLocal(rewards, why));
    EXPECT_EQ(fox->Resource->Coin(), 100);
    EXPECT_EQ(SignedInPlayer::Get().Level(), 2);
    EXPECT_EQ(fox->Inventory->FindItemBag("wood").Count(), 3);
    EXPECT_EQ(Tools().ItemBag->FindItemBag(ItemBag::ItemBagType::Event).size(), 2u);
    // The last reward gives the hero 60 Exp, between the 50 for level 2 and the 200 for level 3.
    // It comes after the hero itself in the list, so there is somebody to receive it.
    EXPECT_EQ(fox->Inventory->FindCharacter("fox").Level(), 2);
    EXPECT_EQ(fox->Inventory->Costumes.size(), 2u);  // including the hero's default scarf
    EXPECT_TRUE(Tools().IsModify());

    // What the player already owns turns into jigsaw pieces.
    const auto given = RewardData::AddRewardsToLocal({RewardData(Hero("fox")), RewardData(Suit("hat"))}, why);
    ASSERT_EQ(given.value().size(), 2u);
    EXPECT_TRUE(given->front().isInstead());
    // Both pay their PriceJigsaw: 30 for the hero and 5 for the hat. The second hero is not added,
    // so one entry remains.
    EXPECT_EQ(RewardData::GetTotalResource(*given, Jigsaw), 35);
    EXPECT_EQ(fox->Resource->Jigsaw(), 35);
    EXPECT_EQ(fox->Inventory->Characters.size(), 1u);

    Reload();
    EXPECT_EQ(fox->Inventory->FindItemBag("wood").Count(), 3);
    EXPECT_EQ(fox->Inventory->FindCharacter("fox").CostumeID(), "fox_scarf");
}

TEST_F(Possessions, PilesAreUsedUpAndNoFurther) {
    auto& bag = *Tools().ItemBag;
    bag.AddItemBag(Item("wood"), 2, why);
    bag.AddItemBag(Item("wood"), 3, why);
    EXPECT_EQ(bag.Items().size(), 1u);
    // The two lots make one pile of 5, and a request for 6 is refused whole: the 5 are still there
    // to be used below.
    EXPECT_FALSE(bag.UseItemBag(Item("wood"), 6));
    EXPECT_FALSE(bag.UseItemBag(Item("wood"), -1));
    EXPECT_FALSE(bag.UseItemBag(Item("iron"), 1));
    const auto pile = bag.FindItemBag("wood");
    // The entry can be used directly, without the bag. At 0 it leaves the list of items.
    EXPECT_TRUE(pile.UseItemBag(5));
    EXPECT_TRUE(bag.Items().empty());
    EXPECT_EQ(pile.Count(), 0);  // code that still holds it can read it
    EXPECT_EQ(Tools().Memo->GetMemoValue("meta/wealth/collect/material"), 5);
    // Collecting counted 2 + 3. Spending counts the 5 really taken; the refused requests for 6 and
    // -1 left no trace.
    EXPECT_EQ(Tools().Memo->GetMemoValue("meta/wealth/spend/material"), 5);
}

TEST_F(Possessions, SeveralPricesInOneCurrencyAreAddedUp) {
    Tools().Resources->AddResource(Coin, 150, why);
    EXPECT_TRUE(Tools().Resources->isEnoughs({{Coin, 100}}));
    // Each price alone is covered by the 150 coins, but together they ask for 200.
    EXPECT_FALSE(Tools().Resources->isEnoughs({{Coin, 100}, {Coin, 100}}));
    // Looks at the Coin price and passes over the 10 gems, which the player does not have. Exactly
    // enough counts as enough.
    EXPECT_TRUE(Tools().Resources->isEnoughsFocusOnceType(UtilsResource::Prices{{Coin, 150}, {Gem, 10}}, Coin));
    // On top of the 150 coins this sum no longer fits 32 bits, so the balance stops at the largest
    // value instead of wrapping round to a negative one.
    Tools().Resources->AddResource(Coin, 2'147'483'647, why);
    EXPECT_EQ(fox->Resource->Coin(), 2'147'483'647);
}

TEST_F(Possessions, HeroesWearOneThingInEachPlaceAndTwoAtMost) {
    const auto hero = Tools().Character->AddNewCharacter(Hero("fox"));
    // Adds the costume to the inventory, puts it on the hero and returns the ids now worn, in the
    // order they are kept.
    const auto wear = [&](const char* id) {
        hero.EquipAccessorie(Tools().Costume->AddCostume(Suit(id)));
        return hero.AccessorieUsing();
    };
    EXPECT_THAT(wear("hat"), testing::ElementsAre("hat"));
    EXPECT_THAT(wear("belt"), testing::ElementsAre("hat", "belt"));
    // Foot is a free place, but two things are worn already. The later one, belt, gives way and
    // hat stays.
    EXPECT_THAT(wear("boots"), testing::ElementsAre("hat", "boots"));
    // Cap needs the Head place, so hat goes although it is the older entry. Boots moves to the
    // front and cap follows.
    EXPECT_THAT(wear("cap"), testing::ElementsAre("boots", "cap"));
    EXPECT_EQ(fox->Inventory->FindCostume("cap").CharacterEquip(), hero);
    Tools().Costume->UnEquipAccessorieFromCharacter(fox->Inventory->FindCostume("boots"));
    // Taking something off leaves "none" in its position, so cap stays second.
    EXPECT_THAT(hero.AccessorieUsing(), testing::ElementsAre("none", "cap"));

    hero.EquipSkin(Tools().Costume->AddCostume(Suit("fox_king")));
    EXPECT_EQ(hero.EquipmentSuits().front().CostumeID(), "fox_king");
    // An empty costume takes the skin off, and the hero falls back to the default one from the
    // table.
    hero.EquipSkin({});
    EXPECT_EQ(hero.CostumeID(), "fox_scarf");
}

TEST_F(Possessions, TheChosenHeroPlaysWhileOwnedOrRented) {
    // Without a hero the view is empty and tests as false.
    EXPECT_FALSE(fox->PlayerEntity->CharacterDefault());
    Tools().Character->AddNewCharacter(Hero("fox"));
    Tools().Rent->AddRent("owl", 3600);
    Tools().PlayerEntity->SetCharacterDefaultID("owl");
    EXPECT_EQ(fox->PlayerEntity->CharacterDefault().CharacterID(), "owl");
    EXPECT_TRUE(fox->PlayerEntity->CharacterDefault().Rent().isRent());
    EXPECT_EQ(fox->PlayerEntity->CharacterDefault().Stamina().Remaining(), 0);
    // This uses up the 3600 seconds of rent. The choice of owl no longer holds, and the owned fox
    // takes its place without another call to SetCharacterDefaultID.
    bench.Run(3600, 60);
    EXPECT_EQ(fox->PlayerEntity->CharacterDefault().CharacterID(), "fox");
}

TEST_F(Possessions, BoostersRunForTheirTimeAndLeaveWhenTheyHaveEnded) {
    Tools().Booster->AddBooster(Item("haste"));
    const std::int64_t end = Service::Time::TimeServer::master.UnixTime() + 3600;
    bench.Run(60, 60);
    Tools().Booster->AddBooster(Item("haste"));  // starts again
    ASSERT_EQ(fox->PlayerEntity->Booster.size(), 1u);
    // The second booster came 60 seconds after the first and set the end to its own start plus
    // 3600. Durations are not added up, which would have given end + 3600.
    EXPECT_EQ(fox->PlayerEntity->Booster[0].Timestamp(), end + 60);
    EXPECT_THAT(fox->PlayerEntity->Booster[0].BoosterData().effects, testing::ElementsAre("abi_dash"));
    Tools().Stamina->UsingStamina("fox", 3);
    Tools().Booster->AddBooster(Item("rest"));
    // An active booster works at once: ResetStamina takes the 3 used points back to 0.
    EXPECT_EQ(Tools().Stamina->GetCharacterStamina("fox"), 0);

    // Another view of the record drops it; this one still reads what it had.
    bench.Run(3600, 60);
    // The result is not kept; building the view is what matters, because it removes ended boosters
    // from the shared record. The haste was restarted 3600 seconds ago, so it has ended.
    User::UserData::Make(fox->m_userproperty, false);
    EXPECT_TRUE(fox->m_userproperty->GameData.PlayerEntity.Booster.empty());
    EXPECT_TRUE(fox->PlayerEntity->Booster.at(0).isTimeout());
    EXPECT_TRUE(Tools().Booster->GetUsingBoosters().empty());
}

TEST_F(Possessions, LimitsAskForAllThatIsBoughtAtOnce) {
    auto& book = *Tools().UserPurchase;
    book.AddUserPurchase(SignedInPlayer::PurchaseType::ShopItem, "wood", 4);
    EXPECT_TRUE(book.ValidateLimitUserPurchase(Item("wood"), 1));
    // The limit is 5 and 4 are bought: 4 + 1 still fits, 4 + 3 does not.
    EXPECT_FALSE(book.ValidateLimitUserPurchase(Item("wood"), 3));
    // A LimitPerDay of 0 means no limit.
    EXPECT_TRUE(book.ValidateLimitUserPurchase(Item("iron"), 1000));
    book.ResetPerDay();
    EXPECT_TRUE(book.ValidateLimitUserPurchase(Item("wood"), 3));
}

TEST_F(Possessions, TheDayHasThreeOffersAndTheFirstIsFree) {
    auto& book = *Tools().UserPurchase;
    EXPECT_TRUE(book.IsShopNotification());
    const auto offers = book.GetDiscountDailyOffer();
    ASSERT_EQ(offers.size(), 3u);
    EXPECT_EQ(offers[0].Discount.Amount, 0);
    // A fifth of each price, rounded up: 99 gives 19.8 and so 20, 250 gives 50, and 7 gives 1.4
    // and so 2. The map is keyed by id because the order of the offers is not fixed here.
    const std::map<std::string, std::int32_t> fifths{{"wood", 20}, {"iron", 50}, {"badge", 2}};
    for (int i : {1, 2}) EXPECT_EQ(offers[i].Discount.Amount, fifths.at(offers[i].ItemData->ID));
    EXPECT_TRUE(book.ClaimDailyOffer(*offers[1].ItemData));
    EXPECT_TRUE(book.IsShopNotification()) << "the player has looked, but not taken it";
    EXPECT_TRUE(book.ClaimDailyOffer(*offers[0].ItemData));
    EXPECT_FALSE(book.IsShopNotification());
    EXPECT_FALSE(book.ClaimDailyOffer(*offers[0].ItemData));
    // Claimed offers stay in the day's list, which is how a second claim can be refused.
    EXPECT_EQ(book.DailyOffer().size(), 3u);
}

TEST_F(Possessions, DaysCountUntilThePlayerStaysAwayForMoreThanTwoWeeks) {
    const auto come = [&](const char* day) {
        Tools().DailyLogin->NewDayLogin(Service::Time::DateTimeFromString(std::string(day) + " 10:00:00"));
        return fox->Record->DailyLogin().Value();
    };
    EXPECT_EQ(come("2026-01-01"), 1);
    // The day ends at the next midnight, not 24 hours after the login at 10:00.
    EXPECT_EQ(fox->Record->DailyLogin().TimeReset(), Service::Time::DateTimeFromString("2026-01-02 00:00:00"));
    EXPECT_TRUE(Tools().DailyLogin->DailyLoginFirsttime());
    Tools().DailyLogin->ClaimDailyBonus();
    EXPECT_FALSE(Tools().DailyLogin->DailyLoginFirsttime());
    // A gap of 14 days still continues the count, which grows by one per login day and not by the
    // days between. The next gap is 15 days and starts again at 1.
    EXPECT_EQ(come("2026-01-15"), 2);
    EXPECT_EQ(come("2026-01-30"), 1);
}

TEST_F(Possessions, CountersLieUnderSmallLettersAndGoalsMeasureThem) {
    auto& memo = *Tools().Memo;
    memo.AddMemo("meta/Social/VOTE", 1);
    memo.AddMemo("meta/social/vote", 1);
    EXPECT_EQ(memo.GetMemoValue("meta/social/vote"), 2);
    memo.AddMemo("meta/social/vote/twice", 1);  // a number has nothing below it
    EXPECT_EQ(memo.GetMemoValue("meta/social/vote"), 2);

    Tools().Character->AddNewCharacter(Hero("fox"));
    Tools().Character->AddNewCharacter(Hero("owl"));
    // Supplies the hero and mode for the AddArenaMemo calls that name neither, so those count for
    // fox in mode_ffa.
    UtilsMemo::presentMatch = [] { return UtilsMemo::Place{"fox", "mode_ffa"}; };
    memo.AddArenaMemo(MemoKey::Arena::mode_win, {}, 7);
    memo.AddArenaMemo(MemoKey::Arena::mode_win, {}, 2, "owl", "mode_duel");
    memo.AddArenaMemo(MemoKey::Arena::actionhit, "act_1", 3);
    memo.AddArenaMemo(MemoKey::Arena::actionhit, "act_2", 4);
    memo.AddDictDefine("swords", {"act_1", "act_9"});

    // Paths joined by a comma are added: 7 + 2 = 9. @allchar sums over the heroes, @all over the
    // entries at that place (3 + 4 = 7), and @swords over the ids defined above, where act_9 has
    // no count and adds nothing. Both heroes are at level 1, so none has passed level 2. An
    // unknown path reads as 0.
    const std::pair<const char*, double> goals[] = {{"meta/social/vote", 2},
                                                    {"arena/@allchar/mode_ffa/win", 7},
                                                    {"arena/@allchar/mode_ffa/win,arena/@allchar/mode_duel/win", 9},
                                                    {"arena/fox/action/hit/@all", 7},
                                                    {"arena/fox/action/hit/@swords", 3},
                                                    {"meta/character/charactercount", 2},
                                                    {"meta/character/passedlv/_2", 0},
                                                    {"meta/progression/playerlv", 1},
                                                    {"meta/wealth/collect/skin", 0},
                                                    {"nothing/of/this", 0}};
    for (const auto& [key, value] : goals) EXPECT_EQ(MemoRequestData::GetAchivementRequestData(*fox, key, 5).Progress(), value) << key;

    // A mission counts from its beginning.
    const auto mission = MemoRequestData::GetMissionRequestData(*fox, "arena/@allchar/mode_ffa/win", 5, {}, MemoRequestData::fromNow);
    // The 7 wins so far are the starting point, and 5 more are wanted. After 4 the total is 11 and
    // 11 - 7 falls short; one more makes 12 - 7 = 5.
    EXPECT_EQ(mission.StartValue, 7);
    memo.AddArenaMemo(MemoKey::Arena::mode_win, {}, 4);
    EXPECT_FALSE(mission.isCompleted());
    memo.AddArenaMemo(MemoKey::Arena::mode_win, {}, 1);
    EXPECT_TRUE(mission.isCompleted());
}

TEST_F(Possessions, LookingAtAnotherPlayerChangesNothing) {
    auto owl = std::make_shared<User::UserProperty>(User::UserProperty::Fresh("owl"));
    owl->GameData.Inventory.Characters.Add({.CharacterID = "owl", .InstantID = "CH-1"});
    owl->GameData.Inventory.Characters.Add({.CharacterID = "dragon", .InstantID = "CH-2"});  // the tables no longer have this hero
    const std::string before = fox->m_userproperty->Serialize();
    // With false the other player is viewed without becoming the owner, so fox stays signed in.
    const auto looked = User::UserData::Make(owl, false);
    EXPECT_EQ(looked->Inventory->Characters.size(), 1u);
    EXPECT_EQ(looked->Inventory->FindCharacter("owl").UserCostume().CostumeID(), "owl_scarf");
    // The view leaves out the hero that has no table row, but the record keeps the entry.
    EXPECT_EQ(owl->GameData.Inventory.Characters.size(), 2u);
    EXPECT_FALSE(looked->Tools->IsModify());
    EXPECT_FALSE(Tools().IsModify());
    EXPECT_EQ(fox->m_userproperty->Serialize(), before);
    EXPECT_FALSE(SignedInPlayer::Get().HasCharacter("owl"));
}

}  // namespace
