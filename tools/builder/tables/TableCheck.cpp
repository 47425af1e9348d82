/*
 * Checks the tables against their rules and against each other, and writes them in the game's
 * form. The constructor first gathers the IDs of enabled and disabled rows, then the rows that
 * borrow their name from another; WriteTable and WriteTexts look references up in the result, so
 * no row has to come before another. Faults go to the caller's list, from const methods too, and
 * don't stop the work. A cell with a fault can be missing from its row, so the output is usable
 * only if no fault was added.
 */
#include "builder/tables/TableCheck.h"

#include <algorithm>
#include <set>

#include "core/Letters.h"
#include "foundation/settings/LanguageType.h"
#include "gamedata/language/LanguageTools.h"

namespace builder {
namespace {

const std::string texts = "texts";

// A missing table gives a shared empty list, so callers can loop over the result without a test.
const std::vector<TableRow>& RowsOf(const TableTexts& tables, const std::string& name) {
    static const std::vector<TableRow> none;
    const auto found = tables.find(name);
    return found == tables.end() ? none : found->second;
}

// A row without this cell, or with any other text in it, counts as enabled.
bool IsOff(const TableRow& row) {
    const TableCell* enabled = row.Find("isEnable");
    return enabled && core::SameButCase(enabled->text, "false");
}

// "ItemBag/{ItemBagType}": a folder named by a cell of the row.
std::string Filled(std::string folder, const TableRow& row) {
    // The closing brace must be the last character, as the length is counted back from the end.
    // "ItemBag/{ItemBagType}" in a row whose ItemBagType is weapon gives "ItemBag/weapon"; without
    // that cell it is "ItemBag/".
    if (const std::size_t mark = folder.find('{'); mark != folder.npos) {
        const TableCell* kind = row.Find(std::string_view(folder).substr(mark + 1, folder.size() - mark - 2));
        folder = folder.substr(0, mark) + (kind ? kind->text : "");
    }
    return folder;
}

// The allowed names of the values in a cell.
std::vector<std::string> NamesIn(const TableRules& table, const ColumnRule& cell) {
    // A name with a member rule of its own is allowed without being repeated in a "has" line.
    std::vector<std::string> names = cell.names;
    for (const ColumnRule& rule : table.columns)
        if (rule.column == cell.column && !rule.member.empty()) names.push_back(rule.member);
    return names;
}

}  // namespace

TableCheck::TableCheck(const AllRules& r, const TableTexts& t, IdBook known, std::vector<Fault>& f)
    : rules(r), tables(t), faults(f), ids(std::move(known)) {
    // Such a table is reported once, at its first row. Its IDs are still collected below.
    for (const auto& [name, rows] : tables)
        if (name != texts && !rules.contains(name) && !rows.empty())
            faults.push_back({rows[0].file, rows[0].line, "columns.txt does not know the table " + name});
    CollectIds();
    CollectNames();
    CheckLanguages();
}

void TableCheck::CollectIds() {
    for (const auto& [name, rows] : tables) {
        const auto rule = rules.find(name);
        const bool isAnyCase = name == texts || rule == rules.end() || rule->second.isAnyCase;
        std::set<std::string_view> known;
        // Makes an entry even if the table has no enabled row, because ids.at would throw without
        // one.
        ids[name];
        // Enabled and disabled rows go into different books, so only this common set notices an ID
        // that is used once in each.
        for (const TableRow& row : rows) {
            (IsOff(row) ? off : ids)[name].insert(row.id);
            // The feats that a counter may name come from the enabled rows of RampageData. They
            // are stored in small letters and compared exactly, so counters must write them that
            // way.
            if (const TableCell* feat = name == "RampageData" ? row.Find("RampageType") : nullptr; feat && !IsOff(row))
                ids["feats"].insert(core::ToLower(feat->text));
            if (!known.insert(row.id).second) Blame(row, nullptr, "the ID appears twice in " + name);
            if (!isAnyCase && core::ToLower(row.id) != row.id) Blame(row, nullptr, "IDs are written in small letters");
        }
    }
}

void TableCheck::CollectNames() {
    // If the row has no text but the one it refers to has, its ID is added to the texts and the
    // link is kept. The insertion succeeds only for an ID without a text, so a text of its own
    // wins.
    for (const auto& [name, table] : rules)
        for (const TableRow& row : RowsOf(tables, name))
            if (const TableCell* like = row.Find(table.namedBy);
                like && ids[texts].contains(like->text) && ids[texts].insert(row.id).second)
                namedLike[row.id] = like->text;
    // Enabled and disabled rows together. This is a copy, so it has to wait until the borrowed
    // names are in ids.
    all = ids;
    for (const auto& [name, rows] : off) all[name].insert(rows.begin(), rows.end());
}

// Reports each column that isn't a language, once per file.
void TableCheck::CheckLanguages() const {
    std::set<std::pair<std::string, std::string>> told;
    for (const TableRow& row : RowsOf(tables, texts))
        for (const TableCell& cell : row.cells) {
            // Takes off a plus at the end, which marks the description: "EN+" and "EN" are both
            // the language EN.
            const std::string language = cell.column.substr(0, cell.column.size() - cell.column.ends_with('+'));
            if (!core::ValueOf<LanguageType>(language) && told.insert({row.file, cell.column}).second)
                Blame(row, &cell, "there is no language " + cell.column);
        }
}

std::string TableCheck::WriteTable(const std::string& name, std::string_view keyColumn) const {
    const TableRules& table = rules.at(name);
    std::string out;
    // The game's columns are matched by position, so the header takes the rules in the order in
    // which WriteCells writes them. Member and key rules only check and have no column.
    if (!table.isPlain) {
        out = keyColumn;
        for (const ColumnRule& rule : table.columns)
            if (rule.member.empty() && rule.column != "key") out += '\t' + rule.column;
        out += '\n';
    }
    for (const TableRow& row : RowsOf(tables, name)) {
        CheckName(table, row);
        CheckPictures(table, row);
        // Each cell brings its own tab in front. Disabled rows are written as well.
        out += row.id + WriteCells(table, row) + '\n';
    }
    if (table.isPlain && !out.empty()) out.pop_back();  // the game would read an empty last line as an entry
    return out;
}

// Borrowed names are already among the texts, so what is left has neither. If the row refers to
// another one, the message offers that as a second place for the name.
void TableCheck::CheckName(const TableRules& table, const TableRow& row) const {
    if (!table.isNamed || ids.at(texts).contains(row.id)) return;
    const TableCell* like = row.Find(table.namedBy);
    Blame(row, like, "it has no name: add it " + (like ? "or " + like->text + ' ' : "") + "to the texts");
}

void TableCheck::CheckPictures(const TableRules& table, const TableRow& row) const {
    if (IsOff(row)) return;
    for (const std::string& each : table.pictures) {
        const std::string folder = Filled(each, row);
        // Pictures are listed in the ID book by folder, here for example
        // "pictures/ItemBag/weapon". A folder that isn't known counts as having no pictures.
        const auto pictures = ids.find("pictures/" + folder);
        if (pictures == ids.end() || !pictures->second.contains(row.id))
            Blame(row, nullptr, "it has no picture: add it to " + folder + " in content/pictures/");
    }
}

std::string TableCheck::WriteCells(const TableRules& table, const TableRow& row) const {
    const CellWriter& writer = IsOff(row) ? writerOfOff : this->writer;
    std::string out;
    // The last rule for a whole cell, and below it the text written for it. Member rules are
    // checked against these two, so they must follow their column directly: after another column's
    // rule they would be passed over.
    const ColumnRule* cellRule = nullptr;
    std::string written;
    for (const ColumnRule& rule : table.columns) {
        const TableCell* cell = row.Find(rule.column);
        try {
            if (rule.table.find('{') != rule.table.npos) {
                // The table depends on a cell of this row, so a copy of the rule is filled in for
                // each row and the shared rule stays as it is.
                ColumnRule filled = rule;
                filled.table = Filled(rule.table, row);
                out += '\t' + writer.Write(filled, cell ? cell->text : "");
                continue;
            }
            if (rule.column == "key") {
                // Tests that the row's ID exists elsewhere: with the form "role_*" the row fox
                // needs "role_fox". The result is dropped, as the ID is already the first cell.
                writer.Write(rule, std::string(rule.form).replace(rule.form.find('*'), 1, row.id));
                continue;
            }
            if (!rule.member.empty()) {
                if (cellRule && cellRule->column == rule.column) writer.CheckMember(rule, *cellRule, written);
                continue;
            }
            cellRule = &rule;
            // Write may throw, and without this the members would then be checked against the text
            // of the column before.
            written.clear();
            written = writer.Write(rule, cell ? cell->text : "");
            if (rule.HasNames() && !written.empty()) writer.CheckNames(rule, NamesIn(table, rule), written);
            out += '\t' + written;
        } catch (const std::exception& e) {
            // Caught for each rule, so one row can report faults in several columns.
            Blame(row, cell, "column " + rule.column + (rule.member.empty() ? "" : "." + rule.member) + ": " + e.what());
        }
    }
    // The loop above sees a misspelt column only as a missing cell; this finds the cell that no
    // rule claims.
    for (const TableCell& cell : row.cells)
        if (std::ranges::find(table.columns, cell.column, &ColumnRule::column) == table.columns.end())
            Blame(row, &cell, "there is no column " + cell.column);
    return out;
}

std::string TableCheck::WriteTexts(const std::string& language) const {
    std::string out = "ID\tName\tDescription\tOption\n";
    for (const TableRow& row : RowsOf(tables, texts))
        out += row.id + '\t' + TextIn(row, language) + '\t' + TextIn(row, language + '+') + "\t\n";
    // Rows with a borrowed name get marks instead of a copy: like "iron", the name is {@iron} and
    // the description {d@iron}.
    for (const auto& [id, like] : namedLike) out += id + "\t{@" + like + "}\t{d@" + like + "}\t\n";
    return out;
}

// If one of the complete languages has a text, all of them must have it. New languages use English for missing translations.
std::string TableCheck::TextIn(const TableRow& row, const std::string& column) const {
    static constexpr std::string_view whole[] = {"EN", "TH", "KR", "CN"};
    const TableCell* cell = row.Find(column);
    if (!cell) {
        const TableCell* english = row.Find(column.ends_with('+') ? "EN+" : "EN");
        if (!english) return {};
        // The first two letters decide, so "TH+" is treated like TH. A gap is a fault in these
        // languages only; others go on with the English cell, and "EN+" stands in for a
        // description.
        if (std::ranges::count(whole, std::string_view(column).substr(0, 2))) {
            Blame(row, nullptr, "there is no " + column);
            return "";
        }
        cell = english;
    }
    std::string text = cell->text;
    // Each text takes one line of the table, so breaks inside it become spaces.
    std::ranges::replace(text, '\n', ' ');
    CheckText(row, *cell, text);
    return text;
}

// "{@key}" and "{d@key}" stand for other texts, which must exist. "{$amount}" stands for a value from the game; every language must
// use the same ones.
void TableCheck::CheckText(const TableRow& row, const TableCell& cell, std::string_view text) const {
    const auto marksOf = [](std::string_view from) {
        const auto marks = LanguageTools::NamesOf(LanguageTools::symbolAssignValue, from);
        return std::set<std::string>(marks.begin(), marks.end());
    };
    const TableCell* english = row.Find(cell.column.ends_with('+') ? "EN+" : "EN");
    // Marks are compared as sets: a translation may reorder or repeat them, but not drop one or
    // add another.
    const std::set<std::string> marks = marksOf(text);
    if (english && marks != marksOf(english->text)) Blame(row, &cell, "its marks like {$amount} differ from the English text");
    const auto rule = rules.find(texts);
    if (rule == rules.end()) return;
    // The values that the game can fill in come from the line "marks has ..." under the texts in
    // columns.txt.
    const auto known = std::ranges::find(rule->second.columns, "marks", &ColumnRule::column);
    for (const std::string& mark : marks)
        if (!mark.empty() && (known == rule->second.columns.end() || !std::ranges::count(known->names, mark)))
            Blame(row, &cell, "the game has no value for {$" + mark + "}");
    // The IDs here include rows with a borrowed name, so a text may refer to one of those too.
    for (const std::string_view symbol : {LanguageTools::symbolAssignName, LanguageTools::symbolAssignDescription})
        for (const std::string& key : LanguageTools::NamesOf(symbol, text))
            if (!ids.at(texts).contains(key)) Blame(row, nullptr, "there is no text " + key);
}

void TableCheck::Blame(const TableRow& row, const TableCell* cell, const std::string& what) const {
    const bool isOwn = cell && cell->line >= row.line;
    faults.push_back({row.file, isOwn ? cell->line : row.line, row.id + ": " + what});
}

}  // namespace builder
