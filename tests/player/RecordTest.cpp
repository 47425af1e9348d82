// The record and its owner.
#include <gmock/gmock.h>

#include "player/UserData.h"
#include "player/record/UserProperty.h"
#include "player/views/Record.h"

namespace {

using User::UserData, User::UserProperty;

// Checks the record as text and as lists, then the player built on it. A record has to survive
// writing and reading unchanged, and its entries must stay usable while a list changes.
// RawData(true) brings the views' state into the record and trims the match history, and the last
// test shows that tools belong to the signed-in player. These tests fill no game tables
// themselves.
std::shared_ptr<UserProperty> NewRecord() { return std::make_shared<UserProperty>(UserProperty::Fresh("fox")); }

TEST(RecordTest, ComesBackAsItWasWritten) {
    UserProperty fox = UserProperty::Fresh("fox");
    fox.GameData.Inventory.Characters.Add({.CharacterID = "yippo", .AbilityUsing = {"dash"}});
    fox.GameData.Record.UserShopPurchase.Daily.DailyOffer["box"] = {.ItemID = "box", .Discount = 80};
    fox.GameData.Record.Memo.text = R"({"meta":{"social":{"vote":2.0}}})";
    fox.MailsBox.Add({.InstantID = "I-1", .Reward = {R"({"Type":"Resource","ID":"coin","Value":100})"}});
    const std::string text = fox.Serialize();
    EXPECT_THAT(text, testing::HasSubstr(R"("Discount":80.0)"));
    // Compares texts, so a field lost or changed in reading shows up without being named here. The
    // indented form must lead to the same text.
    EXPECT_EQ(UserProperty::Deserialize(text).Serialize(), text);
    EXPECT_EQ(UserProperty::Deserialize(core::ToJson(fox, {.indent = true})).Serialize(), text);
}

TEST(RecordTest, TheServersCopyMayLackPartsOrSpellThemDifferently) {
    // Names match whatever their case, the unknown part Later is skipped, and a null list reads as
    // an empty one.
    const auto data = User::Model::GameData::Deserialize(R"({"currency":{"COIN":7},"Later":{"x":[1]},"Record":{"MatchHistory":null}})");
    EXPECT_EQ(data.Currency.Coin, 7);
    EXPECT_TRUE(data.Inventory.Characters.empty());
    EXPECT_TRUE(data.Record.MatchHistory.empty());
}

TEST(RecordTest, EntriesStayValidWhileTheListGrowsAndShrinks) {
    User::Model::Inventory bag;
    const auto hat = bag.Costumes.Add({.CostumeID = "hat"});
    for (int i = 0; i < 100; ++i) bag.Costumes.Add({});
    EXPECT_EQ(bag.Costumes.front(), hat);
    // The copy has entries of its own: the change made through hat below does not reach it. Hat
    // itself remains usable after its removal from the list.
    const User::Model::Inventory copy = bag;
    EXPECT_TRUE(bag.Costumes.Remove(hat));
    hat->AbilityID = "dash";
    EXPECT_EQ(copy.Costumes.front()->AbilityID, "");
}

TEST(OwnerTest, FetchingKeepsTheTwentyNewestMatchesAndTheCounters) {
    const auto user = UserData::Make(NewRecord(), false);
    auto& matches = user->m_userproperty->GameData.Record.MatchHistory;
    for (int i = 0; i < 20; ++i) matches.push_back({.DateTime = i});
    user->RawData(true);
    // Twenty matches are within the limit, so nothing is sorted or dropped.
    EXPECT_EQ(matches.front().DateTime, 0);  // in their original order
    for (int i = 20; i < 25; ++i) matches.push_back({.DateTime = i});
    user->Record->Memo.RelativeSubPath("meta/social/vote", 2);
    user->RawData(false);
    // With false the history is not cut and the memo text is not written, although the view
    // already holds the new counter.
    EXPECT_EQ(matches.size(), 25u);
    EXPECT_EQ(user->m_userproperty->GameData.Record.Memo.text, "{}");
    user->RawData(true);
    EXPECT_EQ(matches.size(), 20u);
    // Of the matches 0 to 24 the twenty newest remain, now newest first: 24 down to 5.
    EXPECT_EQ(matches.front().DateTime, 24);
    EXPECT_EQ(matches.back().DateTime, 5);
    EXPECT_EQ(UserData::Make(user->m_userproperty, false)->Record->Memo.GetSubPath("meta/social/vote")->Value, 2);
}

TEST(OwnerTest, HasToolsOnlyWhileSignedIn) {
    EXPECT_EQ(Owner::Tools(), nullptr);
    const auto fox = UserData::Make(NewRecord(), true);
    EXPECT_TRUE(fox->isOwner());
    EXPECT_EQ(Owner::Tools(), fox->Tools.get());
    // A second view of the same record made with false is no owner, even while that player is
    // signed in.
    EXPECT_FALSE(UserData::Make(fox->m_userproperty, false)->isOwner());
    UserData::Clear();
    EXPECT_EQ(Owner::Tools(), nullptr);
}

}  // namespace
