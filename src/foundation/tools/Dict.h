// Counting and looking up in dictionaries with text keys.
// The game doesn't use it yet; it is kept for future use.
#pragma once
#include "core/Fields.h"

namespace Service::Dict {

template <class T> void Add(core::Dict<T>& dict, std::string_view key, T value) { dict[key] += value; }
template <class T> void Set(core::Dict<T>& dict, std::string_view key, T value) { dict[key] = std::move(value); }
template <class T> T Get(const core::Dict<T>& dict, std::string_view key) {  // 0, empty or none when missing
    const T* value = dict.Find(key);
    return value ? *value : T{};
}

}  // namespace Service::Dict
