/*
 * Checks how stored texts become what a player reads: marks in braces are filled from arguments,
 * other texts, cells of a data row or values of its formula. The fixture loads a small text table
 * before each test. When a row supplies values, LoadLanguage takes the row first and
 * LoadDescription then makes the finished text. Other tests cover circular references, the choice
 * of language and the screening of players' words, which answers through callbacks.
 */
#include <gtest/gtest.h>

#include "engine/Bench.h"
#include "engine/files/Assets.h"
#include "gamedata/Rows.h"
#include "gamedata/StartGameData.h"
#include "gamedata/language/KeywordBanned.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/reward/GameReward.h"
#include "ProjectPaths.h"
#include "gamedata/language/Language.h"

namespace {

class Texts : public testing::Test {
protected:
    void SetUp() override {
        StartGameData();
        engine::AddAssetFolder(PROJECT_FOLDER "/content");
        // Price has two rows, and the tests expect the first one to count.
        LanguageData::InitDataTable(Rows(R"(
            ID      | Name          | Description                                 | Option
            act_9   | Shield        | Stops {f#value}% for {f#duration} turns.
            price   | For {$count}  | Buy {@act_9}[n]for {#Price}
            three   |               | {$a}, {$b} and {$c}
            mixed   |               | {f#other} {$who}: {#Price} for {@act_9}
            self    | I am {@self}  | See: {d@act_9}
            round_1 | {@round_2}
            round_2 | {@round_1}
            price   | never found)"));
    }
    engine::Bench bench;
};

TEST_F(Texts, FillTheirMarksFromValuesOtherTextsRowsAndFormulas) {
    EXPECT_EQ(LanguageTools::LoadName("nobody"), "nobody");
    // Without an argument the mark leaves its bare name, here count.
    EXPECT_EQ(LanguageTools::LoadName("price"), "For count");
    EXPECT_EQ(LanguageTools::LoadName("price", "3"), "For 3");
    EXPECT_EQ(LanguageTools::LoadName("price", "count", "4"), "For 4");
    // With fewer values than marks, the last value fills the rest.
    EXPECT_EQ(LanguageTools::LoadDescription("three", {"1", "2"}), "1, 2 and 2");
    // A text that names itself stops at its own ID.
    EXPECT_EQ(LanguageTools::LoadName("self"), "I am self");

    GameData row;
    row.SetValue("Price", "50");
    row.SetValue("Formula", "duration:180,value:0.25,");
    EXPECT_EQ(LanguageTools::LoadDescription(LanguageTools::LoadLanguage("price", &row)), "Buy Shield\nfor 50");
    // The 0.25 is shown as 25, and the duration 180 as 3, at 60 to a turn.
    EXPECT_EQ(LanguageTools::LoadDescription(LanguageTools::LoadLanguage("act_9", &row)), "Stops 25% for 3 turns.");
    // The formula has no value named other, so that mark stays as written.
    EXPECT_EQ(LanguageTools::LoadDescription(LanguageTools::LoadLanguage("mixed", &row), {"Mira"}), "{f#other} Mira: 50 for Shield");
}

// Other languages name the reward before the amount.
TEST_F(Texts, AnnounceRewardsInTheOrderOfTheLanguage) {
    LanguageData::InitDataTable(Rows(R"(
        ID            | Name  | Description         | Option
        Coin          | Coins
        popup_reward  |       | Got {$item}!
        popup_rewards |       | {$item}: {$amount})"));
    using GameReward::RewardData;
    // An amount of 1 takes popup_reward, which shows no number; 1500 takes popup_rewards.
    EXPECT_EQ(LanguageTools::LoadDescriptionReward(RewardData(GameResource::ResourceType::Coin, 1)), "Got Coins!");
    EXPECT_EQ(LanguageTools::LoadDescriptionReward(RewardData(GameResource::ResourceType::Coin, 1500)), "Coins: 1,500");
}

TEST_F(Texts, DoNotLoopOnCircularReferences) { EXPECT_FALSE(LanguageTools::LoadName("round_1").empty()); }

TEST_F(Texts, SpeakTheChosenLanguageFromTheBeginning) {
    LanguageTools::Reset();
    EXPECT_EQ(LanguageTools::LanguageSaved(), nullptr);
    EXPECT_EQ(LanguageTools::LanguageUsingType(), LanguageType::EN);
    EXPECT_GE(LanguageTools::LanguagesEnables().size(), 4u);
    LanguageTools::ChangeLanguage(*LanguageTools::GetLanguage("TH"), false);
    EXPECT_EQ(LanguageTools::LoadFromBuildin("btn_retry"), "ลองอีกครั้ง");
    EXPECT_EQ(LanguageTools::LoadFromBuildin("missing"), "missing");
}

TEST_F(Texts, FromPlayersAreScreenedForBannedWords) {
    KeywordBanned::InitDataTable(GameDataTable::ReadData("Word\nRude\nx\n\n"));
    // The one-letter word x matches only where it stands alone, so fox is kept. After a space it
    // is found together with that space, and both are replaced: "a x b" becomes "a* b".
    const struct { const char* text; const char* found; const char* clean; } cases[] = {
        {"how rude!", "rude", "how *!"}, {"RUDE Rude", "rude", "* *"}, {"X", "x", "*"},
        {"a x b", " x", "a* b"}, {"x", "x", "*"}, {"fox", nullptr, "fox"}, {"", nullptr, ""},
    };
    for (const auto& c : cases) {
        // When no word is banned the answer is an empty optional, so found alone can't show that
        // an answer came; isAnswered does.
        std::optional<std::string> found{"not answered"}, clean;
        bool isAnswered = false;
        KeywordBanned::IsVerify(c.text, [&](const auto& f) {
            found = f;
            isAnswered = true;
        });
        KeywordBanned::BanWord(c.text, "*", [&](const std::string& t) { clean = t; });
        // Both callbacks write to locals of this round, so both answers are awaited before the
        // round ends.
        ASSERT_TRUE(bench.RunUntil([&] { return isAnswered && clean; }, 10));
        EXPECT_EQ(found.value_or("-"), c.found ? c.found : "-") << c.text;
        EXPECT_EQ(clean.value_or("-"), c.clean);
    }
}

}  // namespace
