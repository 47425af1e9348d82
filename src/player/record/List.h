// A list of the record. Its entries keep their place while it grows. Views and helpers that hold an entry can still read it after it
// was removed.
//
//     std::shared_ptr<Costume> hat = inventory.Costumes.Add({.CostumeID = "hat_pirate"});
//     for (const auto& costume : inventory.Costumes) ...
#pragma once
#include <algorithm>
#include <memory>
#include <vector>

#include "core/Fields.h"

namespace User::Model {

template <class T> struct List : std::vector<std::shared_ptr<T>> {
    using Entry = std::shared_ptr<T>;
    using Base = std::vector<Entry>;

    List() = default;
    List(const List& other) : Base() { *this = other; }
    List(List&&) noexcept = default;
    List& operator=(List&&) noexcept = default;
    List& operator=(const List& other) {  // a deep copy
        Base copy;
        copy.reserve(other.size());
        for (const Entry& entry : other) copy.push_back(std::make_shared<T>(*entry));
        Base::swap(copy);
        return *this;
    }

    const Entry& Add(T entry) { return this->emplace_back(std::make_shared<T>(std::move(entry))); }
    bool Remove(const Entry& entry) { return entry && std::erase(static_cast<Base&>(*this), entry) > 0; }
    // The first entry for which the test holds, or none.
    template <class Test> Entry Find(Test&& test) const {
        const auto at = std::ranges::find_if(*this, [&](const Entry& entry) { return test(*entry); });
        return at == this->end() ? nullptr : *at;
    }
};

}  // namespace User::Model

template <class T> struct core::TypeOf<User::Model::List<T>> {
    using L = User::Model::List<T>;
    static constexpr Box box{
        [](const void* list) { return static_cast<const L*>(list)->size(); },
        [](void* list, std::size_t i) -> void* { return (*static_cast<L*>(list))[i].get(); },
        nullptr,
        [](void* list, std::string_view) -> void* { return static_cast<L*>(list)->Add({}).get(); },
        [](void* list) { static_cast<L*>(list)->clear(); },
    };
    static constexpr Type Make() { return {.kind = Kind::list, .size = sizeof(L), .element = &Typed<T>::value, .box = &box}; }
};
