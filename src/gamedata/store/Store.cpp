#include "gamedata/store/Store.h"

#include "foundation/settings/Authored.h"

void Store::Init() { Game(); }
StoreGame& Store::Game() {
    static engine::Ref<StoreGame> game;
    if (!game) game = &FindAuthored<StoreGame>("Prefabs/System/Store");
    return *game;
}
