/*
 * Edits lists kept as comma-separated text. Split takes a list apart and Append builds the new
 * one, so the inputs stay unchanged. Where isUnique is set, the finished text goes through
 * ContentCommaValidate, which keeps the first of equal items.
 */
#include "foundation/text/CommaList.h"

#include <unordered_set>

#include "foundation/text/String.h"

namespace Service::String {
namespace {

void Append(std::string& list, std::string_view item) {
    // An empty list gets no comma, which is why empty items at the start vanish while later ones
    // stay: "", "a", "", "b" gives "a,,b".
    if (!list.empty()) list += ',';
    list += item;
}

}  // namespace

std::vector<std::string> CommarStringToList(std::string_view text) {
    // Split returns one empty part for an empty text, which would become a list of one item.
    if (text.empty()) return {};
    const auto parts = Split(text, ',');
    return {parts.begin(), parts.end()};
}

std::string ContentCommaValidate(std::string_view master) {
    std::string list;
    // These views point into master, which outlives the loop, so no item is copied for the
    // comparison.
    std::unordered_set<std::string_view> seen;
    for (const std::string_view item : Split(master, ','))
        if (seen.insert(item).second) Append(list, item);
    return list;
}

std::string ListStringToStringCommar(const std::vector<std::string>& items, bool isUnique) {
    std::string list;
    for (const std::string& item : items) Append(list, item);
    // Uniqueness is checked on the joined text, so an item with a comma counts as several: "a" and
    // "b,a" give "a,b".
    return isUnique ? ContentCommaValidate(list) : list;
}

std::string AddCommarString(std::string_view add, std::string_view master, bool isUnique) {
    std::string list(master);
    // The new item goes last, so with isUnique one that is already present keeps its old place:
    // adding "a" to "a,b" gives "a,b".
    Append(list, add);
    return isUnique ? ContentCommaValidate(list) : list;
}

std::string AddCommarString(const std::vector<std::string>& items, bool isUnique) {
    std::string list;
    for (const std::string& item : items) list = AddCommarString(item, list, isUnique);
    return list;
}

std::string DesCommarString(std::string_view des, std::string_view master, bool isUnique) {
    std::string list;
    // Whole items are compared and every match goes: removing "b" from "a,b,bc,b" leaves "a,bc".
    for (const std::string_view item : Split(master, ','))
        if (item != des) Append(list, item);
    return isUnique ? ContentCommaValidate(list) : list;
}

}  // namespace Service::String
