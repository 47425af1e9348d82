/*
 * Keeps the tree of nodes and their behaviours, and lets hooks change that tree while it is being
 * worked on. Removal has two halves: Destroy takes an object out of the tree and expires it at
 * once, and RemoveDestroyed later calls its last hooks and frees it. Enter puts behaviours into
 * the lists by kind and for stepping, while UpdateRunning works out which hooks are due. Queued
 * calls hold plain pointers, so a count in the behaviour delays its deletion until they have run.
 * The free functions at the end hand requests to the one World.
 */
#include "engine/World.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Template.h"

namespace engine {

World& World::Get() {
    static auto* world = new World;  // never destroyed: static variables may hold nodes until the end
    return *world;
}

void World::Reset() {
    // A copy, because Destroy takes each node out of roots.
    const auto all = roots;
    for (Node* n : all) Destroy(n);
    // Without this RemoveDestroyed would hold these behaviours back for calls that the next line
    // drops.
    for (const QueuedCall& c : queue) c.behaviour->queuedCalls = 0;
    queue.clear();
    RemoveDestroyed();
    DropRoutines();
    delayed.clear();
    notices.clear();
    quitTime.reset();
    quitHold.reset();
    scenes.clear();
    sceneName.clear();
    isSceneRequested = isQuitting = false;
    frame = 1;
    gameTime = realTime = fixedOwed = 0;
    gameStep = realStep = 0;
    speed = 1;
}

Node* World::Create(std::string name, Node* parent, bool isBuilding) {
    Node* n = new Node(std::move(name));
    n->isBuilding = isBuilding || (parent && parent->isBuilding);
    n->isActive = !n->isBuilding && (!parent || parent->isActive);
    // The top of a tree that is being built has no parent and is not in roots either; Finish puts
    // it there.
    if (parent || !n->isBuilding) Attach(n, parent);
    if (parent && !parent->IsAlive()) n->Expire();  // it is destroyed with the parent
    return n;
}

void World::Attach(Node* n, Node* parent) {
    ++treeVersion;
    n->parent = parent;
    (parent ? parent->children : roots).push_back(n);
    n->Moved();
}

void World::Detach(Node* n) {
    ++treeVersion;
    std::erase(n->parent ? n->parent->children : roots, n);
    n->parent = nullptr;
}

void World::Finish(Node* root) {
    if (!root->parent) Attach(root, nullptr);
    // The whole tree is entered and marked as built before the first hook runs, since
    // UpdateRunning passes over nodes that are still being built.
    for (Node* n : root->SelfAndBelow(true)) {
        n->isBuilding = false;
        for (Behaviour* b : n->behaviours) Enter(b);
    }
    ApplyActivity(root);
}

void World::Discard(Node* root) {
    // Gathered before anything is deleted, as the walk itself reads the nodes.
    const auto all = root->SelfAndBelow(true);
    if (root->parent) Detach(root);
    for (Node* n : all) {
        for (Behaviour* b : n->behaviours) delete b;
        delete n;
    }
}

Behaviour* World::Add(Node* n, const BehaviourKind& kind) {
    Behaviour* b = kind.make();
    b->node = n;
    b->kind = &kind;
    n->behaviours.push_back(b);
    // A behaviour added to a destroyed node never enters the lists. It stays in the node's own
    // list and is deleted with it. In a tree that is being built, Finish enters it later.
    if (!n->IsAlive()) b->Expire();
    if (n->isBuilding || !n->IsAlive()) return b;
    Enter(b);
    UpdateRunning(b);
    return b;
}

void World::Enter(Behaviour* b) {
    // Lists appear on demand: kind number 7 makes byKind 8 long.
    if (byKind.size() <= b->kind->number) byKind.resize(b->kind->number + 1);
    byKind[b->kind->number].push_back(b);
    if (b->kind->hasStep) stepping.push_back(b);
    if (b->kind->hasFixedStep) fixedStepping.push_back(b);
}

// Activity changes in two passes: first all flags, then the hooks, which may change everything again.
void World::ApplyActivity(Node* top) {
    if (top->isBuilding) return;
    std::vector<Ref<Node>> changed;
    const auto mark = [&](auto& self, Node* n) -> void {
        // The walk goes downwards, so the parent's flag is already the new one. Below top it stops
        // at a node whose flag stays the same, because nothing under it can change either.
        const bool active = n->isActiveSelf && (!n->parent || n->parent->isActive);
        if (n->isActive != active) {
            n->isActive = active;
            changed.push_back(n);
        } else if (n != top) {
            return;
        }
        for (Node* c : n->children) self(self, c);
    };
    mark(mark, top);
    // Hooks of earlier nodes may have destroyed later ones, hence references that can become
    // empty.
    for (const Ref<Node>& n : changed) {
        if (!n) continue;
        // A copy, because hooks may add or destroy behaviours here. The pointers stay valid:
        // Destroy only puts a behaviour aside, and UpdateRunning skips dead ones.
        const auto behaviours = n->behaviours;
        for (Behaviour* b : behaviours) UpdateRunning(b);
    }
}

void World::UpdateRunning(Behaviour* b) {
    Node* n = b->node;
    if (!b->IsAlive() || n->isBuilding) return;
    if (n->isActive && !b->isAwake) {
        // Set before the hook, so that a change of activity inside Wake cannot wake it a second
        // time.
        b->isAwake = true;
        Guarded(n, [&] { b->Wake(); });
    }
    if (!n->isActive && b->hasRoutines) StopRoutines(b);
    // Asked only after Wake, which may have changed the answer. isOn is likewise stored before the
    // hook below, so a nested call finds nothing left to do and returns.
    const bool on = b->IsRunning();
    if (on == b->isOn) return;
    b->isOn = on;
    ++treeVersion;
    if (on) {
        b->onSince = frame;
        if (!b->isStarted) starting.push_back(b);
        Guarded(n, [&] { b->Enabled(); });
    } else {
        Guarded(n, [&] { b->Disabled(); });
    }
}

void World::Destroy(Node* n) {
    if (!n || !n->IsAlive()) return;
    const Vec3 position = n->GetPosition(), scale = n->GetScale();  // hooks that still run may ask where it was
    const Quat rotation = n->GetRotation();
    Detach(n);
    // Without a parent the local values are the world's, so what was read before Detach is written
    // back here. A child at 2 under an unturned, unscaled parent at 10 keeps position 12.
    n->localPosition = position;
    n->localRotation = rotation;
    n->localScale = scale;
    n->Moved();
    for (Node* below : n->SelfAndBelow(true)) {
        below->isActive = false;
        below->Expire();
        for (Behaviour* b : below->behaviours) {
            b->Expire();
            kindsOfDead.push_back(b->kind->number);
        }
    }
    // Only the top is listed, as RemoveNode frees all below it. A child destroyed earlier was
    // detached then and has its own entry, so nothing is freed twice.
    deadNodes.push_back(n);
}

void World::Destroy(Behaviour* b) {
    if (!b || !b->IsAlive()) return;
    b->Expire();
    kindsOfDead.push_back(b->kind->number);
    // The node forgets the behaviour, but b->node stays set: the last hooks and RemoveDestroyed
    // still need it.
    std::erase(b->node->behaviours, b);
    ++treeVersion;
    deadBehaviours.push_back(b);
}

// Counts in game time: 3 seconds asked for at 12 end in the first RemoveDestroyed that finds
// gameTime at 15 or more.
void World::DestroyAfter(Node* n, double seconds) { delayed.push_back({n, gameTime + seconds}); }

void World::TellRemoved(Behaviour* b) {
    // Hooks come in pairs: Disabled only if it was on, Removed only if it ever woke.
    if (b->isOn) {
        b->isOn = false;
        Guarded(b->node, [&] { b->Disabled(); });
    }
    if (b->isAwake) Guarded(b->node, [&] { b->Removed(); });
}

void World::Delete(Behaviour* b) {
    if (b->queuedCalls) std::erase_if(queue, [&](const QueuedCall& c) { return c.behaviour == b; });  // queued by its own last hooks
    delete b;
}

void World::RemoveNode(Node* n) {
    // All hooks run before the first deletion, so that they can still reach the other nodes and
    // behaviours of the tree.
    const auto all = n->SelfAndBelow(true);
    for (Node* each : all) {
        const auto behaviours = each->behaviours;
        for (Behaviour* b : behaviours) TellRemoved(b);
    }
    for (Node* each : all) {
        for (Behaviour* b : each->behaviours) Delete(b);
        delete each;
    }
}

void World::RemoveDestroyed() {
    std::erase_if(delayed, [&](const Delayed& d) {
        // An entry whose node is already gone is dropped before its time; Destroy ignores the
        // null.
        if (d.node && d.at > gameTime) return false;
        Destroy(d.node.Get());
        return true;
    });
    if (deadNodes.empty() && deadBehaviours.empty()) return;
    DropRoutines();  // objects that they captured may still use their hosts
    const auto isDead = [](const Behaviour* b) { return !b->IsAlive(); };
    for (auto* list : {&starting, &stepping, &fixedStepping}) std::erase_if(*list, isDead);
    // Each list is then swept only once, however many died: 4, 2, 4 becomes 2, 4.
    std::ranges::sort(kindsOfDead);
    kindsOfDead.erase(std::unique(kindsOfDead.begin(), kindsOfDead.end()), kindsOfDead.end());
    // A kind may lie beyond the end of byKind, because behaviours destroyed while their tree was
    // being built were never entered.
    for (const std::size_t kind : std::exchange(kindsOfDead, {}))
        if (kind < byKind.size()) std::erase_if(byKind[kind], isDead);

    const auto isWaited = [](Node* top) {  // the target of a queued call is still in it
        for (Node* n : top->SelfAndBelow(true))
            for (Behaviour* b : n->behaviours)
                if (b->queuedCalls) return true;
        return false;
    };
    // Taken out first, as the hooks may destroy more. Those land in the fresh list, next to the
    // ones put back here, and wait for the next call.
    auto behaviours = std::exchange(deadBehaviours, {});
    for (Behaviour* b : behaviours) {
        if (b->queuedCalls) deadBehaviours.push_back(b);
        else {
            TellRemoved(b);
            Delete(b);
        }
    }
    auto nodes = std::exchange(deadNodes, {});
    for (Node* n : nodes) {
        // A behaviour destroyed on its own is no longer in its node's list, so isWaited cannot see
        // it. While it waits for a queued call, its node must stay too.
        const bool hasLoose = std::any_of(deadBehaviours.begin(), deadBehaviours.end(), [&](Behaviour* b) { return b->node->IsBelow(n); });
        if (hasLoose || isWaited(n)) deadNodes.push_back(n);
        else RemoveNode(n);
    }
}

void World::Keep(Node* n) {
    if (!n || !n->IsAlive()) return;
    n->layer = n->GetLayer();  // so that the same cameras still draw it
    // LoadRequestedScene looks for isKept on roots alone, so a kept node has to be one.
    n->SetParent(nullptr);
    n->isKept = true;
}

void World::Queue(Behaviour* b, std::string_view operation, Cause cause) {
    if (!b) return;
    // Matched by the decrement in RunQueued; until then RemoveDestroyed does not free the
    // behaviour.
    ++b->queuedCalls;
    queue.push_back({b, std::string(operation), std::move(cause), {}});
}
void World::Queue(Behaviour* b, std::function<void()> run) {
    if (!b) return;
    ++b->queuedCalls;
    queue.push_back({b, {}, {}, std::move(run)});
}

void World::RunQueued() {
    // Calls queued by these calls go into the new, empty queue and wait for the next round. A
    // behaviour destroyed in the meantime still gets its call.
    auto calls = std::exchange(queue, {});
    for (QueuedCall& c : calls) {
        Guarded(c.behaviour->node, [&] { c.run ? c.run() : void(Call(c.behaviour, c.operation, c.cause)); });
        --c.behaviour->queuedCalls;
    }
}

void World::RequestScene(std::string name) {
    requestedScene = std::move(name);
    isSceneRequested = true;
}

void World::LoadRequestedScene() {
    // The request is cleared first: an unknown name is reported once, and a request made by hooks
    // during loading stands for the next time.
    if (!std::exchange(isSceneRequested, false)) return;
    const auto found = std::find_if(scenes.begin(), scenes.end(), [&](const NamedScene& s) { return s.name == requestedScene; });
    if (found == scenes.end()) return LogError("there is no scene named " + requestedScene);
    // A copy, because hooks and the maker may add scenes, which can move the list.
    const NamedScene scene = *found;
    const Template* original = scene.make ? nullptr : Load<Template>(scene.templateName);
    // Checked before anything is destroyed, so a failure leaves the present scene as it was.
    if (!scene.make && !original) return LogError("scene " + scene.name + " cannot be loaded");
    RunQueued();
    const auto all = roots;
    for (Node* n : all)
        if (n->IsAlive() && !n->isKept) Destroy(n);
    for (int i = 0; i < 10 && !queue.empty(); ++i) RunQueued();  // hooks may queue further ones, but not endlessly
    // The old nodes go before the new scene is made. Those still waiting for a call after the ten
    // rounds stay behind for a later RemoveDestroyed.
    RemoveDestroyed();
    speed = 1;
    sceneName = scene.name;
    if (original) Instantiate(original);
    else Guarded(nullptr, scene.make);
}

// Scene.h
Node* CreateNode(std::string name, Node* parent) { return World::Get().Create(std::move(name), parent, false); }
void Destroy(Node* n) { World::Get().Destroy(n); }
void Destroy(Behaviour* b) { World::Get().Destroy(b); }
void DestroyAfter(Node* n, double seconds) { World::Get().DestroyAfter(n, seconds); }
void Later(Behaviour* b, std::string_view operation, Cause cause) { World::Get().Queue(b, operation, std::move(cause)); }
void Later(Behaviour* b, std::function<void()> run) { World::Get().Queue(b, std::move(run)); }
// The first action of that name wins. False means a null behaviour or an unknown operation.
bool Call(Behaviour* b, std::string_view operation, const Cause& cause) {
    if (!b) return false;
    for (const core::Action& a : b->GetType().calls)
        if (a.name == operation) {  // b may be a base of a larger object
            a.call(dynamic_cast<void*>(b), cause);
            return true;
        }
    return false;
}

// Rises when nodes are attached or detached and when behaviours go on, go off or are destroyed.
std::uint32_t GetTreeVersion() { return World::Get().treeVersion; }
std::vector<Node*> GetRootNodes() { return World::Get().roots; }
// The live lists, unlike the copy from GetRootNodes: adding a behaviour can move them during a
// loop.
const std::vector<std::vector<Behaviour*>>& detail::GetBehavioursByKind() { return World::Get().byKind; }
std::vector<Node*> GetActiveNodes() {
    std::vector<Node*> all;
    const auto walk = [&](auto& self, Node* n) -> void {
        // An inactive node hides everything below it. The others come parents first, each with its
        // whole branch before the next sibling.
        if (!n->IsActive()) return;
        all.push_back(n);
        for (std::size_t i = 0; i < n->GetChildCount(); ++i) self(self, n->GetChild(i));
    };
    for (Node* n : World::Get().roots) walk(walk, n);
    return all;
}
// Finds active nodes only, the first in the order of GetActiveNodes, and builds that whole list on
// each call.
Node* FindNode(std::string_view name) {
    for (Node* n : GetActiveNodes())
        if (n->name == name) return n;
    return nullptr;
}

void SetLayerNames(std::vector<std::string> names) { World::Get().layers = std::move(names); }
std::int32_t FindLayer(std::string_view name) {
    const auto& layers = World::Get().layers;
    const auto found = std::find(layers.begin(), layers.end(), name);
    return found == layers.end() ? -1 : std::int32_t(found - layers.begin());
}

void Keep(Node* n) { World::Get().Keep(n); }
static void AddNamedScene(World::NamedScene scene) {
    auto& scenes = World::Get().scenes;
    const auto same = std::find_if(scenes.begin(), scenes.end(), [&](const auto& s) { return s.name == scene.name; });
    // A known name is replaced in place, so the numbers that LoadScene takes do not shift.
    if (same == scenes.end()) scenes.push_back(std::move(scene));
    else *same = std::move(scene);
}
void AddScene(std::string name, SceneMaker make) { AddNamedScene({.name = std::move(name), .make = std::move(make)}); }
void AddScene(std::string name, std::string_view templateName) {
    AddNamedScene({.name = std::move(name), .templateName = std::string(templateName)});
}
void LoadScene(std::string_view name) { World::Get().RequestScene(std::string(name)); }
void LoadScene(std::size_t index) {
    const auto& scenes = World::Get().scenes;
    if (index < scenes.size()) LoadScene(scenes[index].name);
    else LogError("there is no scene number " + std::to_string(index));
}
std::string GetSceneName() { return World::Get().sceneName; }

}  // namespace engine
