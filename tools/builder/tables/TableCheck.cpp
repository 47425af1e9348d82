#include "builder/tables/TableCheck.h"

#include <algorithm>

#include "core/Letters.h"
#include "gamedata/language/LanguageTools.h"

namespace builder {
namespace {

const std::string texts = "texts";

const std::vector<TableRow>& RowsOf(const TableTexts& tables, const std::string& name) {
    static const std::vector<TableRow> none;
    const auto found = tables.find(name);
    return found == tables.end() ? none : found->second;
}

}  // namespace

TableCheck::TableCheck(const AllRules& r, const TableTexts& t, IdBook known, std::vector<Fault>& f)
    : rules(r), tables(t), faults(f), ids(std::move(known)) {
    for (const auto& [name, rows] : tables)
        if (name != texts && !rules.contains(name) && !rows.empty())
            faults.push_back({rows[0].file, rows[0].line, "columns.txt does not know the table " + name});
    CollectIds();
    CollectNames();
}

void TableCheck::CollectIds() {
    for (const auto& [name, rows] : tables) {
        const auto rule = rules.find(name);
        const bool isAnyCase = name == texts || rule == rules.end() || rule->second.isAnyCase;
        auto& known = ids[name];
        for (const TableRow& row : rows) {
            if (!known.insert(row.id).second) Blame(row, nullptr, "the ID stands twice in " + name);
            if (!isAnyCase && core::ToLower(row.id) != row.id) Blame(row, nullptr, "IDs are written in small letters");
        }
    }
}

void TableCheck::CollectNames() {
    for (const auto& [name, table] : rules)
        for (const TableRow& row : RowsOf(tables, name))
            if (const TableCell* like = row.Find(table.namedBy);
                like && ids[texts].contains(like->text) && ids[texts].insert(row.id).second)
                namedLike[row.id] = like->text;
}

std::string TableCheck::WriteTable(const std::string& name, std::string_view keyColumn) const {
    const TableRules& table = rules.at(name);
    std::string out;
    if (!table.isPlain) {
        out = keyColumn;
        for (const ColumnRule& rule : table.columns)
            if (rule.member.empty() && rule.column != "key") out += '\t' + rule.column;
        out += '\n';
    }
    for (const TableRow& row : RowsOf(tables, name)) {
        CheckName(table, row);
        CheckPictures(table, row);
        out += row.id + WriteCells(table, row) + '\n';
    }
    if (table.isPlain && !out.empty()) out.pop_back();  // readers take an empty last line for an entry
    return out;
}

void TableCheck::CheckName(const TableRules& table, const TableRow& row) const {
    if (!table.isNamed || ids.at(texts).contains(row.id)) return;
    const TableCell* like = row.Find(table.namedBy);
    Blame(row, like, "it has no name: add it " + (like ? "or " + like->text + ' ' : "") + "to the texts");
}

void TableCheck::CheckPictures(const TableRules& table, const TableRow& row) const {
    if (const TableCell* enabled = row.Find("isEnable"); enabled && core::SameButCase(enabled->text, "false")) return;
    for (std::string folder : table.pictures) {
        if (const std::size_t mark = folder.find('{'); mark != folder.npos) {
            const TableCell* kind = row.Find(std::string_view(folder).substr(mark + 1, folder.size() - mark - 2));
            folder = folder.substr(0, mark) + (kind ? kind->text : "");
        }
        const auto pictures = ids.find("pictures/" + folder);
        if (pictures == ids.end() || !pictures->second.contains(row.id))
            Blame(row, nullptr, "it has no picture: add it to " + folder + " in content/pictures/");
    }
}

std::string TableCheck::WriteCells(const TableRules& table, const TableRow& row) const {
    std::string out;
    const ColumnRule* cellRule = nullptr;
    std::string written;
    for (const ColumnRule& rule : table.columns) {
        const TableCell* cell = row.Find(rule.column);
        try {
            if (rule.column == "key") {
                writer.Write(rule, std::string(rule.form).replace(rule.form.find('*'), 1, row.id));
                continue;
            }
            if (!rule.member.empty()) {
                if (cellRule && cellRule->column == rule.column) writer.CheckMember(rule, *cellRule, written);
                continue;
            }
            cellRule = &rule;
            written.clear();
            written = writer.Write(rule, cell ? cell->text : "");
            out += '\t' + written;
        } catch (const std::exception& e) {
            Blame(row, cell, "column " + rule.column + (rule.member.empty() ? "" : "." + rule.member) + ": " + e.what());
        }
    }
    for (const TableCell& cell : row.cells)
        if (std::ranges::find(table.columns, cell.column, &ColumnRule::column) == table.columns.end())
            Blame(row, &cell, "there is no column " + cell.column);
    return out;
}

std::string TableCheck::WriteTexts(const std::string& language) const {
    std::string out = "ID\tName\tDescription\tOption\n";
    for (const TableRow& row : RowsOf(tables, texts))
        out += row.id + '\t' + TextIn(row, language) + '\t' + TextIn(row, language + '+') + "\t\n";
    for (const auto& [id, like] : namedLike) out += id + "\t{@" + like + "}\t{d@" + like + "}\t\n";
    return out;
}

// A text that one of the whole languages has, all of them have. A new language speaks English where it is not yet translated.
std::string TableCheck::TextIn(const TableRow& row, const std::string& column) const {
    static constexpr std::string_view whole[] = {"EN", "TH", "KR", "CN"};
    const TableCell* cell = row.Find(column);
    if (!cell) {
        const TableCell* english = row.Find(column.ends_with('+') ? "EN+" : "EN");
        if (!english) return {};
        if (std::ranges::count(whole, std::string_view(column).substr(0, 2))) return Blame(row, nullptr, "there is no " + column), "";
        cell = english;
    }
    std::string text = cell->text;
    std::ranges::replace(text, '\n', ' ');
    CheckText(row, text);
    return text;
}

// "{@key}" and "{d@key}" stand for other texts.
void TableCheck::CheckText(const TableRow& row, std::string_view text) const {
    for (const std::string_view symbol : {LanguageTools::symbolAssignName, LanguageTools::symbolAssignDescription})
        for (const std::string& key : LanguageTools::NamesOf(symbol, text))
            if (!ids.at(texts).contains(key)) Blame(row, nullptr, "there is no text " + key);
}

void TableCheck::Blame(const TableRow& row, const TableCell* cell, const std::string& what) const {
    const bool isOwn = cell && cell->line >= row.line;
    faults.push_back({row.file, isOwn ? cell->line : row.line, row.id + ": " + what});
}

}  // namespace builder
