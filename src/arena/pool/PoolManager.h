// Keeps what flashes and bursts for the next time instead of making it anew. A scene that needs this has one pool, and
// a group below it for each template.
//
//     PoolManager::Spawn(explosion, block, 3);        // there, for three seconds
//     Store::Effect().Eff_explosion.PoolEffectAt(block, 3);   // the same: the registry takes from the pool where there is one
#pragma once
#include "arena/pool/PoolGroup.h"

class PoolManager : public engine::Behaviour {
public:
    static PoolManager* pool();  // of the present scene; none where there is none
    static engine::Node* getTransform();
    static const std::vector<engine::Ref<PoolGroup>>& PoolGroups();

    static void Init();   // takes the groups that the scene lays out below the pool
    static void Clean();  // destroys everything in it

    // Without a root the group stands below the pool.
    static PoolGroup* CreateNewPoolGroup(engine::Node* original, engine::Node* root = nullptr);
    static PoolGroup* FindPoolGroup(const engine::Node* original);

    // A copy of a template for so many seconds; 0: until it is disposed of. None only where there is no pool or template.
    static PoolObj* Spawn(const engine::Node* original, const engine::Node* place, float seconds);
    static PoolObj* SpawParent(const engine::Node* original, engine::Node* parent, float seconds);

    // Puts copies back. What is no copy of a pool stays as it is.
    static void DisposeGroup(const engine::Node* original) { DisposeGroup(FindPoolGroup(original)); }
    static void DisposeGroup(PoolGroup*);
    static void Dispose(engine::Node*);
    static void Dispose(engine::Behaviour*);

    static PoolObj* Create(PoolGroup&);  // one more, hidden

    FIELDS_AFTER(engine::Behaviour);

private:
    std::vector<engine::Ref<PoolGroup>> m_PoolGroups;
};
