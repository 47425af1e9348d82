/*
 * Makes copies of a template at a place or below a parent, and removes them after a time if one is
 * given. PoolEffectAt goes through a replaceable function; the other methods create their copies
 * directly.
 */
#include "gamedata/store/StoreObject.h"

#include "foundation/scene/GameObj.h"

namespace {

engine::Node* GoesAfter(engine::Node* copy, float seconds) {
    // Zero or less means that the copy stays until somebody else removes it.
    if (copy && seconds > 0) engine::DestroyAfter(copy, seconds);
    return copy;
}

}  // namespace

// The default makes a new copy each time; another function can be assigned to reuse copies.
std::function<engine::Node*(const engine::Node*, const engine::Node*, float)> StoreObject::pool =
    [](const engine::Node* original, const engine::Node* place, float seconds) {
        engine::Node* copy = Service::GameObj::Created(original);
        if (copy && place) copy->SetPosition(place->GetPosition());
        return GoesAfter(copy, seconds);
    };

engine::Node* StoreObject::PoolEffectAt(const engine::Node* place, float seconds) const {
    return gameObject() ? pool(gameObject(), place, seconds) : nullptr;
}
engine::Node* StoreObject::DrawEffectAt(engine::Node* parent, float seconds) const {
    return GoesAfter(Service::GameObj::Created(gameObject(), parent), seconds);
}

engine::Node* StoreObject::CreatedAt(engine::Node* parent, float seconds) const {
    // Passes 0 so that the time is set only once, below.
    engine::Node* copy = DrawEffectAt(parent, 0);
    if (copy && seconds != 0) engine::DestroyAfter(copy, seconds);
    return copy;
}

engine::Node* StoreObject::DrawEffect(const engine::Node* place, float seconds) const {
    engine::Node* copy = Service::GameObj::Created(gameObject());
    if (copy && place) Service::GameObj::LookAtTransform(copy, place);
    return GoesAfter(copy, seconds);
}
