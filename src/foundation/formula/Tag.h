// Values of any kind under text tags, for the whole program: the room's keys when a match runs offline.
//
//     Service::Tag::Put("turn", 3);
//     Service::Tag::GetLast("turn");
//
// Whoever puts values here clears them; a scene load does not.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "foundation/formula/Any.h"

namespace Service::Tag {

void Put(std::string_view tag, Any obj);  // absent values are kept too

std::vector<Any>* Find(std::string_view tag);  // the tag's own list, or null
std::vector<Any> Get(std::string_view tag, bool notnull = false);  // a copy, on request without absent values
Any GetLast(std::string_view tag, bool notnull = false);
bool isHave(std::string_view tag);  // absent values count

void Clear(std::string_view tag);
void ClearAll();

}  // namespace Service::Tag
