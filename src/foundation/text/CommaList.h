// Lists stored as text: "a,b,c". Joining a list drops empty items at its start.
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Service::String {

std::vector<std::string> CommarStringToList(std::string_view text);  // an empty text is an empty list
std::string ListStringToStringCommar(const std::vector<std::string>& items, bool isUnique);
std::string ContentCommaValidate(std::string_view master);  // without repeated items

std::string AddCommarString(std::string_view add, std::string_view master, bool isUnique);
std::string AddCommarString(const std::vector<std::string>& items, bool isUnique);
std::string DesCommarString(std::string_view des, std::string_view master, bool isUnique);

}  // namespace Service::String
