/*
 * Hands out copies of templates and makes new ones only when none is free. Spawn finds or creates
 * the template's group, takes a hidden copy from it or adds one through Create, then places and
 * activates it. Dispose goes the other way and ends in PoolObj::Deactive, which makes the copy
 * available again. The static methods share the one pool that pool() finds, and do nothing without
 * it.
 */
#include "arena/pool/PoolManager.h"

#include <algorithm>

#include "foundation/scene/GameObj.h"

PoolManager* PoolManager::pool() {
    // Remembered between calls, and searched for again once the remembered pool is gone.
    static engine::Ref<PoolManager> m;
    if (!m) m = engine::FindFirst<PoolManager>();
    return m.Get();
}

engine::Node* PoolManager::getTransform() { return pool() ? pool()->GetNode() : nullptr; }

const std::vector<engine::Ref<PoolGroup>>& PoolManager::PoolGroups() {
    // Stands in when there is no pool, so callers can go through the result without a check. It is
    // static because a reference to it is returned.
    static const std::vector<engine::Ref<PoolGroup>> none;
    return pool() ? pool()->m_PoolGroups : none;
}

void PoolManager::Init() {
    if (!pool()) return;
    for (engine::Node* child : getTransform()->GetChildren()) {
        auto* group = child->Get<PoolGroup>();
        if (!group) continue;
        group->init(nullptr);
        pool()->m_PoolGroups.emplace_back(group);
        // An Amount of 3 makes three hidden copies; a group without a template gets none.
        for (std::int32_t i = 0; group->pObj && i < group->Amount; ++i) Create(*group);
    }
}

void PoolManager::Clean() {
    if (!pool()) return;
    pool()->m_PoolGroups.clear();
    Service::GameObj::DesAllParent(getTransform());
}

PoolGroup* PoolManager::CreateNewPoolGroup(engine::Node* original, engine::Node* root) {
    if (!pool() || !original) return nullptr;
    auto& groups = pool()->m_PoolGroups;
    // Drops groups that have been destroyed, so the list doesn't fill up with empty entries.
    std::erase_if(groups, [](const engine::Ref<PoolGroup>& g) { return !g; });
    if (PoolGroup* known = FindPoolGroup(original)) return known;
    auto* group = engine::CreateNode("", getTransform())->Add<PoolGroup>();
    // Must precede init, which reads the ID and name from pObj and gives up without it.
    group->pObj = original;
    group->init(root);
    groups.emplace_back(group);
    return group;
}

// Groups are matched by the ID of the template node itself, so two templates with the same name
// get separate groups.
PoolGroup* PoolManager::FindPoolGroup(const engine::Node* original) {
    if (!original) return nullptr;
    const auto found = std::ranges::find_if(PoolGroups(), [&](const engine::Ref<PoolGroup>& g) { return g && g->ID == original->Id(); });
    return found == PoolGroups().end() ? nullptr : found->Get();
}

PoolObj* PoolManager::Create(PoolGroup& group) {
    auto* copy = Service::GameObj::Created(group.pObj.Get(), group.GetNode())->Add<PoolObj>();
    copy->init(group);
    group.PoolObjs.emplace_back(copy);
    return copy;
}

PoolObj* PoolManager::Spawn(const engine::Node* original, const engine::Node* place, float seconds) {
    PoolGroup* group = CreateNewPoolGroup(const_cast<engine::Node*>(original));
    if (!group) return nullptr;
    PoolObj* copy = group->FindAvalible();
    if (!copy) copy = Create(*group);
    // Place and scale are set before Active, so onActive already finds them right. Without a place
    // the copy keeps the position it has.
    if (place) copy->GetNode()->SetPosition(place->GetPosition());
    copy->GetNode()->SetLocalScale({1, 1, 1});
    copy->Active(seconds);
    return copy;
}

PoolObj* PoolManager::SpawParent(const engine::Node* original, engine::Node* parent, float seconds) {
    PoolObj* copy = Spawn(original, parent, seconds);
    if (!copy) return nullptr;
    // onActive has already run by now. Local position and scale count from the parent, so they are
    // set after it.
    copy->GetNode()->SetParent(parent);
    copy->GetNode()->SetLocalPosition({});
    copy->GetNode()->SetLocalScale({1, 1, 1});
    return copy;
}

void PoolManager::DisposeGroup(PoolGroup* group) {
    if (group) group->DeactiveAll();
}
void PoolManager::Dispose(engine::Node* copy) {
    PoolObj* pooled = copy && copy->IsAlive() ? copy->Get<PoolObj>() : nullptr;
    if (pooled) pooled->Deactive();
}
void PoolManager::Dispose(engine::Behaviour* copy) {
    if (copy && copy->IsAlive()) Dispose(copy->GetNode());
}
