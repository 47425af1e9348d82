// The base of every record that is read from a game-data table: its ID, whether it is enabled, its formula, the row
// itself and its texts in the current language.
//
//     struct ToyData : GameDataTools {
//         std::int32_t Price = 0;
//         std::vector<std::string> Colours;
//         COLUMNS(Price, Colours);                                   // the cells of these columns go into the fields of the same name
//         static inline Records<ToyData> ToyDatas{"ToyID"};
//         static void InitDataTable(const GameDataTable& table) { ToyDatas.Load(table); }
//         bool PushData(const GameData& row) {                       // false: this row is left out
//             initData(row, "ToyID");
//             ReadColumns(row);                                      // then whatever only this table needs
//             return isEnable;
//         }
//     };
//
// A line in GameTables.cpp registers it for the game and for the content builder, which checks the cells by the types of the
// fields.
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "foundation/time/DateTime.h"
#include "gamedata/GameData.h"
#include "gamedata/Records.h"

class LanguageData;

// Fields that are columns of the table; one called m_Price is the column "Price".
#define COLUMNS(...)                                                                                             \
    template <class Self> struct Columns_ {                                                                      \
        static constexpr auto list = std::to_array<::core::Field>({CORE_EACH(CORE_FIELD, __VA_ARGS__)});         \
    };                                                                                                           \
    void ReadColumns(const GameData& row) { row.ReadInto(this, Columns_<std::remove_pointer_t<decltype(this)>>::list); }

struct GameDataTools {
    GameData RowData;
    std::string ID;
    bool isEnable = false;
    std::optional<Service::Formula> m_Formula;  // none when the table has no such column

    void initData(const GameData& row, std::string_view keyColumn);
    void initData(std::string_view id);  // a record made in code

    Service::Formula Formula() const { return m_Formula.value_or(Service::Formula()); }

    // In the current language; the ID when there is no text.
    std::string Name() const;
    std::string Description() const;
    const std::shared_ptr<LanguageData>& languagedata() const;

    static std::int32_t GetIndex(std::string_view id);  // 24 for "act_24"; 0 when there is no number after the first "_"

    // Reads a date that is written exactly like the format, such as "dd/MM/yyyy HH:mm". False, and 1970, for another text.
    static bool ParseDateTime(std::string_view text, std::string_view format, Service::DateTime& date);

    mutable std::shared_ptr<LanguageData> m_languagedata;  // kept until the language changes
};
