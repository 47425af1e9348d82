// The player whom an avatar represents in a match: the nodes that carry it, its outfit and its place. Menu avatars have none.
#pragma once
#include <string>
#include <vector>

#include "engine/Node.h"

class AvatarOwner : public engine::Behaviour {
public:
    struct Outfit {
        std::string CostumeID;  // empty: the hero's first costume
        std::vector<std::string> AccessorieIDs;
        std::int32_t team = -1;  // gives the colour; -1: none
    };

    engine::Ref<engine::Node> t_hero;    // everything visible of the hero; inactive while hidden
    engine::Ref<engine::Node> t_rotate;  // turns to where the hero looks
    engine::Ref<engine::Node> t_body;    // carries the avatar

    virtual Outfit GetOutfit() const { return {}; }
    virtual engine::Node* GetBlockNode() const { return nullptr; }
    virtual void OnHitShown(bool /*isFlashing*/) {}  // the flash of a hit begins or ends: a hidden hero may be shown during it
    bool isVisiblePhysicalBody() const { return t_hero && t_hero->IsActive(); }

    FIELDS_AFTER(engine::Behaviour, t_hero, t_rotate, t_body);
};
