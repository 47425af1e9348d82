// Tells a player's age by the birth date in an identity card's number. Whether name and number belong together can't be checked here:
// for that, an operator has to connect the authority's own service.
#pragma once
#include <string>
#include <string_view>

#include "services/Clock.h"

namespace services::game {

int AgeByCard(std::string_view number, Utc now);  // 0: invalid number
// Answers "name=...&cardid=..." with the age in digits. Neither value is stored.
std::string AnswerRealname(std::string_view query, Utc now);

}  // namespace services::game
