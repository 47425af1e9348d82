// Reuses effects such as flashes and explosions instead of creating them each time. A scene that needs this has one pool, and
// a group below it for each template.
//
//     PoolManager::Spawn(explosion, block, 3);        // there, for three seconds
//     Store::Effect().Eff_explosion.PoolEffectAt(block, 3);   // the same: the registry takes from the pool where there is one
#pragma once
#include "arena/pool/PoolGroup.h"

class PoolManager : public engine::Behaviour {
public:
    static PoolManager* pool();  // the current scene's, or none
    static engine::Node* getTransform();
    static const std::vector<engine::Ref<PoolGroup>>& PoolGroups();

    static void Init();   // takes over the groups that the scene defines below the pool
    static void Clean();  // destroys everything in it

    // Without a root the group is placed below the pool.
    static PoolGroup* CreateNewPoolGroup(engine::Node* original, engine::Node* root = nullptr);
    static PoolGroup* FindPoolGroup(const engine::Node* original);

    // A copy of a template for this many seconds; 0: until it is disposed of. None only without a pool or template.
    static PoolObj* Spawn(const engine::Node* original, const engine::Node* place, float seconds);
    static PoolObj* SpawParent(const engine::Node* original, engine::Node* parent, float seconds);

    // Puts copies back. Ignores nodes that don't come from a pool.
    static void DisposeGroup(const engine::Node* original) { DisposeGroup(FindPoolGroup(original)); }
    static void DisposeGroup(PoolGroup*);
    static void Dispose(engine::Node*);
    static void Dispose(engine::Behaviour*);

    static PoolObj* Create(PoolGroup&);  // one more, hidden

    FIELDS_AFTER(engine::Behaviour);

private:
    std::vector<engine::Ref<PoolGroup>> m_PoolGroups;
};
