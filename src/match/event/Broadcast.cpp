/*
 * Keeps one listener per name and passes received messages to it. Call sends through
 * PlayerEventManager instead of running the listener directly; Callback runs it, and drops an
 * entry whose owner is gone.
 */
#include "match/event/Broadcast.h"

#include <map>

#include "match/event/PlayerEventManager.h"

namespace EventRenderManager::Broadcast {
namespace {

std::map<std::string, BroadcastData, std::less<>> BroadcastDatas;

}  // namespace

void Add(const std::string& name, engine::Ref<engine::Object> owner, BroadcastCallback callback) {
    BroadcastDatas[name] = {owner, std::move(callback), {}};
}
// The pointer leads into the map and stays valid until that name is removed. The owner is not
// tested here.
BroadcastData* Get(std::string_view name) {
    const auto found = BroadcastDatas.find(name);
    return found == BroadcastDatas.end() ? nullptr : &found->second;
}
void Remove(std::string_view name) {
    if (const auto found = BroadcastDatas.find(name); found != BroadcastDatas.end()) BroadcastDatas.erase(found);
}
void RemoveAll() { BroadcastDatas.clear(); }
void Call(const std::string& name, const Service::Formula& formula) { PlayerEventManager::OnBroadcast(name, formula); }
void Callback(std::string_view name, const Service::Formula& formula) {
    const auto found = BroadcastDatas.find(name);
    if (found == BroadcastDatas.end()) return;
    if (!found->second.owner) return void(BroadcastDatas.erase(found));
    const BroadcastCallback callback = found->second.callback;  // it may remove itself
    callback(formula);
}

}  // namespace EventRenderManager::Broadcast
