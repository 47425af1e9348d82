// Whom an avatar stands for in a match: the nodes that carry it, what he wears, and where he is. Avatars in menus have none.
#pragma once
#include <string>
#include <vector>

#include "engine/Node.h"

class AvatarOwner : public engine::Behaviour {
public:
    struct Outfit {
        std::string CostumeID;  // empty: what the hero begins with
        std::vector<std::string> AccessorieIDs;
        std::int32_t team = -1;  // gives the colour; -1: none
    };

    engine::Ref<engine::Node> t_hero;    // all that is seen of him: off while he is hidden
    engine::Ref<engine::Node> t_rotate;  // turns to where he looks
    engine::Ref<engine::Node> t_body;    // carries the avatar

    virtual Outfit GetOutfit() const { return {}; }
    virtual engine::Node* GetBlockNode() const { return nullptr; }
    virtual void OnHitShown(bool /*isFlashing*/) {}  // a hit begins and ends to flash: may he be seen meanwhile?
    bool isVisiblePhysicalBody() const { return t_hero && t_hero->IsActive(); }

    FIELDS_AFTER(engine::Behaviour, t_hero, t_rotate, t_body);
};
