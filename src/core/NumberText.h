// Numbers and flags as tables, saves and room texts write them, the same on every device: a point, no groups, at most
// 15 digits (7 for a float), "1E+15" and "1E-05" beyond the plain range; "NaN", "Infinity", "-Infinity".
#pragma once
#include <concepts>
#include <optional>
#include <string>
#include <string_view>

namespace core {

void AppendNumberText(std::string& out, double value, int digits = 15);
std::string NumberText(double value);
std::string NumberText(float value);
std::string NumberText(std::integral auto value) { return std::to_string(value); }

// Reads the whole text as a number, ignoring spaces around it; none when it is anything else.
std::optional<double> ReadNumber(std::string_view text);
template <std::integral T> std::optional<T> ReadWhole(std::string_view text);
std::optional<bool> ReadFlag(std::string_view text);  // "true" or "false", letter case aside

// Without the spaces at both ends.
std::string_view Trimmed(std::string_view text);

}  // namespace core
