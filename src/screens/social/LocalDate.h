// Dates in the player's own time zone and language.
#pragma once
#include <cstdint>
#include <string>

namespace LocalDate {

std::string Day(std::int64_t unixTime);   // "24/12/2026"
std::string Time(std::int64_t unixTime);  // "24/12/2026 6:30 PM"

}  // namespace LocalDate
