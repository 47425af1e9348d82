// The game-data tables and the records that their rows become. A new table gets its line in the .cpp, and its place in the
// order of loading in GameDataTableManager.cpp.
#pragma once
#include <span>
#include <string_view>

#include "core/Fields.h"
#include "gamedata/GameDataTable.h"

struct GameTable {
    std::string_view name;
    void (*read)(const GameDataTable&);
    std::span<const core::Field> columns;  // those that COLUMNS names

    static std::span<const GameTable> All();
};
