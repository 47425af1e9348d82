/*
 * Parses the rules line by line into a map of tables; the lines after "table NAME" belong to that
 * table until the next such line. A column line without a kind takes it from the type in the
 * game's record, and once all lines are read, AddPlainColumns adds the record's columns that have
 * no line. References between tables are checked last, because a table may refer to one further
 * down. Faults are collected on the way and thrown together, so one run shows all that were found.
 */
#include "builder/tables/ColumnRules.h"

#include <algorithm>
#include <sstream>

#include "builder/tables/GameWords.h"
#include "gamedata/GameData.h"
#include "gamedata/GameTables.h"

namespace builder {
namespace {

using Kind = ColumnRule::Kind;

// A word that is not in here is taken for the name of a table. A misspelt kind such as "nummber"
// is therefore reported as "there is no table nummber".
const std::map<std::string, Kind, std::less<>> kinds = {
    {"text", Kind::text},       {"flag", Kind::flag},     {"whole", Kind::whole},     {"number", Kind::number},
    {"range", Kind::range},     {"date", Kind::date},     {"formula", Kind::formula}, {"json", Kind::json},
    {"objects", Kind::objects}, {"reward", Kind::reward}, {"rewards", Kind::rewards}, {"rankrewards", Kind::rankrewards},
    {"counter", Kind::counter},
};

// Takes the next word if it is this one.
bool IsNext(std::istringstream& words, std::string_view wanted) {
    // A different word must be left for ReadRule, so the position is kept and set again. The
    // stream has to be cleared first: a failed read at the end of the line would make seekg fail.
    const auto before = words.tellg();
    std::string word;
    if (words >> word && word == wanted) return true;
    words.clear();
    words.seekg(before);
    return false;
}

// "ResourceType without Exp", "red blue": words, or enumerations and records of the game that supply them.
std::vector<std::string> ReadWords(std::istringstream& from) {
    // Reads to the end of the line. If a type Metal has the words Iron, Gold and Tin, "Metal
    // without Gold" gives Iron and Tin. After "without" each word is taken away, and one that
    // isn't there is refused, so an exception can't outlive the word it was made for.
    std::vector<std::string> all;
    bool isWithout = false;
    for (std::string word; from >> word;) {
        if (word == "without") isWithout = true;
        else if (isWithout && std::erase(all, word) == 0) throw std::runtime_error("there is no " + word + " to leave out");
        else if (const auto words = WordsOfGame(word); !isWithout && !words.empty()) all.insert(all.end(), words.begin(), words.end());
        else if (!isWithout) all.push_back(word);
    }
    return all;
}

// Sets what a cell for such a field may contain. False when the type alone doesn't determine it.
bool ReadType(const core::Type& type, ColumnRule& rule) {
    // A list is marked as such and then takes its kind from its element. The mark stays even when
    // the element's type says nothing, but both callers drop the rule in that case.
    switch (type.kind) {
        case core::Kind::flag: rule.kind = Kind::flag; return true;
        case core::Kind::i32:
        case core::Kind::i64: rule.kind = Kind::whole; return true;
        case core::Kind::f32:
        case core::Kind::f64: rule.kind = Kind::number; return true;
        case core::Kind::text: rule.kind = Kind::text; return true;
        case core::Kind::enumeration:
            rule.kind = Kind::word;
            rule.words = WordsOf(type);
            return true;
        case core::Kind::list: rule.isList = true; return ReadType(*type.element, rule);
        default: return false;
    }
}

// "Formula.buffID  list BuffData or none  needed". Types that follow from the game's record can be omitted.
ColumnRule ReadRule(std::istringstream& words, const std::string& table, const std::string& column, int line) {
    ColumnRule rule;
    rule.line = line;
    // Only the first dot counts. "Formula.buffID" has the column "Formula" and the member
    // "buffID"; without a dot the whole name is the column.
    const std::size_t dot = column.find('.');
    rule.column = column.substr(0, dot);
    if (dot != column.npos) rule.member = column.substr(dot + 1);

    std::string word;
    bool isKnown = false;
    while (words >> word) {
        if (word == "needed") rule.isNeeded = true;
        else if (word == "list") rule.isList = true;
        else if (word == "jsonlist") rule.isList = rule.isJsonList = true;
        else if (word == "or" && words >> word) rule.words.push_back(word);
        else if (word == "total") words >> rule.total;
        else if (word == "as") words >> rule.form;
        else if (word == "of") {
            // ReadWords takes all that is left of the line, so "needed" and "list" must stand
            // before "of" or they would become allowed words.
            rule.kind = Kind::word;
            isKnown = true;
            rule.words = ReadWords(words);
        } else if (isKnown) throw std::runtime_error("unexpected \"" + word + "\"");
        else {
            const auto kind = kinds.find(word);
            rule.kind = kind == kinds.end() ? Kind::row : kind->second;
            if (rule.kind == Kind::row) rule.table = word;
            isKnown = true;
        }
    }
    // WriteCells puts the row's ID in place of the star and relies on finding one.
    if (rule.form.find('*') == rule.form.npos) throw std::runtime_error("write * for the ID: role_*");
    // The game's record is asked only if the line names no kind. The search uses the full name
    // with its dot, so a member has to state its kind.
    if (const core::Type* type = isKnown ? nullptr : TypeOfColumn(table, column)) isKnown = ReadType(*type, rule);
    if (!isKnown) throw std::runtime_error("what may the column " + column + " hold?");
    return rule;
}

// "Formula has duration range": names that its values may have. For texts, the marks that the game fills in.
void ReadNames(std::istringstream& words, TableRules& table, const std::string& column, int line) {
    // A column without a rule gets one of kind text that just carries the names, as "marks" does
    // for the texts. A column's own line must therefore stand above its "has" line, or the column
    // would be listed twice.
    auto rule = std::ranges::find(table.columns, column, &ColumnRule::column);
    if (rule == table.columns.end()) rule = table.columns.insert(rule, ColumnRule{.column = column, .line = line});
    for (std::string& name : ReadWords(words)) rule->names.push_back(std::move(name));
}

// "by" and "pictured" take the word after them, as in "table ItemBagData named pictured
// ItemBag/{ItemBagType}". "pictured" can be repeated, one folder each time. A plain table may have
// capitals in its IDs without saying so.
TableRules ReadTableLine(std::istringstream& words, int line) {
    TableRules table;
    table.line = line;
    for (std::string word; words >> word;) {
        if (word == "named") table.isNamed = true;
        else if (word == "by") words >> table.namedBy;
        else if (word == "pictured" && words >> word) table.pictures.push_back(word);
        else if (word == "anycase") table.isAnyCase = true;
        else if (word == "plain") table.isPlain = table.isAnyCase = true;
        else throw std::runtime_error("a table is \"named\", \"pictured\", \"anycase\" or \"plain\", not \"" + word + "\"");
    }
    return table;
}

// Columns that need no rule besides their type.
void AddPlainColumns(const std::string& name, TableRules& table) {
    for (const GameTable& each : GameTable::All())
        for (const core::Field& field : each.name == name ? each.columns : std::span<const core::Field>()) {
            // A rule from the file wins over the record. A field whose type says too little is
            // left out, and WriteCells then reports cells in that column as unknown.
            ColumnRule rule{.column = std::string(GameData::ColumnOf(field)), .line = table.line};
            if (std::ranges::find(table.columns, rule.column, &ColumnRule::column) == table.columns.end() && ReadType(*field.type, rule))
                table.columns.push_back(rule);
        }
}

}  // namespace

// A slash marks a folder of files, such as "pictures/ItemBag". These kinds need no rules of their
// own, so references to them aren't tested against the list of tables.
bool IsContentKind(std::string_view table) {
    return table == "texts" || table == "clips" || table == "backgrounds" || table == "currencies" || table.find('/') != table.npos;
}

AllRules ReadColumnRules(const std::string& file, std::string_view text) {
    AllRules rules;
    std::vector<Fault> faults;
    // Points into the map, whose elements stay in place when further tables are added.
    TableRules* table = nullptr;
    std::string name;
    std::istringstream lines{std::string(text)};
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        std::istringstream words(line);
        std::string first;
        if (!(words >> first) || first[0] == '#') continue;
        try {
            if (first == "table" && words >> name) table = &(rules[name] = ReadTableLine(words, number));
            else if (table && IsNext(words, "has")) ReadNames(words, *table, first, number);
            else if (table) table->columns.push_back(ReadRule(words, name, first, number));
            else throw std::runtime_error("begin with \"table NAME\"");
        } catch (const std::runtime_error& e) {
            faults.push_back({file, number, e.what()});
        }
    }
    for (auto& [each, t] : rules) AddPlainColumns(each, t);
    for (const auto& [each, t] : rules)
        for (const ColumnRule& rule : t.columns)
            if (rule.kind == Kind::row && !IsContentKind(rule.table) && !rules.contains(rule.table))
                faults.push_back({file, rule.line, "there is no table " + rule.table});
    if (!faults.empty()) throw Faults(std::move(faults));
    return rules;
}

}  // namespace builder
