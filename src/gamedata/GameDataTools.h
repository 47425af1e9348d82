// The base of every record that is read from a game-data table: its ID, whether it is enabled, its formula, the row
// itself and its texts in the current language.
//
//     struct DurableData : GameDataTools {
//         std::int32_t Day = 0;
//         static inline Records<DurableData> DurableDatas{"DurableID"};
//         static void InitDataTable(const GameDataTable& table) { DurableDatas.Load(table); }
//         bool PushData(const GameData& row) {                       // false: this row is left out
//             initData(row, "DurableID");
//             if (isEnable) row.GetValue("Day", Day);
//             return isEnable;
//         }
//     };
//
// Each record class stands with its table in the list of GameDataTableManager; src/app registers its InitDataTable.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "foundation/DateTime.h"
#include "gamedata/GameData.h"
#include "gamedata/Records.h"

struct GameDataTools {
    GameData RowData;
    std::string ID;
    bool isEnable = false;
    std::optional<Service::Formula> m_Formula;  // none when the table has no such column

    void initData(const GameData& row, std::string_view keyColumn);
    void initData(std::string_view id) { ID = id; }  // a record made in code

    Service::Formula Formula() const { return m_Formula.value_or(Service::Formula()); }

    // In the current language; the ID when there is no text. The two readers are filled in by who keeps the texts.
    std::string Name() const { return readName ? readName(*this) : ID; }
    std::string Description() const { return readDescription ? readDescription(*this) : ID; }
    static inline std::function<std::string(const GameDataTools&)> readName, readDescription;

    static std::int32_t GetIndex(std::string_view id);  // 24 for "act_24"; 0 when there is no number after the first "_"

    // Reads a date that is written exactly like the format, such as "dd/MM/yyyy HH:mm". False, and 1970, for another text.
    static bool ParseDateTime(std::string_view text, std::string_view format, Service::DateTime& date);
};
