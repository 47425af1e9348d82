#include "builder/tables/ColumnRules.h"

#include <sstream>

#include "builder/tables/GameWords.h"

namespace builder {
namespace {

using Kind = ColumnRule::Kind;

const std::map<std::string, Kind, std::less<>> kinds = {
    {"text", Kind::text},       {"flag", Kind::flag}, {"whole", Kind::whole},     {"number", Kind::number}, {"range", Kind::range}, {"date", Kind::date}, {"formula", Kind::formula},
    {"json", Kind::json},       {"objects", Kind::objects}, {"reward", Kind::reward}, {"rewards", Kind::rewards}, {"rankrewards", Kind::rankrewards},
};

// "ResourceType without Exp", "red blue": words, and enumerations of the game that stand for theirs.
std::vector<std::string> ReadWords(std::istringstream& from) {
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

// "Formula.buffID  list BuffData or none  needed"
ColumnRule ReadRule(std::istringstream& words, const std::string& column, int line) {
    ColumnRule rule;
    rule.line = line;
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
            rule.kind = Kind::word;
            isKnown = true;
            rule.words = ReadWords(words);
        } else if (isKnown) throw std::runtime_error("\"" + word + "\" is too much");
        else {
            const auto kind = kinds.find(word);
            rule.kind = kind == kinds.end() ? Kind::row : kind->second;
            if (rule.kind == Kind::row) rule.table = word;
            isKnown = true;
        }
    }
    if (rule.form.find('*') == rule.form.npos) throw std::runtime_error("write * for the ID: role_*");
    if (!isKnown) throw std::runtime_error("what may the column " + column + " hold?");
    return rule;
}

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

}  // namespace

bool IsContentKind(std::string_view table) { return table == "texts" || table == "clips" || table == "backgrounds" || table.starts_with("models/") || table.starts_with("Prefabs/"); }

AllRules ReadColumnRules(const std::string& file, std::string_view text) {
    AllRules rules;
    std::vector<Fault> faults;
    TableRules* table = nullptr;
    std::istringstream lines{std::string(text)};
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        std::istringstream words(line);
        std::string first;
        if (!(words >> first) || first[0] == '#') continue;
        try {
            if (first == "table" && words >> first) table = &(rules[first] = ReadTableLine(words, number));
            else if (table) table->columns.push_back(ReadRule(words, first, number));
            else throw std::runtime_error("begin with \"table NAME\"");
        } catch (const std::runtime_error& e) {
            faults.push_back({file, number, e.what()});
        }
    }
    for (const auto& [name, t] : rules)
        for (const ColumnRule& rule : t.columns)
            if (rule.kind == Kind::row && !IsContentKind(rule.table) && !rules.contains(rule.table)) faults.push_back({file, rule.line, "there is no table " + rule.table});
    if (!faults.empty()) throw Faults(std::move(faults));
    return rules;
}

}  // namespace builder
