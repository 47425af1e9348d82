/*
 * Ties a group to its template, finds a hidden copy to use again and puts copies back. init has to
 * come before any lookup, as it takes the ID by which PoolManager finds the group.
 */
#include "arena/pool/PoolGroup.h"

#include <algorithm>

#include "arena/pool/PoolManager.h"
#include "foundation/scene/GameObj.h"

void PoolGroup::init(engine::Node* root) {
    // A pObj that is already set wins over prefab. With neither, init leaves the group unchanged.
    if (!pObj && prefab) pObj = prefab->GetRoot();
    if (!pObj) return;
    ID = pObj->Id();
    GetNode()->name = "pool group [" + pObj->name + "]";
    GetNode()->SetParent(root ? root : PoolManager::getTransform());
    GetNode()->SetLocalPosition({});
}

PoolObj* PoolGroup::FindAvalible() const {
    // Entries whose object is gone are passed over here; they stay listed until RefreshList.
    const auto found = std::ranges::find_if(PoolObjs, [](const engine::Ref<PoolObj>& copy) { return copy && !copy->isActive; });
    return found == PoolObjs.end() ? nullptr : found->Get();
}

// Iterates over a copy of the list: callbacks may take or destroy other objects when theirs is put back.
void PoolGroup::DeactiveAll() {
    for (const engine::Ref<PoolObj>& copy : std::vector(PoolObjs))
        if (copy) copy->Deactive();
}

void PoolGroup::ReturnToGroupTransOrigin() {
    for (const engine::Ref<PoolObj>& copy : PoolObjs)
        if (copy) copy->ReturnToOrigin();
}

void PoolGroup::RefreshList() {
    std::erase_if(PoolObjs, [](const engine::Ref<PoolObj>& copy) { return !copy; });
}
