// Lets a node follow another one that is not its parent.
#pragma once
#include "engine/Node.h"

// Copies the active state, position, local scale and rotation of root onto self at each Step, each
// only if its flag is set. The flags start out false, and nothing is copied unless both nodes
// exist.
class Parent : public engine::Behaviour {
public:
    engine::Ref<engine::Node> self, root;
    bool isActive = false, isPosition = false, isRotate = false, isLocalScale = false;

    void Step() override {
        if (!root || !self) return;
        if (isActive) self->SetActive(root->IsActiveSelf());
        if (isPosition) self->SetPosition(root->GetPosition());
        if (isLocalScale) self->SetLocalScale(root->GetLocalScale());
        if (isRotate) self->SetRotation(root->GetRotation());
    }
    FIELDS_AFTER(engine::Behaviour, self, root, isActive, isPosition, isRotate, isLocalScale);
};
