/*
 * Decides what kind of value a text holds and converts it. StringType, StringToObject and
 * DictToFormula all try a number first, then a flag, so a text that reads as both is a number. The
 * first two then try JSON through ReadJson, which turns a parse failure into null, and anything
 * left over is plain text. The checks in Json instead let the parser's exception through.
 */
#include "foundation/text/JsonText.h"

#include <algorithm>

#include "engine/Log.h"

namespace Service::String {
namespace {

using datatype = FormulaData::datatype;

bool IsBetween(std::string_view raw, char open, char close) {
    raw = core::Trimmed(raw);
    // The size test comes first because front and back must not be called on an empty text.
    return raw.size() > 1 && raw.front() == open && raw.back() == close;
}

// Parses the text; null if it isn't JSON, since texts can look like "{hi}".
core::Json ReadJson(std::string_view text) {
    // Most plain texts stop here, without the cost of a parse and an exception.
    if (!IsBetween(text, '{', '}') && !IsBetween(text, '[', ']')) return {};
    try {
        return core::Json::Parse(text);
    } catch (const std::runtime_error&) {
        return {};
    }
}

}  // namespace

bool Json::isJson(std::string_view raw, bool isDeserializeCheck) {
    // The parser runs only if the brackets fit, so "hello" gives false even with the check on,
    // while "{hi}" throws.
    return IsBetween(raw, '{', '}') && (!isDeserializeCheck || core::Json::Parse(raw).IsObject());
}
bool Json::isJsonArray(std::string_view raw, bool isDeserializeCheck) {
    return IsBetween(raw, '[', ']') && (!isDeserializeCheck || core::Json::Parse(raw).IsList());
}

datatype StringType(std::string_view text) {
    if (text.empty()) return datatype::none;
    if (ReadGroupedNumber(text)) return datatype::num;
    if (core::ReadFlag(text)) return datatype::bol;
    if (ReadJson(text).IsNull()) return datatype::str;
    engine::LogInfo(text);
    return datatype::json;
}

Any StringToObject(std::string_view text) {
    if (text.empty()) return {};
    if (const auto number = ReadGroupedNumber(text)) return *number;
    if (const auto flag = core::ReadFlag(text)) return *flag;
    const core::Json json = ReadJson(text);
    if (json.IsObject()) return Formula::JsonObjectToFormula(json);
    // A list with anything but objects, such as "[1,2]", stays text here although StringType calls
    // it json. An empty list passes the test and goes to JsonToFormulas.
    if (json.IsList() && std::ranges::all_of(json.items, &core::Json::IsObject)) return Formula::JsonToFormulas(text);
    return text;
}

Formula Dict::DictToFormula(const core::Dict<std::string>& dic) {
    Formula f;
    for (const auto& [key, text] : dic) {
        // JSON isn't looked for, so an entry such as "{...}" is added as text.
        if (const auto number = ReadGroupedNumber(text)) f.AddFormula(key, *number);
        else if (const auto flag = core::ReadFlag(text)) f.AddFormula(key, *flag);
        else f.AddFormula(key, text);
    }
    return f;
}

}  // namespace Service::String
