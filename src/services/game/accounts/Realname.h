// How old somebody is by the birth date in his identity card's number. Whether name and number belong together nobody here can
// tell: an operator who is connected to the authority's own service asks that instead.
#pragma once
#include <string>
#include <string_view>

#include "services/Clock.h"

namespace services::game {

int AgeByCard(std::string_view number, Utc now);  // 0: this is no such number
// To "name=...&cardid=...": the age in digits. Neither of them is kept anywhere.
std::string AnswerRealname(std::string_view query, Utc now);

}  // namespace services::game
