// What the local player has at hand in a match: cards, energy, and the abilities that they brought. The console
// shows it. Others can read in the room which cards a player holds, never how many of each.
//
//     Hand::AddNewActionCard(*bomb, 1);
//     if (Hand::isCanUse(*ability)) Hand::UpdateEnergy(-ability->EnergyCharge);
#pragma once
#include <cstdint>
#include <vector>

#include "gamedata/heroes/AbilityData.h"

struct ActionData;

namespace Hand {

struct Card {
    ActionData* action = nullptr;
    std::int32_t amount = 0;
};
const std::vector<Card>& Cards();  // in the order in which they came
std::int32_t AmountOf(const ActionData&);
void AddNewActionCard(ActionData&, std::int32_t amount);
bool UpdateActionAmount(const ActionData&, std::int32_t change);  // false: there is none; a card disappears with its last one
bool Merge(const std::vector<Card>& materials);                   // takes all of them, or none

std::int32_t Energy();
std::int32_t UpdateEnergy(std::int32_t change);  // between 0 and the maximum; returns the new amount

AbilityData::List Abilities();                     // by their place on the console; null where the player brought none
bool isFreeUsingAbility(const AbilityData&);       // a buff pays for it
bool isCanUse(const AbilityData&);                 // energy and card suffice
ActionData* getActionRequest(const AbilityData&);  // the card that one use takes, for abilities that need one

}  // namespace Hand
