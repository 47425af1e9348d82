// A game-data table for tests, written as readable text:
//
//     Rows(R"(ToyID | Price | Formula
//             kite  | 5     | lift:2,
//             drum  | 7)")
//
// Cells that are missing at the end are empty. Rows are enabled, unless a column isEnable says otherwise.
#pragma once
#include "core/NumberText.h"
#include "foundation/text/String.h"
#include "gamedata/GameDataTable.h"

inline GameDataTable Rows(std::string_view text) {
    std::vector<std::string_view> columns;
    std::vector<GameData> rows;
    for (const std::string_view line : Service::String::Split(text, '\n')) {
        if (core::Trimmed(line).empty()) continue;
        std::vector<std::string_view> cells = Service::String::Split(line, '|');
        for (std::string_view& cell : cells) cell = core::Trimmed(cell);
        if (columns.empty()) {
            columns = cells;
            continue;
        }
        cells.resize(columns.size());
        GameData& row = rows.emplace_back();
        row.SetValue("isEnable", "True");
        for (std::size_t i = 0; i < columns.size(); ++i) row.SetValue(columns[i], cells[i]);
    }
    GameDataTable table;
    table.SetTable(std::move(rows));
    return table;
}
