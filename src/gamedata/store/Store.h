// The registry of what designers fill in and no table holds: templates, looks, catalogues. Authored in
// Prefabs/System/Store.prefab and read in place.
//
//     for (const Language& language : Store::Game().Languages) ...
#pragma once
#include "engine/Template.h"
#include "gamedata/store/StoreGame.h"

class Store {
public:
    static void Init();
    static StoreGame& Game();
};
