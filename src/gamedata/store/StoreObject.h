// A template named by the registry. It is loaded at its first use; one that isn't authored yet creates nothing.
//
//     Store::Effect().Eff_dead.PoolEffectAt(body, 2);       // for two seconds
#pragma once
#include <functional>

#include "engine/Template.h"

struct StoreObject {
    engine::Asset<engine::Template> path;

    bool isHave() const { return bool(path); }
    engine::Node* gameObject() const { return path ? path->GetRoot() : nullptr; }  // the original

    // All of these return the copy, or none. It is removed after this many seconds; 0 keeps it, and so do negative values except for
    // CreatedAt.
    engine::Node* PoolEffectAt(const engine::Node* place, float seconds) const;  // at that place, at its own size
    engine::Node* DrawEffectAt(engine::Node* parent, float seconds) const;       // below it
    engine::Node* DrawEffect(const engine::Node* place, float seconds) const;    // at that place, with its scale and rotation
    engine::Node* CreatedAt(engine::Node* parent, float seconds = 0) const;

    // Takes copies from the match's pool; src/arena fills this in.
    static std::function<engine::Node*(const engine::Node* original, const engine::Node* place, float seconds)> pool;

    FIELDS(path);
};
