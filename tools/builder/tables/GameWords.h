// The words of the game's own enumerations. columns.txt names one and never copies it: "ActionType  of ActionType".
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace builder {

// Without "none". Empty when the game has no enumeration of that name; a new one gets its place in the .cpp.
std::vector<std::string> WordsOfGame(std::string_view enumeration);

}  // namespace builder
