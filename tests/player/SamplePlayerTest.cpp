// The sample player has something for every page to show.
#include <gmock/gmock.h>

#include "builder/CatalogueOfTheGame.h"
#include "player/SamplePlayer.h"
#include "player/tools/AllTools.h"
#include "player/views/Account.h"
#include "player/views/Inventory.h"
#include "player/views/Record.h"
#include "player/views/Resource.h"

namespace {

using testing::SizeIs, testing::Ge;

TEST_F(CatalogueOfTheGame, GivesTheSamplePlayerSomethingOfEachKind) {
    // The clock is set before the sample player is made, so the counts below belong to one fixed
    // day.
    bench.SetTime("2026-12-24 12:00:00");
    {
        // Owner::User holds the sample player while this object lives. The block ends its life
        // before the last check, so the reference taken from Owner::User must not be used after
        // it.
        const SamplePlayer sample;
        const User::UserData& me = *Owner::User;
        EXPECT_GT(me.Resource->Coin(), 0);
        // Lower bounds such as Ge(4) let the sample grow, while exact sizes further down, such as
        // three mails, have to be changed together with it.
        EXPECT_THAT(me.Inventory->Characters, SizeIs(Ge(4)));
        EXPECT_THAT(me.Inventory->ItemBags, SizeIs(Ge(10)));
        EXPECT_THAT(me.Tools->Costume->GetCostumeNotDefault(), SizeIs(Ge(6)));
        EXPECT_THAT(me.Tools->Costume->EquipmentSuits(me.Tools->Character->CharacterDefault()), SizeIs(2));
        EXPECT_THAT(me.Account->MailsBox, SizeIs(3));
        EXPECT_THAT(me.Tools->Mission->MissionDatas(), SizeIs(5));
        EXPECT_EQ(me.Tools->Mission->MissionNotifCount(), 1);
        EXPECT_THAT(me.Record->MatchHistory(), SizeIs(12));
        EXPECT_THAT(me.Progression->SeasonRank, SizeIs(1));
        EXPECT_THAT(me.Progression->BattlePass, SizeIs(1));
        EXPECT_GE(me.Tools->Achievement->AchivementNotifCount(), 1);
    }
    EXPECT_EQ(Owner::User, nullptr);
}

}  // namespace
