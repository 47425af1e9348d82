/*
 * Looks for the habit times on the same registry node that CharacterManager::instant() asks.
 */
#include "arena/figure/HabitTimes.h"

#include "gamedata/store/Store.h"

const HabitTimes* HabitTimes::instant() {
    const engine::Node* original = Store::Character().characterManager.gameObject();
    return original ? original->Get<HabitTimes>() : nullptr;
}
