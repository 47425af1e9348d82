// Which things the player has not looked at yet. Pages show a badge there.
//
//     LocalUtility::UserNewestItemLocal::AddNewest(row, row.CostumeID);
#pragma once
#include <string_view>

#include "core/Fields.h"

namespace LocalUtility {

struct UserNewestItemLocal {
    template <class Row> static void AddNewest(const Row&, std::string_view ID) { Add(core::TypeName<Row>(), ID); }
    template <class Row> static bool isNewest(const Row&, std::string_view ID) { return Has(core::TypeName<Row>(), ID); }
    template <class Row> static void RemoveNewest(const Row&, std::string_view ID) { Remove(core::TypeName<Row>(), ID); }

private:
    static void Add(std::string_view kind, std::string_view ID);
    static bool Has(std::string_view kind, std::string_view ID);
    static void Remove(std::string_view kind, std::string_view ID);
};

}  // namespace LocalUtility
