// A map of maps. Reading a missing first key creates its inner map.
// The game doesn't use it yet; it is kept for future use.
#pragma once
#include <map>

template <class K1, class K2, class V> class MultiKeyDictionary : public std::map<K1, std::map<K2, V>> {
public:
    bool ContainsKey(const K1& first, const K2& second) const {
        const auto inner = this->find(first);
        return inner != this->end() && inner->second.contains(second);
    }
};
