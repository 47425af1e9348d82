// Joins words as the player's language does it: "Duel: Ranked match" and "Anna, Ben", or "决斗：排位赛" and "Anna、Ben".
#pragma once
#include <string>
#include <string_view>

namespace Phrases {

std::string About(std::string_view name, std::string_view value);
void Append(std::string& names, std::string_view name);  // to a list that may be empty

}  // namespace Phrases
