// The JSON form of formulas, for uses that need more than Formula::PassToJson and Formula::JsonToFormula.
//
// With meta every name carries a running number, and the member "#meta" holds tags, ids and arguments:
//     {"<m0>a" : 1,"#meta" : {"<m0>a" : {"tag" : "t"}}}
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "foundation/formula/Formula.h"

namespace FormulaToolsService::Json {

inline constexpr std::string_view metakey = "#meta";

// The payload of a match event.
std::string CleaningMeta(std::string_view eventname, const Service::Formula&);

std::string FormulasToJsonArray(const std::vector<Service::Formula>&, bool isMeta);
std::string FormulaToJsonArray(const Service::Formula&);  // the nested formula of every entry

// Removes leftovers of the meta data from a formula that was read without it, and logs that.
void CleaningJunkMeta(const Service::Formula&);
std::string CleaningJunkMeta(std::string_view json);
void ChangeKey(const Service::Formula&);  // every name becomes the formula's LocalContent().String

}  // namespace FormulaToolsService::Json
