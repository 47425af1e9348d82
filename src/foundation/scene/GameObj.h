// Everyday work with nodes: copies with a clean place, children by name, whole trees switched at once.
//
//     auto* cell = Service::GameObj::Created(cellTemplate, grid->GetNode());   // at 0 0 0, scale 1, turned as authored
#pragma once
#include <string_view>
#include <vector>

#include "engine/Scene.h"
#include "engine/Template.h"

namespace Service::GameObj {

// False for none and for what has been destroyed.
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
engine::Node* CreatedPerfabReference(const engine::Node* source, engine::Node* parent);                    // with the source's own place

void ResetTransform(engine::Node*);
void LookAtTransform(engine::Node*, const engine::Node* model);  // takes its place
void Parent(engine::Node*, engine::Node* parent);                // at 0 0 0

void DesAllParent(engine::Node*);                     // destroys the children; they are gone for everybody at once
std::vector<engine::Node*> GetAllParent(const engine::Node*);  // the children
template <class T> std::vector<T*> GetAllParent(const engine::Node* n) { return n->GetAllBelow<T>(); }  // itself and active descendants
engine::Node* GetTransform(const engine::Node*, std::string_view name);       // a direct child
std::vector<engine::Node*> GetAllNode(const engine::Node*);                   // descendants, depth first
engine::Node* GetAllNode(const engine::Node*, std::string_view name);         // the first of that name
void OnAllNodeActive(engine::Node* root, std::string_view text, bool isActive);  // all whose name holds the text
void ReLayer(engine::Node* root, std::int32_t layer);
void ReLayer(engine::Node* root, const engine::Node* model);

// Off and, after this time, on again, so that effects begin anew. Calling again begins the wait anew.
void Refetch(engine::Node*, float seconds);

}  // namespace Service::GameObj
