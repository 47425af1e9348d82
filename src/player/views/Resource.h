// The player's currencies.
#pragma once
#include "gamedata/reward/GameResource.h"
#include "player/views/ParentInspector.h"

namespace User::Inspector {

class Resource : public ParentInspector {
public:
    using ParentInspector::ParentInspector;

    std::int32_t Coin() const, Gem() const, Jigsaw() const, LeafPoint() const;
    // Asks the player's tools by type, while the four named getters read the saved currency record
    // directly.
    std::int32_t GetResource(GameResource::ResourceType) const;
};

}  // namespace User::Inspector
