/*
 * Copies nodes and changes whole trees of them. Created() is the base of the copying functions: it
 * resets position and scale, and the others pick a behaviour from the copy or put the source's
 * transform back. Refetch() hides a node and leaves a timer behind, named after the node's id so
 * that the next call can find it.
 */
#include "foundation/scene/GameObj.h"

#include "foundation/time/Timmer.h"

namespace Service::GameObj {

using engine::Node;

Node* Created(const Node* source, Node* parent) {
    Node* copy = engine::Instantiate(source);
    if (!copy) return nullptr;
    // The parent comes first, so that the local position and scale set below are relative to it.
    if (parent) copy->SetParent(parent);
    copy->SetLocalPosition({});
    copy->SetLocalScale({1, 1, 1});
    return copy;
}
engine::Behaviour* CreatedComponent(const Node* source, Node* parent) {
    Node* copy = Created(source, parent);
    // The result is also null when the copy has no behaviours.
    return copy && !copy->GetBehaviours().empty() ? copy->GetBehaviours().front() : nullptr;
}
Node* CreatedPerfabReference(const Node* source, Node* parent) {
    Node* copy = Created(source, parent);
    if (!copy) return nullptr;
    // Undoes the reset made by Created().
    copy->SetLocalPosition(source->GetLocalPosition());
    copy->SetLocalScale(source->GetLocalScale());
    copy->SetLocalRotation(source->GetLocalRotation());
    return copy;
}

void ResetTransform(Node* n) {
    if (n) n->ResetPlace();
}
void LookAtTransform(Node* n, const Node* model) {
    if (!n || !model) return;
    n->SetPosition(model->GetPosition());
    n->SetLocalScale(model->GetLocalScale());
    n->SetRotation(model->GetRotation());
}
void Parent(Node* n, Node* parent) { n->SetParent(parent, false); }

void DesAllParent(Node* n) {
    // GetAllParent() returns a list of its own, so destroying children doesn't disturb the loop.
    for (Node* child : GetAllParent(n)) engine::Destroy(child);
}
std::vector<Node*> GetAllParent(const Node* n) { return n ? n->GetChildren() : std::vector<Node*>(); }
Node* GetTransform(const Node* n, std::string_view name) { return n->FindChild(name); }
std::vector<Node*> GetAllNode(const Node* n) { return n->GetDescendants(); }
Node* GetAllNode(const Node* n, std::string_view name) { return n->FindBelow(name); }

void OnAllNodeActive(Node* root, std::string_view text, bool isActive) {
    for (Node* n : root->GetDescendants())
        if (n->name.find(text) != std::string::npos) n->SetActive(isActive);
}
void ReLayer(Node* root, std::int32_t layer) {
    if (!root) return;
    root->layer = layer;
    for (Node* n : root->GetDescendants()) n->layer = layer;
}
void ReLayer(Node* root, const Node* model) {
    if (model) ReLayer(root, model->layer);
}

void Refetch(Node* n, float seconds) {
    const std::string id = std::to_string(n->Id());
    // Ends an earlier wait for this node, which would otherwise show it too soon.
    Timmer::StopAndDelete(id);
    n->SetActive(false);
    // The node may be destroyed during the wait, so the timer holds a Ref and tests it.
    auto timer = Timmer::Wait(seconds, [ref = engine::Ref<Node>(n)] {
        if (ref) ref->SetActive(true);
    });
    timer->ID = id;
}

}  // namespace Service::GameObj
