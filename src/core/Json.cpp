/*
 * Looks up, converts and builds JSON values; parsing is left to FromJson. An object keeps its
 * names in keys and its values in items, paired by index.
 */
#include "core/Json.h"

#include <cmath>

namespace core {

namespace {
const Json nothing;
}

Json Json::Parse(std::string_view text, std::string_view file) {
    Json j;
    FromJson(text, j, {.file = file});
    return j;
}

std::int64_t Json::Whole(std::int64_t fallback) const {
    if (is == Is::whole) return whole;
    // The bound lies just below the 64-bit limit, so the cast cannot overflow; NaN fails it too.
    // 2.9 becomes 2.
    return is == Is::number && std::abs(number) < 9e18 ? std::int64_t(number) : fallback;
}

const Json* Json::Find(std::string_view key) const {
    for (std::size_t i = 0; i < keys.size(); ++i)
        if (keys[i] == key) return &items[i];
    return nullptr;
}
const Json& Json::operator[](std::string_view key) const {
    const Json* found = Find(key);
    return found ? *found : nothing;
}
const Json& Json::operator[](std::size_t i) const { return i < items.size() ? items[i] : nothing; }

Json& Json::Member(std::string_view key) {
    if (is != Is::object) *this = Object();
    if (const Json* found = Find(key)) return const_cast<Json&>(*found);
    keys.emplace_back(key);
    // A later insertion may move the items, so don't keep this reference across one.
    return items.emplace_back();
}
Json& Json::Add(Json value) {
    if (is != Is::list) *this = List();
    return items.emplace_back(std::move(value));
}

}  // namespace core
