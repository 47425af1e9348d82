// Resources that are loaded by name: pictures, meshes, sounds, clips, fonts, materials, templates.
//
//     class Texture : public engine::Resource { ... };
//     engine::AddLoader<Texture>([](const std::string& name) -> Texture* { ... });   // once, at start-up
//     Texture* coin = engine::Load<Texture>("icons/coin");    // none when missing, never an error
//     engine::Asset<Texture> image;                           // a field that templates set by name
//
// Each name is loaded once, so resources compare by identity. A missing one is logged once.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/Ref.h"

namespace engine {

class Resource : public Object {
public:
    std::string name;
};

namespace detail {
using AnyLoader = std::function<Resource*(const std::string&)>;
void AddLoader(std::string_view type, AnyLoader);
Resource* Load(std::string_view type, std::string_view name);
bool HasLoader(std::string_view type);
}  // namespace detail

template <class T> void AddLoader(std::function<T*(const std::string&)> load) {
    detail::AddLoader(core::TypeName<T>(), [load = std::move(load)](const std::string& name) -> Resource* { return load(name); });
}
template <class T> T* Load(std::string_view name) { return static_cast<T*>(detail::Load(core::TypeName<T>(), name)); }

// Destroys all loaded resources; assets load them again when needed.
void UnloadResources();
// Lets missing resources be searched for again: new packages may contain them.
void ForgetMissingResources();

// A reference to a resource that loads it at first use.
template <class T> class Asset {
public:
    Asset() = default;
    Asset(T* t) : made(t) {}
    explicit Asset(std::string_view n) : name(n) {}

    T* Get() const {
        if (!made && !name.empty()) made = Load<T>(name);
        return made.Get();
    }
    T* operator->() const { return &*Ref<T>(Get()); }
    explicit operator bool() const { return Get(); }
    friend bool operator==(const Asset& a, const Asset& b) { return a.Get() == b.Get(); }
    std::string GetName() const { return made ? made->name : name; }

private:
    std::string name;
    mutable Ref<T> made;
};

}  // namespace engine

namespace core {
template <class T> struct TypeOf<engine::Asset<T>> {
    using A = engine::Asset<T>;
    static constexpr TextForm text{
        [](void* p, std::string_view name) {
            *static_cast<A*>(p) = A(name);
            return true;
        },
        [](const void* p, std::string& out) { out += static_cast<const A*>(p)->GetName(); },
        [](void* to, const void* from) { *static_cast<A*>(to) = *static_cast<const A*>(from); },
    };
    static constexpr Type Make() { return {.kind = Kind::asset, .size = sizeof(A), .name = TypeName<T>(), .text = &text}; }
};
}  // namespace core
