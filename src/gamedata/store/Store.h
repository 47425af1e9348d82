// The registry of everything that designers define outside the tables: templates, looks, catalogues. Authored in
// Prefabs/System/Store.prefab and read in place.
//
//     for (const Language& language : Store::Game().Languages) ...
//     Store::Effect().Eff_dead.PoolEffectAt(body, 2);
//
// Screens need no entry here: Page::Open finds them by their name in content/pages/.
#pragma once

#include "gamedata/store/StoreAction.h"
#include "gamedata/store/StoreAnimation.h"
#include "gamedata/store/StoreArena.h"
#include "gamedata/store/StoreCharacter.h"
#include "gamedata/store/StoreEffect.h"
#include "gamedata/store/StoreGUI.h"
#include "gamedata/store/StoreGame.h"

class Store {
public:
    static void Init();     // throws std::runtime_error when the registry is missing
    static void AddKinds();  // registers its parts for use in templates

    static StoreAction& Action();        // what actions look like
    static StoreArena& Arena();          // blocks, grounds, markers
    static StoreEffect& Effect();        // flashes, explosions and other effects
    static StoreGUI& GUI();              // icons and parts that screens share
    static StoreCharacter& Character();  // heroes and what they wear
    static StoreAnimation& Animation();  // sounds and effects of moving heroes
    static StoreGame& Game();            // catalogues
};
