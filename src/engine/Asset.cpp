/*
 * Keeps one loader and one table of loaded resources for each type name. Load looks in the table
 * first and calls the loader only for a new name, so a name gives the same pointer until
 * UnloadResources destroys everything.
 */
#include "engine/Asset.h"

#include <map>

#include "engine/Log.h"
#include "engine/World.h"

namespace engine {
namespace {

struct Kind {
    detail::AnyLoader load;
    std::map<std::string, Resource*, std::less<>> loaded;  // missing ones are stored as null, so that they are logged once
};
std::map<std::string, Kind, std::less<>>& ResourceKinds() {
    // Never deleted, so it can still be used while other static objects are destroyed at exit.
    static auto* kinds = new std::map<std::string, Kind, std::less<>>;
    return *kinds;
}

}  // namespace

void detail::AddLoader(std::string_view type, AnyLoader load) { ResourceKinds()[std::string(type)].load = std::move(load); }

bool detail::HasLoader(std::string_view type) {
    const auto kind = ResourceKinds().find(type);
    return kind != ResourceKinds().end() && kind->second.load;
}

Resource* detail::Load(std::string_view type, std::string_view name) {
    const auto kind = ResourceKinds().find(type);
    // These cases store nothing, so a name asked for too early is found once its loader has been
    // added.
    if (name.empty() || kind == ResourceKinds().end() || !kind->second.load) return nullptr;
    auto& loaded = kind->second.loaded;
    if (const auto found = loaded.find(name); found != loaded.end()) return found->second;
    const std::string key(name);
    loaded[key] = nullptr;  // so that a resource that loads itself finds none
    Resource* made = nullptr;
    // A load that fails leaves null, which is logged and stored like a missing resource. Loads
    // nested in it may add entries, as a map's references stay valid.
    Guarded(nullptr, [&] { made = kind->second.load(key); });
    if (made) made->name = key;
    else LogWarning("missing " + std::string(type) + ": " + key);
    return loaded[key] = made;
}

void UnloadResources() {
    // The table is emptied before the deletes, so a destructor that loads something cannot find a
    // deleted resource.
    for (auto& [type, kind] : ResourceKinds())
        for (auto& [name, resource] : std::exchange(kind.loaded, {})) delete resource;
}

void ForgetMissingResources() {
    for (auto& [type, kind] : ResourceKinds()) std::erase_if(kind.loaded, [](const auto& entry) { return !entry.second; });
}

}  // namespace engine
