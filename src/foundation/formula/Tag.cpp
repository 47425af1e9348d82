/*
 * Keeps one list of values per tag, in the order they were put, and finds a tag by a linear
 * search. Reading and adding go through Find, so an unknown tag simply reads as empty.
 */
#include "foundation/formula/Tag.h"

#include <utility>

namespace Service::Tag {
namespace {

std::vector<std::pair<std::string, std::vector<Any>>> tags;

}  // namespace

// The pointer holds only until a new tag is put or a tag is cleared, since both can move or
// destroy the lists.
std::vector<Any>* Find(std::string_view tag) {
    for (auto& [name, content] : tags)
        if (name == tag) return &content;
    return nullptr;
}

void Put(std::string_view tag, Any obj) {
    std::vector<Any>* content = Find(tag);
    if (!content) content = &tags.emplace_back(std::string(tag), std::vector<Any>{}).second;
    content->push_back(std::move(obj));
}

std::vector<Any> Get(std::string_view tag, bool notnull) {
    const std::vector<Any>* own = Find(tag);
    std::vector<Any> content = own ? *own : std::vector<Any>{};
    if (notnull) std::erase_if(content, [](const Any& a) { return a.IsNone(); });
    return content;
}

Any GetLast(std::string_view tag, bool notnull) {
    const std::vector<Any>* content = Find(tag);
    if (!content) return {};
    for (auto value = content->rbegin(); value != content->rend(); ++value)
        if (!notnull || !value->IsNone()) return *value;
    return {};
}

bool isHave(std::string_view tag) {
    const std::vector<Any>* content = Find(tag);
    return content && !content->empty();
}

void Clear(std::string_view tag) {
    // The tag is copied because it may view a name stored in tags, which erase_if moves.
    std::erase_if(tags, [name = std::string(tag)](const auto& t) { return t.first == name; });
}
void ClearAll() { tags.clear(); }

}  // namespace Service::Tag
