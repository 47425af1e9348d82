// What the game's code defines for its tables: the columns of its records, the words of its enumerations, and the names of the
// values in longer cells. columns.txt names an enumeration or a record and never copies it: "Affects  list of Affect".
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "core/Fields.h"

namespace builder {

// The words of an enumeration without "none", or the field names of a record; empty for an unknown name. Types that no column has
// must be listed in the .cpp.
std::vector<std::string> WordsOfGame(std::string_view type);
std::vector<std::string> WordsOf(const core::Type& enumeration);

const core::Type* TypeOfColumn(std::string_view table, std::string_view column);  // none when its record has no such column

}  // namespace builder
