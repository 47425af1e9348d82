// What content/tables/columns.txt says: the columns of every table, what their cells may hold and which rows of other
// tables they name. One line for each column and for each reference.
#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "builder/Fault.h"

namespace builder {

struct ColumnRule {
    enum class Kind { text, flag, whole, number, range, date, formula, json, objects, reward, rewards, rankrewards, counter, word, row };

    std::string column;              // "key" for the ID of the row
    std::string form = "*";          // of a key: how the other table or text calls it, such as "role_*"
    std::string member;  // of "Formula.buffID": the entries of that name inside the cell; empty for the cell itself
    Kind kind = Kind::text;
    bool HasNames() const { return kind == Kind::formula || kind == Kind::json || kind == Kind::objects; }
    bool isNeeded = false;           // an empty cell is a fault
    bool isList = false;             // values with commas between
    bool isJsonList = false;         // the same, written as a JSON list
    std::string table;               // kind row: whose IDs are allowed; or what else the content holds, such as "clips"
    std::vector<std::string> names;  // of a cell with named values: which names the game knows, besides those of the members
    std::vector<std::string> words;  // kind word: what is allowed; kind row: words or further tables that are allowed too
    double total = 0;                // of a member: what its numbers add up to
    int line = 0;
};
struct TableRules {
    bool isNamed = false;    // every row needs a text
    std::string namedBy;     // or the row is called like what this column names
    std::vector<std::string> pictures;  // folders in which every row has a picture: "ItemBag/{ItemBagType}"
    bool isAnyCase = false;  // IDs may have capitals
    bool isPlain = false;    // no table for the game but a list: only the IDs, one a line
    std::vector<ColumnRule> columns;
    int line = 0;
};
using AllRules = std::map<std::string, TableRules>;

// Names that cells can give besides rows: "texts", "clips", "backgrounds", "currencies", and files by their folder.
bool IsContentKind(std::string_view table);

AllRules ReadColumnRules(const std::string& file, std::string_view text);  // throws Faults

}  // namespace builder
