#include "gamedata/GameDataTable.h"

#include <stdexcept>

#include "core/NumberText.h"

namespace {

// Takes the part before the next separator off the text; the last part is the whole rest.
std::string_view TakePart(std::string_view& text, char separator) {
    const std::size_t end = text.find(separator);
    const std::string_view part = text.substr(0, end);
    text = end == text.npos ? std::string_view() : text.substr(end + 1);
    return part;
}

std::string Without(std::string_view unwanted, std::string_view text) {
    std::string clean;
    for (const char c : text)
        if (unwanted.find(c) == unwanted.npos) clean += c;
    return clean;
}

std::vector<std::string> ReadKeys(std::string_view line) {
    std::vector<std::string> keys;
    for (bool isMore = true; isMore;) {
        isMore = line.find('\t') != line.npos;
        keys.emplace_back(core::Trimmed(Without("\n\r\t\v\b ", TakePart(line, '\t'))));
    }
    return keys;
}

GameData ReadRow(const std::vector<std::string>& keys, std::string_view line, int number) {
    GameData row;
    row.dict.reserve(keys.size());
    bool isMore = true;
    for (const std::string& key : keys) {
        if (!isMore) throw std::out_of_range("line " + std::to_string(number) + " has no cell for the column " + key);
        isMore = line.find('\t') != line.npos;
        row.SetValue(key, Without("\r", TakePart(line, '\t')));
    }
    return row;
}

}  // namespace

GameDataTable GameDataTable::ReadData(std::string_view text) {
    GameDataTable table;
    const std::vector<std::string> keys = ReadKeys(TakePart(text, '\n'));
    for (int number = 2; !text.empty(); ++number) {
        const std::string_view line = TakePart(text, '\n');
        if (!line.empty()) table.GameDatas.push_back(ReadRow(keys, line, number));
    }
    return table;
}
