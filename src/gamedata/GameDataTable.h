// One game-data table, read from tab-separated text: the first line names the columns, every other line is a row.
// The content builder writes these texts from content/tables/.
#pragma once
#include <string_view>
#include <vector>

#include "gamedata/GameData.h"

class GameDataTable {
public:
    // Throws std::out_of_range, with the number of the line, when a row has fewer cells than there are columns.
    static GameDataTable ReadData(std::string_view text);

    const std::vector<GameData>& GetTable() const { return GameDatas; }
    void SetTable(std::vector<GameData> rows) { GameDatas = std::move(rows); }

private:
    std::vector<GameData> GameDatas;
};
