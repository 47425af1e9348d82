// Tables become records, in one fixed order, and records outlive a second reading.
#include "gamedata/GameDataTableManager.h"
#include "ProjectPaths.h"

#include <gmock/gmock.h>

#include "engine/Bench.h"
#include "engine/files/Assets.h"
#include "gamedata/GameDataTools.h"
#include "gamedata/Rows.h"
#include "gamedata/StartGameData.h"
#include "gamedata/language/LanguageTools.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

std::vector<std::pair<std::string, std::string>> Cells(const GameData& row) { return {row.dict.begin(), row.dict.end()}; }

TEST(GameDataTable, ReadsTabSeparatedText) {
    const std::pair<std::string, std::string> a{"A", "1"}, b{"B", " 2 "};
    // Three spellings of one table. Line ends may be of either kind, column names are trimmed, an
    // empty line is skipped and a cell beyond the last column is dropped, but the spaces around 2
    // belong to the value.
    for (const char* text : {"A\tB\n1\t 2 \n", "A\tB\r\n1\t 2 \r\n", " A\v\tB \n\n1\t 2 \tbeyond"}) {
        const GameDataTable table = GameDataTable::ReadData(text);
        ASSERT_EQ(table.GetTable().size(), 1u) << text;
        EXPECT_THAT(Cells(table.GetTable()[0]), ElementsAre(a, b)) << text;
    }
    // Spaces inside a column name are removed too.
    EXPECT_EQ(GameDataTable::ReadData("item name\nx").GetTable()[0].GetValue("itemname"), "x");
    EXPECT_TRUE(GameDataTable::ReadData("A\tB\n").GetTable().empty());
    EXPECT_THROW(GameDataTable::ReadData("A\tB\n1\t2\n3\n"), std::out_of_range);
    // A line with only a carriage return is not empty: it counts as a row with too few cells.
    EXPECT_THROW(GameDataTable::ReadData("A\tB\n\r\n"), std::out_of_range);
}

// The smallest record that a table can fill. PushData reads the shared columns first, and its
// result tells whether the row is enabled.
struct Toy : GameDataTools {
    std::int32_t Price = 0;
    bool PushData(const GameData& row) {
        initData(row, "ToyID");
        row.GetValue("Price", Price);
        return isEnable;
    }
};

GameDataTable Toys(const std::string& rows) { return Rows("ToyID | isEnable | Price | Formula\n" + rows); }

// Other code may hold pointers to records, so a second reading must fill the existing objects
// instead of making new ones.
TEST(Records, KeepTheirAddressesWhenTheTableIsReadAgain) {
    Records<Toy> toys{"ToyID"};
    toys.Load(Toys("kite | True | 5 | lift:2,\n drum | true | 7\n old | False | 1"));
    Toy* const kite = toys.Find("kite");
    Toy* const drum = toys.Find("drum");
    ASSERT_TRUE(kite && drum);
    EXPECT_EQ(toys.Find("old"), nullptr);
    EXPECT_EQ(kite->Formula()["lift"].Value, 2);

    toys.Load(Toys("ball | True | 3\n kite | True | 6"));
    EXPECT_EQ(toys.Find("kite"), kite);
    EXPECT_EQ(kite->Price, 6);
    // Only kite and ball are counted. The drum is missing from this table, yet its record can
    // still be read and is marked as disabled.
    EXPECT_EQ(toys.All().size(), 2u);
    EXPECT_FALSE(drum->isEnable);

    toys.Load(Toys("drum | True | 9"));
    // Even after a table without it, the drum comes back at its old address.
    EXPECT_EQ(toys.Find("drum"), drum);
}

TEST(GameDataTools, ReadsIdsFlagsAndDates) {
    EXPECT_EQ(GameDataTools::GetIndex("act_24"), 24);
    // Text after the number does not matter, and an id without a number gives 0.
    EXPECT_EQ(GameDataTools::GetIndex("act_24_b"), 24);
    EXPECT_EQ(GameDataTools::GetIndex("act"), 0);
    // An empty flag is an error and is not taken as false.
    EXPECT_THROW(Records<Toy>("ToyID").Load(Toys("kite | | 5")), std::invalid_argument);

    Service::DateTime date;
    EXPECT_TRUE(GameDataTools::ParseDateTime("24/12/2026 18:30", "dd/MM/yyyy HH:mm", date));
    EXPECT_EQ(date, Service::DateTime::Of(2026, 12, 24, 18, 30));
    // Nothing at all, another order, a day that does not exist, and a day with one digit where the
    // format wants two.
    for (const char* text : {"", "2026-12-24", "31/02/2026", "1/12/2026"}) {
        EXPECT_FALSE(GameDataTools::ParseDateTime(text, "dd/MM/yyyy", date)) << text;
        // The date still held a value from before, so a failed reading has to clear it.
        EXPECT_EQ(date.UnixTime(), 0) << text;
    }
}

TEST(GameDataTools, NamesFollowThePlayersLanguage) {
    engine::Bench bench;
    StartGameData();
    engine::AddAssetFolder(PROJECT_FOLDER "/content");
    LanguageTools::Reset();
    // The language is changed before its texts are read, because the names that follow must come
    // from the new one.
    const auto speak = [](const char* name, const std::string& texts) {
        LanguageTools::ChangeLanguage(*LanguageTools::GetLanguage(name), false);
        LanguageData::InitDataTable(Rows("ID | Name | Description | Option\n" + texts));
    };
    speak("EN", "kite | Kite | Flies for {#Price}");
    Records<Toy> toys{"ToyID"};
    toys.Load(Toys("kite | True | 5\n drum | True | 7"));
    EXPECT_EQ(toys.Find("kite")->Name(), "Kite");
    // The placeholder is filled from the Price column of the kite's own row.
    EXPECT_EQ(toys.Find("kite")->Description(), "Flies for 5");
    // Without a text the id stands in for the name.
    EXPECT_EQ(toys.Find("drum")->Name(), "drum");
    speak("TH", "kite | ว่าว");
    // The toys were not read again: the name is looked up when it is asked for.
    EXPECT_EQ(toys.Find("kite")->Name(), "ว่าว");
}

// Replaces the reader of tables with one that notes each request in order. A test puts a table's
// name in missing to make its reading fail, and failed receives the name that the manager reports.
struct GameDataTableManagerTest : testing::Test {
    std::vector<std::string> asked;
    std::string missing, failed;

    void SetUp() override {
        // The manager is static and remembers what it has loaded, so it is reset before and after
        // each test.
        GameDataTableManager::Reset();
        GameDataTableManager::languageCode = [] { return "EN"; };
        GameDataTableManager::readText = [this](std::string_view table) -> std::optional<std::string> {
            asked.emplace_back(table);
            if (table == missing) return {};
            // ConfigData gets its real columns and no rows; the other tables get one column and
            // one row.
            return table == "ConfigData" ? "isEnable\tKey\tFormula\n" : "A\n1\n";
        };
        GameDataTableManager::onFailed = [this](const std::string& table, const std::string&) { failed = table; };
    }
    void TearDown() override {
        GameDataTableManager::Reset();
        GameDataTableManager::readText = {};
        GameDataTableManager::onFailed.SetBack();
    }
};

TEST_F(GameDataTableManagerTest, LoadsAllTablesOnceAndThenOnlyTexts) {
    EXPECT_TRUE(GameDataTableManager::InitGameDataTable());
    EXPECT_EQ(asked.size(), 34u);
    EXPECT_EQ(asked.front(), "LanguageData_EN");
    EXPECT_EQ(asked.back(), "KeywordBanned");

    asked.clear();
    EXPECT_TRUE(GameDataTableManager::InitGameDataTable());
    // The second call reads just the texts, as after a change of language; the other 33 tables
    // stay as they are.
    EXPECT_THAT(asked, ElementsAre("LanguageData_EN"));
}

TEST_F(GameDataTableManagerTest, NamesTheTableThatFailsAndStartsAnewOnRetry) {
    missing = "BuffData";
    EXPECT_FALSE(GameDataTableManager::InitGameDataTable());
    EXPECT_EQ(failed, "BuffData");
    EXPECT_FALSE(GameDataTableManager::isInitFinish);

    missing.clear();
    asked.clear();
    EXPECT_TRUE(GameDataTableManager::InitGameDataTable());
    // The retry reads all tables again, including those that had succeeded before BuffData failed.
    EXPECT_EQ(asked.size(), 34u);
}

}  // namespace
