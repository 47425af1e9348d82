// All copies of one template that a pool has made.
#pragma once
#include <vector>

#include "arena/pool/PoolObj.h"
#include "engine/Template.h"

class PoolGroup : public engine::Behaviour {
public:
    std::uint32_t ID = 0;                    // of the template
    engine::Asset<engine::Template> prefab;  // for groups that are laid out in a scene
    engine::Ref<engine::Node> pObj;          // the template
    std::int32_t Amount = 0;                 // copies that the pool makes in advance
    std::vector<engine::Ref<PoolObj>> PoolObjs;

    void init(engine::Node* root);
    PoolObj* FindAvalible() const;
    void DeactiveAll();
    void ReturnToGroupTransOrigin();
    void RefreshList();  // forgets those that are gone

    FIELDS_AFTER(engine::Behaviour, prefab, pObj, Amount);
};
