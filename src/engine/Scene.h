// The loaded scene: creating, finding, keeping and destroying nodes, queued hooks, and scene loads.
#pragma once
#include <algorithm>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Node.h"

namespace engine {

Node* CreateNode(std::string name, Node* parent = nullptr);

// Two stages. At once, for the target and all below it: references read none, it disappears from every list, lookup,
// layout, picture and pointer pick, and gets no further step, timer, routine or event. At the end of the frame, after
// queued hooks: Removed(), parents first, then the memory is freed.
void Destroy(Node*);
void Destroy(Behaviour*);
inline void Destroy(const Ref<Node>& r) { Destroy(r.Get()); }
void DestroyAfter(Node*, double seconds);  // game time, also while the node is inactive

// Queues an operation by name for the end of this frame's steps. A behaviour without it gets nothing; one that
// was closed or made inactive meanwhile still gets it.
void Later(Behaviour*, std::string_view operation, Cause = {});
void Later(Behaviour*, std::function<void()>);  // the same with code
// Calls an operation that the behaviour lists in CALLS; false when it has none of that name.
bool Call(Behaviour*, std::string_view operation, const Cause& = {});

// Lookups in the whole scene, on active nodes, kept ones included. Behaviours come in the order of their creation.
std::vector<Node*> GetRootNodes();
Node* FindNode(std::string_view name);
std::vector<Node*> GetActiveNodes();
namespace detail {
// All behaviours of the scene, by the number of their kind; some may be dead or hidden.
const std::vector<std::vector<Behaviour*>>& GetBehavioursByKind();
}  // namespace detail
template <class T> std::vector<T*> FindAll() {
    std::vector<Behaviour*> found;
    int kinds = 0;
    for (const auto& list : detail::GetBehavioursByKind()) {
        if (list.empty() || !As<T>(list.front())) continue;
        ++kinds;
        for (Behaviour* b : list)
            if (b->IsAlive() && b->GetNode()->IsActive()) found.push_back(b);
    }
    if (kinds > 1) std::ranges::sort(found, {}, &Behaviour::Id);
    std::vector<T*> all;
    for (Behaviour* b : found) all.push_back(As<T>(b));
    return all;
}
template <class T> T* FindFirst() {
    const auto all = FindAll<T>();
    return all.empty() ? nullptr : all.front();
}

// Increases whenever nodes or behaviours are added, removed, reordered, enabled or disabled.
std::uint32_t GetTreeVersion();

// Layers: which cameras draw a node. Numbers count from 0; a name without a layer is -1.
void SetLayerNames(std::vector<std::string>);
std::int32_t FindLayer(std::string_view name);
inline constexpr std::int32_t interfaceLayer = 5;  // the default for nodes below a Root

// Moves the node to the root and lets it, its children and its routines survive scene loads.
void Keep(Node*);

// Scenes are templates or functions with a name; they load between frames, so the calling code continues with live
// nodes. Everything not kept is destroyed, the speed returns to 1. A later request in the same frame replaces the earlier.
// A template that is missing or faulty is rejected: the old scene stays.
using SceneMaker = std::function<void()>;
void AddScene(std::string name, SceneMaker);
void AddScene(std::string name, std::string_view templateName);
void LoadScene(std::string_view name);
void LoadScene(std::size_t index);
std::string GetSceneName();

}  // namespace engine
