// Named messages between clients, besides the events of a match.
//
//     EventRenderManager::Broadcast::Add("reconnect", this, [](const Service::Formula& f) { ... });   // until this is gone
//     EventRenderManager::Broadcast::Call("reconnect", formula);                                     // the caller receives it, too
#pragma once
#include <functional>
#include <string>

#include "engine/Ref.h"
#include "foundation/formula/Formula.h"

namespace EventRenderManager::Broadcast {

using BroadcastCallback = std::function<void(const Service::Formula&)>;
struct BroadcastData {
    engine::Ref<engine::Object> owner;
    BroadcastCallback callback;
    std::function<void()> onstartcalling;  // once, when the next direct walk has begun
};

void Add(const std::string& name, engine::Ref<engine::Object> owner, BroadcastCallback);  // replaces the one of this name
BroadcastData* Get(std::string_view name);                                         // null when nobody listens
void Remove(std::string_view name);
void RemoveAll();
void Call(const std::string& name, const Service::Formula& = {});
void Callback(std::string_view name, const Service::Formula&);

}  // namespace EventRenderManager::Broadcast
