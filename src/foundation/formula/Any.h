// A value of any type, or none: what formulas, tags and room keys can carry.
//
//     Any a = 5;                    // keeps the exact type
//     if (auto* n = a.Get<int>())   // null when it holds anything else
//
// Texts are stored as std::string. Nodes and behaviours are stored as references: a destroyed one reads as none.
#pragma once
#include <any>
#include <concepts>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/Ref.h"

namespace Service {

class Any {
public:
    Any() = default;
    Any(std::nullptr_t) {}
    template <class T>
        requires(!std::same_as<std::decay_t<T>, Any> && !std::same_as<std::decay_t<T>, std::nullptr_t>)
    Any(T&& v) {
        using V = std::decay_t<T>;
        if constexpr (std::is_pointer_v<V>) static_assert(sizeof(std::remove_pointer_t<V>) > 0, "include the header of what it points to");
        if constexpr (std::is_convertible_v<T, std::string_view>) value = std::string(std::string_view(v));
        else if constexpr (std::is_convertible_v<V, engine::Ref<engine::Object>>) value = engine::Ref<engine::Object>(v);
        else value = std::forward<T>(v);
    }

    bool IsNone() const {
        const auto* object = Get<engine::Ref<engine::Object>>();
        return object ? !*object : !value.has_value();
    }
    template <class T> const T* Get() const { return std::any_cast<T>(&value); }
    // A node or behaviour that still lives and is of this type, or null.
    template <class T> T* GetObject() const {
        const auto* object = Get<engine::Ref<engine::Object>>();
        return object ? dynamic_cast<T*>(object->Get()) : nullptr;
    }
    const std::type_info& GetType() const { return value.type(); }

private:
    std::any value;
};

}  // namespace Service
