// A map of maps. Reading a first key makes its inner map.
// Nothing in the game uses it today: it is there for what is to come.
#pragma once
#include <map>

template <class K1, class K2, class V> class MultiKeyDictionary : public std::map<K1, std::map<K2, V>> {
public:
    bool ContainsKey(const K1& first, const K2& second) const {
        const auto inner = this->find(first);
        return inner != this->end() && inner->second.contains(second);
    }
};
