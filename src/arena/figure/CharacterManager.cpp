/*
 * Reads the shared settings from the registry's node; callers must be ready for null.
 */
#include "arena/figure/CharacterManager.h"

#include "gamedata/store/Store.h"

const CharacterManager* CharacterManager::instant() {
    const engine::Node* original = Store::Character().characterManager.gameObject();
    return original ? original->Get<CharacterManager>() : nullptr;
}
