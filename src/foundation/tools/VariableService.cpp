/*
 * Draws random whole numbers through the engine and copies nodes.
 */
#include "foundation/tools/VariableService.h"

#include "engine/Random.h"

std::int32_t VariableService::Random(std::int32_t n) { return engine::RandomWhole(0, n); }

engine::Node* VariableService::Create(const engine::Node* model, engine::Node* parent, float lifetime) {
    engine::Node* copy = Service::GameObj::Created(model, parent);
    // A lifetime of 0 sets no timer, and a null copy goes back to the caller as it is.
    if (copy && lifetime != 0) engine::DestroyAfter(copy, lifetime);
    return copy;
}
