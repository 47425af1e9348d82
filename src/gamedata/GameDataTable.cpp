/*
 * Parses tab-separated text. ReadData takes the cleaned column names from the first line, and
 * ReadRow pairs them by position with the cells of each further line.
 */
#include "gamedata/GameDataTable.h"

#include <stdexcept>

#include "foundation/text/String.h"

namespace {

using Service::String::Split;

std::string Without(std::string_view unwanted, std::string_view text) {
    std::string clean(text);
    std::erase_if(clean, [&](char c) { return unwanted.find(c) != unwanted.npos; });
    return clean;
}

GameData ReadRow(const std::vector<std::string>& keys, std::string_view line, std::size_t number) {
    const std::vector<std::string_view> cells = Split(line, '\t');
    // With 3 cells for 5 columns the message names keys[3], the first column left without a cell.
    // Surplus cells are ignored.
    if (cells.size() < keys.size())
        throw std::out_of_range("line " + std::to_string(number) + " has no cell for the column " + keys[cells.size()]);
    GameData row;
    row.dict.reserve(keys.size());
    for (std::size_t i = 0; i < keys.size(); ++i) row.SetValue(keys[i], Without("\r", cells[i]));
    return row;
}

}  // namespace

GameDataTable GameDataTable::ReadData(std::string_view text) {
    const std::vector<std::string_view> lines = Split(text, '\n');
    std::vector<std::string> keys;
    // Names lose their spaces too, while cells lose only the carriage return.
    for (const std::string_view key : Split(lines[0], '\t')) keys.push_back(Without("\r\v\b ", key));

    GameDataTable table;
    // Empty lines are skipped but still counted, so i + 1 is the line number in the text.
    for (std::size_t i = 1; i < lines.size(); ++i)
        if (!lines[i].empty()) table.GameDatas.push_back(ReadRow(keys, lines[i], i + 1));
    return table;
}
