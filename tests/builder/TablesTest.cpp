// Tables as designers write them become what the game reads; every fault is reported with its place.
#include <gmock/gmock.h>
#include <unistd.h>

#include "builder/tables/TableCheck.h"
#include "builder/tables/TablesStep.h"
#include "foundation/text/String.h"
#include "gamedata/GameDataTableManager.h"
#include "ProjectPaths.h"

using namespace builder;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// The rules that the toys below are checked against. A name with a dot, like Formula.friend, is a
// value inside the cell of that column, and the picture folder depends on the Colour of the row.
// ItemBagData is declared without columns, so that a reward can refer to its rows.
const char* const rules = R"(
table ToyData named by Shape pictured Toys/{Colour}
key              texts as a_*
isEnable         flag needed
Shape            models/props
Price            whole
Colour           of red blue
Friends          list ToyData or nobody
Formula          formula
Formula.friend   ToyData
Formula.reach    range
Formula has      loud text
Reward           rewards
Chances          objects
Chances.part     number total 100
table ItemBagData
)";

// The finished table as tab-separated text, and the messages of the faults in the order in which
// they were found.
struct Written {
    std::string table;
    std::vector<std::string> faults;
};

// Takes the rows through the same steps as a real table: reading, checking and writing. One list
// of faults goes through all of them, and it is copied after WriteTable, so that it holds whatever
// any step has reported.
Written WriteToys(const std::string& rows) {
    TableTexts tables;
    std::vector<Fault> faults;
    ReadTableText("toys.txt", rows, tables, faults);
    // Both toys have a name and the text a_* that the rule for the key asks for. A row "ball" has
    // neither, which several cases below use. The box is there so that "2 box" finds a row.
    ReadTableText(
        "more.txt",
        "table ItemBagData\nbox\ntexts  EN  TH  KR  CN\na_kite  a  b  c  d\na_drum  a  b  c  d\nkite  a  b  c  d\ndrum  a  b  c  d\n",
        tables, faults);
    const AllRules all = ReadColumnRules("columns.txt", rules);
    // The folders with the files that exist in them. A toy without a Colour is looked up in
    // "pictures/Toys/", which has both; kite has a picture in red and none in blue.
    const TableCheck check(all, tables,
                           {{"models/props", {"cube"}},
                            {"pictures/Toys/red", {"kite"}},
                            {"pictures/Toys/", {"kite", "drum"}},
                            {"pictures/Toys/blue", {"drum"}}},
                           faults);
    Written written{check.WriteTable("ToyData", "ToyID"), {}};
    for (const Fault& fault : faults) written.faults.push_back(fault.Message());
    return written;
}

TEST(Tables, RowsMayStandInOneLineOrInMany) {
    // "every row" sets isEnable for both toys. The "-" leaves the Colour of drum empty, so that
    // the line below can still set it without the column appearing twice.
    const Written toys = WriteToys(R"(
# kites fly
table ToyData  ToyID  Colour  Price
every row
    isEnable  true
kite  red  5
    Friends   kite, drum
    Reward    100 coin, 2 box
drum  -  7
    Colour    blue
    Formula   loud True,
              reach [1/2.5], friend kite
              text 'a, b'
)");
    EXPECT_THAT(toys.faults, ElementsAre());
    // Columns follow the order of the rules, not that of the text: Price comes before Colour. The
    // parts of Formula share one cell, and a reward becomes a Resource or an ItemBag, depending on
    // whether its word is a currency or a row.
    EXPECT_EQ(toys.table,
              "ToyID\tisEnable\tShape\tPrice\tColour\tFriends\tFormula\tReward\tChances\n"
              "kite\tTrue\t\t5\tred\tkite,drum\t\t"
              R"([{"Type":"Resource","ID":"Coin","Value":100},{"Type":"ItemBag","ID":"box","Value":2}])"
              "\t\n"
              "drum\tTrue\t\t7\tblue\t\tloud:True,reach:[1/2.5],friend:'kite',text:'a, b',\t\t\n");
}

TEST(Tables, FaultsNameFileRowAndColumn) {
    const std::string begin = "table ToyData\nkite\n    isEnable True\n";
    const std::pair<const char*, const char*> cases[] = {
        {"    Price  much", "toys.txt:4: kite: column Price: \"much\" is not a whole number"},
        {"    Colour green", "toys.txt:4: kite: column Colour: \"green\" is not one of this column"},
        {"    Friends nobody, ball", "toys.txt:4: kite: column Friends: \"ball\" is not a row of ToyData"},
        {"    Formula friend ball", "toys.txt:4: kite: column Formula.friend: \"ball\" is not a row of ToyData"},
        {"    Formula reach [2]", "toys.txt:4: kite: column Formula.reach: \"[2]\" is not a range like [1/3]"},
        {"    Reward 3 ball", "toys.txt:4: kite: column Reward: \"ball\" is not a currency"},
        {"    Chances\n        part 60\n        part 30", "toys.txt:4: kite: column Chances.part: they add up to 90 and not to 100"},
        {"    Weight 3", "toys.txt:4: kite: there is no column Weight"},
        {"    isEnable False", "toys.txt:4: the column isEnable appears twice"},
        {"drum", "toys.txt:4: drum: column isEnable: it is empty"},
        {"kite\n    isEnable True", "toys.txt:4: kite: the ID appears twice"},
        {"Drum\n    isEnable True", "toys.txt:4: Drum: IDs are written in small letters"},
        {"ball\n    isEnable True", "toys.txt:4: ball: it has no name"},
        {"ball\n    Shape cube", "toys.txt:5: ball: it has no name: add it or cube to the texts"},
        {"ball\n    isEnable True", "toys.txt:4: ball: column key: \"a_ball\" is not in texts"},
        {"    Shape ball", "toys.txt:4: kite: column Shape: \"ball\" is not in models/props"},
        {"    Colour blue", "toys.txt:2: kite: it has no picture: add it to Toys/blue"},
    };
    // Further faults may stand beside the expected one. A new row "ball", for example, lacks both
    // its name and its text a_ball, and two cases with the same rows look for one of these each.
    for (const auto& [line, fault] : cases) EXPECT_THAT(WriteToys(begin + line).faults, testing::Contains(HasSubstr(fault))) << line;
}

// Typical mistakes in the game's own tables, several at once where one fault doesn't hide another.
struct Slip {
    // The file is given from the tables folder on. "written" has to occur in it word for word,
    // "slip" takes its place, and "fault" is a piece of the message that has to follow.
    const char *file, *written, *slip, *fault;
};

// Makes a temporary tree of the game's content with real folders and links to the files, puts the
// slips into it and returns all messages of the checks as one text. The text is empty if the
// checks find nothing.
std::string FaultsAfter(const std::vector<Slip>& slips) {
    // The process number keeps test runs that go on at the same time out of each other's folder.
    const std::filesystem::path game(PROJECT_FOLDER "/content"),
        copy = std::filesystem::temp_directory_path() / ("slips" + std::to_string(getpid()));
    // A folder left behind by an earlier process with the same number would make create_symlink
    // fail.
    std::filesystem::remove_all(copy);
    for (const auto& entry : std::filesystem::recursive_directory_iterator(game)) {
        // The iterator comes to a folder before its contents, so the folder for a link is already
        // there when the link is made.
        const auto place = copy / entry.path().lexically_relative(game);
        if (entry.is_directory()) std::filesystem::create_directories(place);
        else std::filesystem::create_symlink(entry.path(), place);
    }
    const Folder content(copy);
    for (const Slip& each : slips) {
        const std::string file = std::string("tables/") + each.file;
        std::string text = content.Read(file);
        // Without this check, a slip whose text has since changed in the game's tables would
        // replace nothing, and the missing fault would be hard to explain.
        EXPECT_NE(text.find(each.written), text.npos) << each.written;
        Service::String::ReplaceAll(text, each.written, each.slip);
        content.Write(file, text);
    }
    std::string told;
    try {
        TablesStep().Plan(content, content, {});
    } catch (const Faults& faults) {
        told = faults.what();
    }
    // This removes the links themselves and doesn't follow them to the files of the game.
    std::filesystem::remove_all(copy);
    return told;
}

TEST(Tables, OfTheGameAreCheckedForWhatWouldStopPlayers) {
    // The first round has faults that show in a single cell or text, such as misspelt names. The
    // second has one value that the game can't read. In the third, each cell is fine by itself but
    // the rows don't fit together: a season ends a month before it begins, or a mode for two teams
    // takes 3 players.
    const std::vector<Slip> rounds[] = {
        {{"board.txt", "TurnDuration 20", "TurnDuraton 20", "mode_ffa: column Config: \"TurnDuraton\" is not a name that the game reads"},
         {"environments.txt", "hitDestory", "hitDestroy", "env_nat_1: column Formula: \"hitDestroy\" is not a name that the game reads"},
         {"environments.txt", "natural       flytrap", "natural       flytrip", "\"flytrip\" is not in packages/environment/natural"},
         {"board.txt", "\nsnow_2 ", "\nsnow_3 ", "snow_3: column key: \"snow_3\" is not in packages/maps"},
         {"progress.txt", "rampage/recycle", "rampage/mergeitem",
          "\"arena/@allchar/rampage/mergeitem\" is not something that the game counts"},
         {"progress.txt", "season_3   01/06/2027", "season_3   31/06/2027", "season_3: column DatetimeStart: \"31/06/2027\" is not a date"},
         {"texts/progress.txt", "{$character}", "{$charakter}", "mission_win: the game has no value for {$charakter}"},
         {"texts/progression.txt", "แต้ม: {$}", "แต้ม", "rank_points: its marks like {$amount} differ from the English text"},
         {"texts/hero-pages.txt", "texts  EN  TH", "texts  EN  HT", "there is no language HT"},
         {"items.txt", "box_pumpkin       Gacha           0     Coin  0", "box_pumpkin  Gacha  0  Coin  0\n    isEnable  False",
          "column Reward: \"box_pumpkin\" is switched off"},
         {"heroes.txt", "cha_0   fox       archer   0      0    50   10", "cha_0  fox  archer  0  0  50  10\n    isEnable  False",
          "firsttime: column Formula.ID: \"cha_0\" is switched off"}},
        {{"config.txt", "max_stamina_perDay 7", "max_stamina_perDay 7.5", "player: the game can't read it"}},
        {{"progress.txt", "01/06/2027  01/09/2027", "01/06/2027  01/05/2027", "season_3: it ends before it begins"},
         {"progress.txt", "01/12/2028  01/03/2029", "02/12/2028  01/03/2029", "season_9: it doesn't begin when the one before ends"},
         {"progress.txt", "pass_5   season_5", "pass_5   season_4", "season_5: no pass of BattlePassSeasonInfo runs with it"},
         {"shop.txt", "ex_season_cat       season_13", "ex_season_cat       season_12",
          "season_13: no exchange of its own brings its Highlight"},
         {"board.txt", "MaxPlayer 4, IsHaveBot True, TeamActive True", "MaxPlayer 3, IsHaveBot True, TeamActive True",
          "mode_team: there are only two teams"},
         {"progress.txt", ",arena/@allchar/mode_duel/win", "", "mode_duel: no row of AchievementData counts its wins"}},
    };
    for (const std::vector<Slip>& slips : rounds) {
        // All slips of a round go into one copy and are checked by one run, so none of their
        // faults may keep another from being told.
        const std::string told = FaultsAfter(slips);
        for (const Slip& each : slips) EXPECT_THAT(told, HasSubstr(each.fault));
    }
}

// The tables of the game itself: all of them have to load, with rows.
TEST(Tables, OfTheGameLoad) {
    std::map<std::string, std::string> files;
    const Folder content(std::filesystem::path(PROJECT_FOLDER) / "content");
    try {
        // The plan throws if the tables have faults; otherwise each job makes one table, whose
        // text is kept under the job's name.
        for (const Job& job : TablesStep().Plan(content, content, {})) files[job.name] = job.make()[0].bytes;
    } catch (const Faults& faults) {
        FAIL() << faults.what();
    }
    GameDataTableManager::Reset();
    // The manager asks for its tables by name. A table that no job has made lets at() throw, so it
    // can't pass unnoticed as an empty one.
    GameDataTableManager::readText = [&](std::string_view table) -> std::optional<std::string> { return files.at(std::string(table)); };
    EXPECT_TRUE(GameDataTableManager::InitGameDataTable());
    for (const auto& table : GameDataTableManager::Tables())
        EXPECT_FALSE(GameDataTableManager::GetDataTable(table.name).GetTable().empty()) << table.name;
    GameDataTableManager::Reset();
    // The reader refers to the local map of files, so it must not stay behind when this test ends.
    GameDataTableManager::readText = {};
}

}  // namespace
