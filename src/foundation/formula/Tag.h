// A global store of values of any kind by text tags. It holds the room's keys during offline matches.
//
//     Service::Tag::Put("turn", 3);
//     Service::Tag::GetLast("turn");
//
// Callers have to clear the values that they put here; a scene load doesn't.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "foundation/formula/Any.h"

namespace Service::Tag {

void Put(std::string_view tag, Any obj);  // stores empty values too

std::vector<Any>* Find(std::string_view tag);  // the tag's own list, or null
std::vector<Any> Get(std::string_view tag, bool notnull = false);  // a copy, optionally without empty values
Any GetLast(std::string_view tag, bool notnull = false);
bool isHave(std::string_view tag);  // empty values count

void Clear(std::string_view tag);
void ClearAll();

}  // namespace Service::Tag
