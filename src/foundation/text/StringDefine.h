// A text that may contain a number, a flag or the name of an enumerator. Reading never fails: unreadable texts give
// 0, false, empty or the given fallback.
#pragma once
#include <string>
#include <string_view>

#include "core/Fields.h"
#include "core/NumberText.h"

namespace Service::String {

std::optional<double> ReadGroupedNumber(std::string_view text);  // like core::ReadNumber, but accepts "1,000" too

class StringDefine {
public:
    StringDefine(std::string text = {}) : m_str(std::move(text)) {}

    const std::string& String() const { return m_str; }
    std::int32_t Int() const { return core::ReadWhole<std::int32_t>(m_str).value_or(0); }
    double Double() const { return ReadGroupedNumber(m_str).value_or(0); }
    float Float() const { return float(Double()); }
    bool Bool() const { return core::ReadFlag(m_str).value_or(false); }

private:
    std::string m_str;
};

// The enumerator with this name or number.
template <core::NamedEnum E> E ToEnum(std::string_view text, E fallback) {
    text = core::Trimmed(text);
    if (const auto named = core::ValueOf<E>(text)) return *named;
    const auto number = core::ReadWhole<std::int64_t>(text);
    return number && !core::NameOf(E(*number)).empty() ? E(*number) : fallback;
}

// The text form of a text, a number or a flag: "True" and "False".
template <class T> std::string TextOf(const T& value) {
    if constexpr (std::is_same_v<T, bool>) return value ? "True" : "False";
    else if constexpr (std::is_arithmetic_v<T>) return core::NumberText(value);
    else return std::string(std::string_view(value));
}

}  // namespace Service::String
