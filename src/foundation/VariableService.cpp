/*
 * Small helpers that copy, reset and destroy nodes; a null node is passed over.
 */
#include "foundation/VariableService.h"

#include "engine/Random.h"
#include "engine/Template.h"

std::int32_t VariableService::Random(std::int32_t n) { return engine::RandomWhole(0, n); }

// The place and scale are set after the parent, so they are relative to it. A lifetime of 0 keeps
// the copy.
engine::Node* VariableService::Create(const engine::Node* model, engine::Node* parent, float lifetime) {
    engine::Node* copy = engine::Instantiate(model);
    if (!copy) return nullptr;
    copy->SetParent(parent);
    copy->SetLocalPosition({});
    copy->SetLocalScale({1, 1, 1});
    if (lifetime != 0) engine::DestroyAfter(copy, lifetime);
    return copy;
}
void VariableService::ResetTransform(engine::Node* node) {
    if (node) node->ResetPlace();
}
// Returns the children, in a list of its own, so DesAllParent can destroy them while looping.
std::vector<engine::Node*> VariableService::GetAllParent(const engine::Node* node) { return node ? node->GetChildren() : std::vector<engine::Node*>{}; }
void VariableService::DesAllParent(engine::Node* node) {
    for (engine::Node* child : GetAllParent(node)) engine::Destroy(child);
}
