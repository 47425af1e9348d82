// Common operations on nodes: copies with a clean transform, children by name, showing and hiding whole trees.
//
//     auto* cell = Service::GameObj::Created(cellTemplate, grid->GetNode());   // at 0 0 0, scale 1, turned as authored
#pragma once
#include <string_view>
#include <vector>

#include "engine/Scene.h"
#include "engine/Template.h"

namespace Service::GameObj {

// False for none and for destroyed objects.
template <class T> bool isObjectNotNull(const T& o) { return bool(o); }

engine::Node* Created(const engine::Node* source, engine::Node* parent = nullptr);
template <class T> T* Created(const T* behaviour, engine::Node* parent = nullptr) {
    engine::Node* n = behaviour ? Created(behaviour->GetNode(), parent) : nullptr;
    return n ? n->template Get<T>() : nullptr;
}
template <class T> std::vector<T*> Createds(const engine::Node* source, engine::Node* parent, int number) {
    std::vector<T*> made;
    while (number-- > 0) made.push_back(Created(source, parent)->template Get<T>());
    return made;
}
engine::Behaviour* CreatedComponent(const engine::Node* source, engine::Node* parent = nullptr);           // the copy's first behaviour
engine::Node* CreatedPerfabReference(const engine::Node* source, engine::Node* parent);                    // keeps the source's transform

void ResetTransform(engine::Node*);
void LookAtTransform(engine::Node*, const engine::Node* model);  // copies its position, rotation and scale
void Parent(engine::Node*, engine::Node* parent);                // at 0 0 0

void DesAllParent(engine::Node*);                     // destroys the children, with immediate effect
std::vector<engine::Node*> GetAllParent(const engine::Node*);  // the children
template <class T> std::vector<T*> GetAllParent(const engine::Node* n) { return n->GetAllBelow<T>(); }  // itself and active descendants
engine::Node* GetTransform(const engine::Node*, std::string_view name);       // a direct child
std::vector<engine::Node*> GetAllNode(const engine::Node*);                   // descendants, depth first
engine::Node* GetAllNode(const engine::Node*, std::string_view name);         // the first of that name
void OnAllNodeActive(engine::Node* root, std::string_view text, bool isActive);  // all nodes whose name contains the text
void ReLayer(engine::Node* root, std::int32_t layer);
void ReLayer(engine::Node* root, const engine::Node* model);

// Hides the node and shows it again after this time, which restarts its effects. Another call restarts the wait.
void Refetch(engine::Node*, float seconds);

}  // namespace Service::GameObj
