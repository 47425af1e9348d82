// Loads the game-data tables at start-up, in a fixed order: a table may look up records of those before it.
//
//     GameDataTableManager::SetReader("ActionData", ActionData::InitDataTable);     // StartGameData(), for every table
//     if (!GameDataTableManager::InitGameDataTable()) ...                           // onFailed has told the player
//
// Later calls load only the texts, for a change of language.
#pragma once
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "core/Above.h"
#include "gamedata/GameDataTable.h"

class GameDataTableManager {
public:
    struct Table {
        std::string_view name, keyColumn;
    };
    static std::span<const Table> Tables();  // in the order of loading, without the texts

    using Reader = std::function<void(const GameDataTable&)>;
    static void SetReader(std::string_view table, Reader);  // throws std::invalid_argument for an unknown table

    static bool InitGameDataTable();
    static void Reset() { isInitFinish = false; }  // the next call loads every table again
    static GameDataTable GetDataTable(std::string_view name);  // throws when it is missing or faulty

    static inline bool isInitFinish = false;
    static inline std::string currentDataName;  // the table being read, or the one that failed

    // Filled in by other parts of the game.
    static inline std::function<std::optional<std::string>(std::string_view table)> readText;  // from the package "database"
    static inline std::function<std::string()> languageCode = [] { return "EN"; };
    static inline core::Above<void(const std::string& table, const std::string& reason)> onFailed;  // a warning with a retry
};
