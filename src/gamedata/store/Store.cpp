/*
 * Finds each part of the registry on first use and keeps a reference to it. Init fetches one part,
 * so a missing registry is noticed there rather than at a later use.
 */
#include "gamedata/store/Store.h"

#include "foundation/settings/Authored.h"

namespace {

template <class T> T& Part() {
    static engine::Ref<T> part;
    // Each T has its own static, and an empty reference is looked up again.
    if (!part) part = &FindAuthored<T>("Prefabs/System/Store");
    return *part;
}

}  // namespace

void Store::Init() { Game(); }
void Store::AddKinds() {
    engine::AddBehaviourKinds<StoreAction, StoreArena, StoreEffect, StoreGUI, StoreCharacter, StoreAnimation, StoreGame>();
}

StoreAction& Store::Action() { return Part<StoreAction>(); }
StoreArena& Store::Arena() { return Part<StoreArena>(); }
StoreEffect& Store::Effect() { return Part<StoreEffect>(); }
StoreGUI& Store::GUI() { return Part<StoreGUI>(); }
StoreCharacter& Store::Character() { return Part<StoreCharacter>(); }
StoreAnimation& Store::Animation() { return Part<StoreAnimation>(); }
StoreGame& Store::Game() { return Part<StoreGame>(); }
