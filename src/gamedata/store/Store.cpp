#include "gamedata/store/Store.h"

namespace {

template <class T> T& Part() {
    auto* authored = engine::Load<engine::Template>("Prefabs/System/Store");
    T* part = authored ? authored->GetRoot()->GetBelow<T>(true) : nullptr;
    if (!part) throw std::runtime_error("Prefabs/System/Store lacks its " + std::string(core::TypeName<T>()));
    return *part;
}

}  // namespace

void Store::Init() { Game(); }
StoreGame& Store::Game() {
    static engine::Ref<StoreGame> game;
    if (!game) game = &Part<StoreGame>();
    return *game;
}
