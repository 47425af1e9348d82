// Counters by key, stored as a plain list in the player's record.
//
//     Service::NodeBooking wins(record.Wins);
//     wins.AddValue("mode_ffa", 1);
//     wins.Value("mode_duel");        // 0 when there is none
//
// A list can contain a key twice; lookups take the first.
#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "core/Fields.h"

namespace Service {

struct Node {
    std::string Key;
    std::int32_t Value = 0;
    FIELDS(Key, Value);
};
// The same pair with a 64-bit value, for counts that may outgrow 32 bits.
struct UNode {
    std::string Key;
    std::int64_t Value = 0;
    FIELDS(Key, Value);
};

// A view over a list owned elsewhere: it holds only a reference, so the list must outlive it. The
// methods are const because the view doesn't change, yet they do modify the list.
template <class N> class Booking {
public:
    using Number = decltype(N::Value);

    explicit Booking(std::vector<N>& nodes) : Nodes(nodes) {}
    std::vector<N>& Nodes;

    // Throws std::out_of_range for a position past the end.
    N& operator[](std::size_t position) const { return Nodes.at(position); }
    N* operator[](std::string_view key) const { return Find(key); }
    N* Find(std::string_view key) const {
        const auto at = std::find_if(Nodes.begin(), Nodes.end(), [&](const N& n) { return n.Key == key; });
        return at == Nodes.end() ? nullptr : &*at;
    }
    // Turns a const pointer into a writable one, but only if it points into this list. The pointer
    // is compared by address and not dereferenced.
    N* Find(const N* node) const { return Contains(node) ? const_cast<N*>(node) : nullptr; }
    Number Value(std::string_view key) const {
        const N* n = Find(key);
        return n ? n->Value : 0;
    }
    // The returned reference, like those of the adding methods, holds only until the list grows or
    // loses elements.
    N& Set(std::string_view key, Number points) const {
        N& n = Place(key);
        n.Value = points;
        return n;
    }
    bool Contains(const N* node) const {
        return std::any_of(Nodes.begin(), Nodes.end(), [&](const N& n) { return &n == node; });
    }
    bool Contains(std::string_view key) const { return Find(key); }

protected:
    N& Increase(std::string_view key, Number points) const {
        N& n = Place(key);
        n.Value += points;
        return n;
    }

private:
    // Appends a missing key with 0, so adding 5 to a new key gives 5, and adding 2 more gives 7.
    N& Place(std::string_view key) const {
        if (N* n = Find(key)) return *n;
        return Nodes.emplace_back(N{std::string(key), 0});
    }
};

struct NodeBooking : Booking<Node> {
    using Booking::Booking;
    Node& AddValue(std::string_view key, std::int32_t points) const { return Increase(key, points); }
};
struct UNodeBooking : Booking<UNode> {
    using Booking::Booking;
    UNode& Add(std::string_view key, std::int64_t points) const { return Increase(key, points); }
    // Removes every entry with the key, whereas lookups and additions touch only the first.
    void Remove(std::string_view key) const {
        std::erase_if(Nodes, [&](const UNode& n) { return n.Key == key; });
    }
};

}  // namespace Service
