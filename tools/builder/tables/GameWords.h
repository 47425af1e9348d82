// What the game's code defines for its tables: the columns of its records, the words of its enumerations, and the names of the
// values in longer cells. columns.txt names an enumeration or a record and never copies it: "Affects  list of Affect".
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "core/Fields.h"

namespace builder {

// Without "none". Empty when the game has no enumeration or record of that name; one that no column has as its type gets its
// place in the .cpp.
std::vector<std::string> WordsOfGame(std::string_view type);
std::vector<std::string> WordsOf(const core::Type& enumeration);

const core::Type* TypeOfColumn(std::string_view table, std::string_view column);  // none when its record has no such column

}  // namespace builder
