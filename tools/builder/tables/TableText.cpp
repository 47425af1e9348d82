/*
 * Turns the designers' indented text into rows of cells, line by line. The indent decides what a
 * line means: at the margin it opens a table, the shared cells or a row, further in it adds to
 * what was opened last. `target` remembers that place, so the order matters: first a table, then a
 * row, then its cells. A line that doesn't fit becomes a fault with its number, and reading goes
 * on.
 */
#include "builder/tables/TableText.h"

#include <algorithm>

#include "core/NumberText.h"

namespace builder {
namespace {

// Expects text without spaces at its end, as both callers pass it, so that something always
// follows a gap. Single spaces stay inside a part.
std::vector<std::string> SplitAtWideGaps(std::string_view line) {
    std::vector<std::string> parts;
    for (;;) {
        const std::size_t gap = line.find("  ");
        parts.emplace_back(core::Trimmed(line.substr(0, gap)));
        if (gap == line.npos) return parts;
        line.remove_prefix(line.find_first_not_of(' ', gap));
    }
}

class Reader {
public:
    Reader(const std::string& f, TableTexts& t, std::vector<Fault>& l) : file(f), tables(t), faults(l) {}

    void Read(std::string_view text) {
        while (!text.empty()) {
            ++number;
            const std::size_t end = text.find('\n');
            ReadLine(text.substr(0, end));
            text = end == text.npos ? std::string_view() : text.substr(end + 1);
        }
    }

private:
    void ReadLine(std::string_view line) {
        // For a blank line the search gives npos, and npos + 1 wraps to 0, so the line becomes
        // empty and is skipped.
        line = line.substr(0, line.find_last_not_of(" \r") + 1);
        const std::size_t depth = line.find_first_not_of(' ');
        if (depth == line.npos || line[depth] == '#') return;
        if (line.find('\t') != line.npos) return Blame("a tab; use spaces");
        if (depth) return ReadCell(depth, line.substr(depth));
        if (line.starts_with("table ")) return StartTable(line.substr(6));
        if (line == "texts" || line.starts_with("texts ")) return StartTable(line, false);
        if (!rows) return Blame("this row belongs to no table; begin with \"table NAME\"");
        if (line == "every row") return StartShared();
        StartRow(line);
    }

    // "NAME  ID  COLUMN  COLUMN"; texts need no column for their keys.
    void StartTable(std::string_view header, bool hasKeyColumn = true) {
        // "PlayerProgressData  Lv  Exp" leaves Lv and Exp, with Lv in the place of the ID. For
        // texts the word "texts" itself stays in that place, which keeps the languages aligned
        // with the cells.
        columns = SplitAtWideGaps(core::Trimmed(header));
        rows = &tables[columns[0]];
        if (hasKeyColumn) columns.erase(columns.begin());
        shared.clear();
        target = nullptr;
    }

    void StartShared() {
        shared.clear();
        target = &shared;
        cellDepth = 0;
    }

    void StartRow(std::string_view line) {
        const std::vector<std::string> parts = columns.empty() ? std::vector{std::string(line)} : SplitAtWideGaps(line);
        if (parts.size() > std::max<std::size_t>(1, columns.size())) Blame("more cells than the table has columns");
        // The row starts with copies of the shared cells. Adding it may move the table's rows in
        // memory, so `target` must be set again right after.
        rows->push_back({parts[0], file, number, shared});
        target = &rows->back().cells;
        cellDepth = 0;
        // A "-" adds no cell, so a shared cell of that column stays in force.
        for (std::size_t i = 1; i < std::min(parts.size(), columns.size()); ++i)
            if (parts[i] != "-") Put({columns[i], parts[i], number});
    }

    void ReadCell(std::size_t depth, std::string_view line) {
        if (!target) return Blame("this cell belongs to no row");
        if (!cellDepth) cellDepth = depth;
        if (depth > cellDepth) {
            std::string& text = target->back().text;
            text.append("\n").append(line);
            return;
        }
        const std::size_t gap = line.find(' ');
        Put({std::string(line.substr(0, gap)), gap == line.npos ? "" : std::string(core::Trimmed(line.substr(gap))), number});
    }

    // A row's own cell replaces the one that it shares with others.
    void Put(TableCell cell) {
        const auto same = std::ranges::find(*target, cell.column, &TableCell::column);
        if (same != target->end()) {
            const bool isShared = target != &shared && std::ranges::any_of(shared, [&](const TableCell& s) {
                                      return s.column == cell.column && s.line == same->line;
                                  });
            if (!isShared) Blame("the column " + cell.column + " appears twice in this row");
            target->erase(same);
        }
        // A replacement goes to the end too, because ReadCell appends continued lines to the last
        // cell.
        target->push_back(std::move(cell));
    }

    void Blame(const std::string& text) { faults.push_back({file, number, text}); }

    const std::string& file;
    TableTexts& tables;
    std::vector<Fault>& faults;
    int number = 0;
    std::vector<std::string> columns;        // of rows in one line, the ID first
    std::vector<TableRow>* rows = nullptr;   // of the present table
    std::vector<TableCell> shared;           // the cells of "every row"
    std::vector<TableCell>* target = nullptr;
    std::size_t cellDepth = 0;
};

}  // namespace

const TableCell* TableRow::Find(std::string_view column) const {
    const auto found = std::ranges::find(cells, column, &TableCell::column);
    return found == cells.end() ? nullptr : &*found;
}

void ReadTableText(const std::string& file, std::string_view text, TableTexts& tables, std::vector<Fault>& faults) {
    Reader(file, tables, faults).Read(text);
}

}  // namespace builder
