/*
 * Keeps named values together with a running byte total of their keys and texts, so that the
 * limits can be checked without walking the map. Refusal judges a whole list of changes against
 * the present state and alters nothing. Set checks no limits itself, so a caller that needs them
 * asks Refusal first.
 */
#include "wire/Properties.h"

#include <unordered_set>

#include "core/Utf8.h"

namespace wire {

bool Value::IsSound() const {
    switch (kind) {
        case ValueKind::null: return !whole && text.empty();
        case ValueKind::flag: return (whole == 0 || whole == 1) && text.empty();
        case ValueKind::int32: return whole == std::int32_t(whole) && text.empty();
        case ValueKind::int64: return text.empty();
        case ValueKind::text: return !whole;
    }
    return false;
}

// The pointer stays good while other keys come and go, until this key is removed or all are
// cleared.
const Value* Properties::Find(std::string_view key) const {
    const auto found = values.find(key);
    return found == values.end() ? nullptr : &found->second;
}

void Properties::Set(const Change& change) {
    auto at = values.find(change.key);
    if (at == values.end()) {
        at = values.emplace(change.key, Value{}).first;
        bytes += change.key.size();
    }
    // Unsigned wrap-around makes shrinking work: from 3 bytes to 1, the total falls by 2.
    bytes += change.value.text.size() - at->second.text.size();
    at->second = change.value;
}

void Properties::Remove(std::string_view key) {
    const auto at = values.find(key);
    if (at == values.end()) return;
    // Must precede the erase, which destroys the entry that is measured here.
    bytes -= at->first.size() + at->second.text.size();
    values.erase(at);
}

Changes Properties::All() const {
    Changes all;
    all.reserve(values.size());
    for (const auto& [key, value] : values) all.push_back({key, value});
    return all;
}

std::string_view Properties::Refusal(const Changes& changes, PropertyLimits limits) const {
    std::size_t newKeys = 0, after = bytes;
    std::unordered_set<std::string_view> seen;
    // Backwards, so that the first sight of a key is its final value; overridden values must still
    // pass the checks above the skip.
    for (auto change = changes.rbegin(); change != changes.rend(); ++change) {
        const auto& [key, value] = *change;
        if (key.empty() || key.size() > maxKeyBytes) return "a key must have 1 to 128 bytes";
        if (value.text.size() > maxValueBytes) return "a value may have 64 KB";
        if (!value.IsSound()) return "a value does not fit its kind";
        if (!core::IsUtf8(key) || !core::IsUtf8(value.text)) return "a text is no UTF-8";
        if (changes.size() > 1 && !seen.insert(key).second) continue;  // of several values of one key the last one stays
        const Value* old = Find(key);
        newKeys += !old;
        // A new key "hp" with text "abc" adds 5; replacing "abc" by "a" adds 1, then takes off 3.
        after += value.text.size() + (old ? 0 : key.size());
        after -= old ? old->text.size() : 0;
    }
    if (values.size() + newKeys > limits.keys) return "too many keys";
    if (after > limits.bytes) return "too many bytes in all keys together";
    return {};
}

}  // namespace wire
