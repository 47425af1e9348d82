// The rules in content/tables/columns.txt: the columns of every table, what their cells may contain and which rows of other
// tables they refer to. One line for each column and for each reference.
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
    std::string form = "*";          // of a key: its form in the other table or text, such as "role_*"
    std::string member;  // of "Formula.buffID": the entries of that name inside the cell; empty for the cell itself
    Kind kind = Kind::text;
    bool HasNames() const { return kind == Kind::formula || kind == Kind::json || kind == Kind::objects; }
    bool isNeeded = false;           // an empty cell is a fault
    bool isList = false;             // values separated by commas
    bool isJsonList = false;         // the same, written as a JSON list
    std::string table;               // kind row: the table whose IDs are allowed, or another kind of content, such as "clips"
    std::vector<std::string> names;  // of a cell with named values: which names the game knows, besides those of the members
    std::vector<std::string> words;  // kind word: what is allowed; kind row: words or further tables that are allowed too
    double total = 0;                // of a member: what its numbers add up to
    int line = 0;
};
struct TableRules {
    bool isNamed = false;    // every row needs a text
    std::string namedBy;     // or the row takes the name of what this column refers to
    std::vector<std::string> pictures;  // folders in which every row has a picture: "ItemBag/{ItemBagType}"
    bool isAnyCase = false;  // IDs may have capitals
    bool isPlain = false;    // the game gets a list instead of a table: only the IDs, one per line
    std::vector<ColumnRule> columns;
    int line = 0;
};
using AllRules = std::map<std::string, TableRules>;

// What cells can refer to besides rows: "texts", "clips", "backgrounds", "currencies", and files by their folder.
bool IsContentKind(std::string_view table);

AllRules ReadColumnRules(const std::string& file, std::string_view text);  // throws Faults

}  // namespace builder
