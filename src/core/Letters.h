// Upper and lower case of plain names: A to Z only, the same on every device.
#pragma once
#include <algorithm>
#include <string>
#include <string_view>

namespace core {

constexpr char ToLower(char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; }
inline std::string ToLower(std::string_view text) {
    std::string low(text);
    for (char& c : low) c = ToLower(c);
    return low;
}
inline bool SameButCase(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](char x, char y) { return ToLower(x) == ToLower(y); });
}

}  // namespace core
