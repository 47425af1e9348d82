// A template that the registry names. It is loaded when it is first used; one that is not authored yet makes nothing.
//
//     Store::Effect().Eff_dead.PoolEffectAt(body, 2);       // for two seconds
#pragma once
#include <functional>

#include "engine/Template.h"

struct StoreObject {
    engine::Asset<engine::Template> path;

    bool isHave() const { return bool(path); }
    engine::Node* gameObject() const { return path ? path->GetRoot() : nullptr; }  // the original

    // All of these give the copy, or none. It goes after so many seconds; 0 keeps it, and so do negative ones except for
    // CreatedAt.
    engine::Node* PoolEffectAt(const engine::Node* place, float seconds) const;  // there, at its own size
    engine::Node* DrawEffectAt(engine::Node* parent, float seconds) const;       // below it
    engine::Node* DrawEffect(const engine::Node* place, float seconds) const;    // there, as large and turned like it
    engine::Node* CreatedAt(engine::Node* parent, float seconds = 0) const;

    // Matches keep used copies and take those first; src/arena fills this in.
    static std::function<engine::Node*(const engine::Node* original, const engine::Node* place, float seconds)> pool;

    FIELDS(path);
};
