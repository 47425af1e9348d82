/*
 * Keeps the balances of coins, gems and the like, and checks prices against them. Find leads from
 * a type to its field, or to null for a type without one, and reading and writing both go through
 * it. Experience has no field here: its changes are passed on to Progression.
 */
#include "player/tools/UtilsResource.h"

#include <algorithm>
#include <cstdlib>
#include <limits>

#include "player/UserData.h"
#include "player/analytics/AnalyticsTools.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/record/UserProperty.h"
#include "player/tools/UtilsProgression.h"

std::int32_t* UtilsResource::Find(ResourceType type) const {
    User::Model::Currency& currency = m_userProperty().GameData.Currency;
    switch (type) {
        case ResourceType::Coin: return &currency.Coin;
        case ResourceType::Gem: return &currency.Gem;
        case ResourceType::Jigsaw: return &currency.Jigsaw;
        case ResourceType::LeafPoint: return &currency.LeafPoint;
        default: return nullptr;
    }
}

std::int32_t UtilsResource::GetResources(ResourceType type) const {
    const std::int32_t* balance = Find(type);
    return balance ? *balance : 0;
}

bool UtilsResource::isEnoughs(const Prices& prices) const {
    // Each type is judged by the sum of all its prices, so two prices of 60 coins need 120. An
    // empty list is enough.
    return std::ranges::all_of(prices, [&](const auto& price) { return isEnoughsFocusOnceType(prices, price.Type); });
}
bool UtilsResource::isEnoughsFocusOnceType(const Prices& prices, ResourceType type) const {
    std::int64_t sum = 0;
    for (const auto& price : prices) sum += price.Type == type ? price.Price : 0;
    // A type with nothing to pay passes without a look at its balance.
    return sum == 0 || isEnough(type, sum);
}
bool UtilsResource::isEnoughsFocusOnceType(const GameReward::RewardData::List& prices, ResourceType type) const {
    Prices same;
    for (const GameReward::RewardData& price : prices) same.push_back({price.ResourceType, price.Amount});
    return isEnoughsFocusOnceType(same, type);
}

void UtilsResource::AddResource(ResourceType type, std::int32_t value, GetMethod reason) {
    modify();
    // Both paths count upwards. The value becomes a double first, because the lowest 32-bit number
    // has no positive counterpart in 32 bits.
    AnalyticsTools::Save(value < 0 ? "meta/wealth/spend/" : "meta/wealth/collect/", type, std::abs(double(value)));
    std::int32_t* balance = Find(type);
    using Limits = std::numeric_limits<std::int32_t>;
    // Summed in 64 bits and then limited, so a full balance stays full instead of overflowing:
    // 2,147,483,000 + 1,000 gives 2,147,483,647.
    if (balance) *balance = std::int32_t(std::clamp<std::int64_t>(std::int64_t(*balance) + value, Limits::min(), Limits::max()));
    if (type == ResourceType::Exp) m_tools()->Progression->AddUserExp(value);
    // For a type without a field the reported balance is 0, experience included.
    EngineAnalytics::Resource::OnResourceChange(type, value, balance ? *balance : 0, reason);
}

void UtilsResource::DesResource(const Prices& prices) {
    // Pays one price after the other without checking the list as a whole; ask isEnoughs
    // beforehand.
    for (const auto& price : prices) DesResource(price.Type, price.Price);
}

// Sets the balance outright, and unlike AddResource it reports nothing to the analytics here.
void UtilsResource::UpdateResource(ResourceType type, std::int32_t value) {
    modify();
    if (std::int32_t* balance = Find(type)) *balance = value;
    if (type == ResourceType::Exp) m_tools()->Progression->SetUserExp(value);
}
