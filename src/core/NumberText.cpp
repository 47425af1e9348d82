/*
 * Writes numbers as text and reads numbers and flags back, independent of the locale because
 * to_chars and from_chars do the work. The readers trim the text and then accept it as a whole or
 * give none. ReadNumber checks the form with IsPlainNumber before it converts, and OutOfRange
 * decides what becomes of numbers that a double cannot hold.
 */
#include "core/NumberText.h"

#include <charconv>
#include <cmath>
#include <cstdint>
#include <limits>

#include "core/Letters.h"

namespace core {
namespace {

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

// Digits with an optional point, then an optional exponent.
bool IsPlainNumber(std::string_view s) {
    // digits counts both sides of the point, so "5." and ".5" pass but "." does not.
    std::size_t i = 0, digits = 0;
    while (i < s.size() && IsDigit(s[i])) {
        ++i;
        ++digits;
    }
    if (i < s.size() && s[i] == '.') ++i;
    while (i < s.size() && IsDigit(s[i])) {
        ++i;
        ++digits;
    }
    if (!digits) return false;
    if (i == s.size()) return true;
    if (s[i] != 'e' && s[i] != 'E') return false;
    if (++i < s.size() && (s[i] == '+' || s[i] == '-')) ++i;
    // An exponent needs digits: "1e" and "1e+" are refused.
    if (i == s.size()) return false;
    while (i < s.size() && IsDigit(s[i])) ++i;
    return i == s.size();
}

// For numbers beyond the range of a double: 0, or the largest double. That one is itself written as a number beyond the range,
// because its 15 digits are rounded up.
double OutOfRange(std::string_view s) {
    const std::size_t e = s.find_first_of("eE");
    // With an exponent, its sign decides: 1e-400 is tiny, 1e400 is not. Without one, a number is
    // tiny when only zeros stand before its point, so that the first character other than 0 is the
    // point itself.
    const bool isTiny = e == std::string_view::npos ? s.find_first_not_of('0') == s.find('.') : s[e + 1] == '-';
    return isTiny ? 0 : std::numeric_limits<double>::max();
}

}  // namespace

void AppendNumberText(std::string& out, double value, int digits) {
    if (!std::isfinite(value)) {
        out += std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity";
        return;
    }
    char buffer[40];
    char* end;
    // The size is checked first, because casting a double beyond the range of an int32 is
    // undefined. Whole numbers take this way, and -0.0 comes out as 0.
    if (std::abs(value) < 1e6 && value == std::int32_t(value)) {
        end = std::to_chars(buffer, buffer + sizeof buffer, std::int32_t(value)).ptr;
    } else {
        // Rounding to the given digits hides binary leftovers: with 15, 0.1 + 0.2 gives 0.3.
        end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::general, digits).ptr;
        for (char* c = buffer; c < end; ++c)
            if (*c == 'e') *c = 'E';
    }
    out.append(buffer, end);
}

std::string NumberText(double value) {
    std::string text;
    AppendNumberText(text, value);
    return text;
}
// With 15 digits, 0.1f would show as 0.100000001490116; 7 digits give 0.1.
std::string NumberText(float value) {
    std::string text;
    AppendNumberText(text, value, 7);
    return text;
}

std::string_view Trimmed(std::string_view text) {
    constexpr std::string_view blanks = " \t\n\r\v\f";
    const std::size_t from = text.find_first_not_of(blanks);
    // The result points into the given text, so it lives no longer than that. Text of nothing but
    // blanks gives an empty view.
    return from == std::string_view::npos ? std::string_view{} : text.substr(from, text.find_last_not_of(blanks) - from + 1);
}

std::optional<double> ReadNumber(std::string_view text) {
    text = Trimmed(text);
    if (text == "NaN") return std::numeric_limits<double>::quiet_NaN();
    if (text == "Infinity") return std::numeric_limits<double>::infinity();
    if (text == "-Infinity") return -std::numeric_limits<double>::infinity();
    // The sign comes off here because IsPlainNumber knows none, so "+-5" is refused. It is put
    // back at the end, also for numbers out of range.
    const bool isMinus = text.starts_with('-');
    if (isMinus || text.starts_with('+')) text.remove_prefix(1);
    if (!IsPlainNumber(text)) return {};
    double value = 0;
    if (std::from_chars(text.data(), text.data() + text.size(), value).ec != std::errc{}) value = OutOfRange(text);
    return isMinus ? -value : value;
}

template <std::integral T> std::optional<T> ReadWhole(std::string_view text) {
    text = Trimmed(text);
    // from_chars takes a minus but no plus. Without the second check, "+-5" would be read as -5.
    if (text.starts_with('+')) {
        text.remove_prefix(1);
        if (text.starts_with('-')) return {};
    }
    T value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // Also refuses "12x", where reading stops early, and numbers that do not fit T, such as 300
    // for a uint8_t.
    if (error != std::errc{} || end != text.data() + text.size()) return {};
    return value;
}
// The template's body is only in this file, so any further type needs its own line here to link.
template std::optional<std::int32_t> ReadWhole(std::string_view);
template std::optional<std::int64_t> ReadWhole(std::string_view);
template std::optional<std::uint8_t> ReadWhole(std::string_view);

std::optional<bool> ReadFlag(std::string_view text) {
    text = Trimmed(text);
    if (SameButCase(text, "true")) return true;
    if (SameButCase(text, "false")) return false;
    return {};
}

}  // namespace core
