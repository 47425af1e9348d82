// His currencies.
#pragma once
#include "gamedata/reward/GameResource.h"
#include "player/views/ParentInspector.h"

namespace User::Inspector {

class Resource : public ParentInspector {
public:
    using ParentInspector::ParentInspector;

    std::int32_t Coin() const { return Raw().GameData.Currency.Coin; }
    std::int32_t Gem() const { return Raw().GameData.Currency.Gem; }
    std::int32_t Jigsaw() const { return Raw().GameData.Currency.Jigsaw; }
    std::int32_t LeafPoint() const { return Raw().GameData.Currency.LeafPoint; }
    std::int32_t GetResource(GameResource::ResourceType) const;
};

}  // namespace User::Inspector
