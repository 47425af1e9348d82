// The passive abilities of heroes, and how strong they are. The rules that ask for them are next to what they change.
//
//     if (PassiveManager::isHave(PassiveAbility::FireSplit, player)) ...
//     PassiveManager::Calculate(PassiveAbility::PowerSupply, energy, player)     // the energy, or more
//     PassiveManager::Grow(PassiveAbility::DigArea, area, player)
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "gamedata/heroes/PassiveAbility.h"
#include "gamedata/match/AreaData.h"

struct AbilityData;
class PlayingData;

namespace PassiveManager {

struct PassiveData {
    AbilityData* ability = nullptr;
    double Level = 0;
};
std::vector<PassiveData> PassiveDatas(const PlayingData&);
const PassiveData* Find(PassiveAbility, const PlayingData&);  // null: the player doesn't have it
inline bool isHave(PassiveAbility p, const PlayingData& player) { return Find(p, player); }

double Calculate(PassiveAbility, double value, const PlayingData&);
void Grow(PassiveAbility, AreaData&, const PlayingData&);

double GetValueIncrease(const AbilityData&, double level);
std::string GetPercentValueIncrease(const AbilityData&, double level);         // "50%"
std::string GetPercentValueIncreaseDisplay(const AbilityData&, double level);  // "+50% (max)", or nothing

// Gauges of abilities on the local player's console. Others have none.
namespace Charge {
struct Gauges {
    std::function<bool(PassiveAbility)> isChargeReady = [](auto) { return false; };
    std::function<void(PassiveAbility, std::int32_t)> add = [](auto, auto) {};
    std::function<void(PassiveAbility)> empty = [](auto) {};
};
Gauges& Console();
bool isChargeReady(PassiveAbility, const PlayingData&);
bool UseCharge(PassiveAbility, const PlayingData&);  // true: it was full, and is empty now
void AddCharge(PassiveAbility, const PlayingData&, std::int32_t amount);
// The local player used this ability: from now on each of their actions charges the passive that its row names, until they
// use another. An ability that charges itself doesn't while it is full.
void AddChargeOnUseAbilityBtn(const AbilityData& used);
}  // namespace Charge

}  // namespace PassiveManager
