// The balances of the player's currencies. Callers check that there is enough before they spend.
#pragma once
#include "gamedata/reward/GameReward.h"
#include "player/OwnerTools.h"

class UtilsResource : public OwnerTools::ObjectUtility {
public:
    using ResourceType = GameResource::ResourceType;
    using Prices = std::vector<GameResource::ResourceData>;
    using GetMethod = GameReward::GetMethod;

    std::int32_t GetResources(ResourceType) const;  // 0 for what has no balance
    bool isEnough(ResourceType type, std::int64_t price) const { return GetResources(type) >= price; }
    bool isEnoughs(const Prices&) const;  // for all of them together
    // Only the prices in this currency count.
    bool isEnoughsFocusOnceType(const Prices&, ResourceType) const;
    bool isEnoughsFocusOnceType(const GameReward::RewardData::List&, ResourceType) const;

    void AddResource(ResourceType, std::int32_t value, GetMethod);  // negative: spends
    void DesResource(ResourceType type, std::int32_t value) { AddResource(type, -value, GetMethod::Unknown); }
    void DesResource(const Prices&);
    void UpdateResource(ResourceType, std::int32_t value);  // sets the balance; counts nowhere

private:
    std::int32_t* Find(ResourceType) const;
};
