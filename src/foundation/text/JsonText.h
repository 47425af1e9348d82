// Texts that may be JSON, and the kind of value that a text contains.
// The game doesn't use it yet; it is kept for future use.
#pragma once
#include "foundation/formula/Formula.h"

namespace Service::String {

namespace Json {
// Checks only the braces, or parses the text too: then a text with the right braces that isn't JSON throws std::runtime_error.
bool isJson(std::string_view raw, bool isDeserializeCheck);
bool isJsonArray(std::string_view raw, bool isDeserializeCheck);
inline Formula JsonToFormula(std::string_view json) { return Formula::JsonToFormula(json); }
inline std::vector<Formula> JsonToFormulas(std::string_view json) { return Formula::JsonToFormulas(json); }
}  // namespace Json

// none, num, bol, json or str.
FormulaData::datatype StringType(std::string_view);
// The value itself: none, a double, a bool, a Formula, a std::vector<Formula> for a list of objects, or the text.
Any StringToObject(std::string_view);

namespace Dict {
// One entry for each key: a number or a flag if the text is one, else the text.
Formula DictToFormula(const core::Dict<std::string>&);
}  // namespace Dict

}  // namespace Service::String
