/*
 * Reads flags and numbers from loosely written text, and gives nothing rather than a default when
 * the text does not fit.
 */
#include "foundation/StringDefine.h"

namespace Service::String {

std::optional<bool> ReadFlag(std::string_view text) {
    text = core::Trimmed(text);
    if (IsSameInAnyCase(text, "true")) return true;
    if (IsSameInAnyCase(text, "false")) return false;
    return {};
}

bool IsSameInAnyCase(std::string_view a, std::string_view b) {
    const auto low = [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; };
    if (a.size() != b.size()) return false;
    for (std::size_t i = 0; i < a.size(); ++i)
        if (low(a[i]) != low(b[i])) return false;
    return true;
}

// In \"1,234.5\" the commas are removed only before the point, giving \"1234\" + \".5\". A first
// comma behind the point or exponent gives nothing.
std::optional<double> ReadGroupedNumber(std::string_view text) {
    const std::size_t point = text.find_first_of(".eE");
    const std::size_t comma = text.find(',');
    if (comma == std::string_view::npos) return core::ReadNumber(text);
    if (comma > point) return {};
    std::string plain(text.substr(0, point));
    std::erase(plain, ',');
    if (point != std::string_view::npos) plain += text.substr(point);
    return core::ReadNumber(plain);
}

}  // namespace Service::String
