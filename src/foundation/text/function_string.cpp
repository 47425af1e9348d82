#include "foundation/text/function_string.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/text/Parse.h"
#include "foundation/text/String.h"

using namespace Service::String;

std::string function_string::WithGroups(std::int64_t amount) {
    std::string text = std::to_string(std::max<std::int64_t>(amount, 0));
    for (std::size_t at = text.size(); at > 3;) text.insert(at -= 3, 1, ',');
    return text;
}

std::string function_string::Times(std::int64_t amount) { return amount > 1 ? 'x' + WithGroups(amount) : ""; }

std::string function_string::NumberConvertToCashString(std::uint64_t number, int decimals) {
    if (number < 1000) return std::to_string(number);
    const std::uint64_t unit = number >= 1'000'000'000 ? 1'000'000'000 : number >= 1'000'000 ? 1'000'000 : 1000;
    const std::string thousandths = std::to_string(1000 + number % unit / (unit / 1000));
    const std::string digits = thousandths.substr(1, std::size_t(decimals < 0 || decimals > 3 ? 3 : decimals));
    std::string shown = std::to_string(number / unit);
    if (!digits.empty() && digits != "00") shown += "." + digits;
    return shown + (unit == 1000 ? " K" : unit == 1'000'000 ? " M" : " B");
}

std::string function_string::NumberConvertToCashString(std::uint64_t number, int decimals, std::uint64_t maximum) {
    return number < maximum ? WithGroups(std::int64_t(number)) : NumberConvertToCashString(number, decimals);
}

std::int32_t function_string::PassInt(std::string_view text) { return PassStringToInt(text); }
float function_string::PassFloat(std::string_view text) {
    if (text.empty()) return 0;
    if (const auto number = core::ReadNumber(text)) return float(*number);
    throw std::invalid_argument("not a number: " + std::string(text));
}

std::string function_string::getValueKey(std::string_view data, std::string_view itemkey) {
    for (const std::string_view item : Split(data, ',')) {
        const std::vector<std::string_view> parts = Split(item, ':');
        if (parts[0] == itemkey) return std::string(parts.at(1));
    }
    return {};
}

std::string function_string::strCropValue(std::string_view data, char CH_start, char CH_end) {
    const std::size_t start = data.find(CH_start), end = data.rfind(CH_end);
    if (end == start || end == data.npos) return {};
    const std::size_t from = start == data.npos ? 0 : start + 1;
    if (end < from) throw std::out_of_range("the end comes before the start");
    return std::string(data.substr(from, end - from));
}

std::string function_string::desLastIndexStr(std::string_view text) { return RemoveTheLastCharacter(text); }
std::string function_string::EncodeString(std::string_view text, std::int32_t key) {
    return Service::String::EncodeString(text, key, EncodeStringType::linear);
}
