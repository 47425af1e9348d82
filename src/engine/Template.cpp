#include "engine/Template.h"

#include "engine/Copier.h"
#include "engine/World.h"

namespace engine {

Template::~Template() { World::Get().Discard(root); }

namespace {

Node* Live(Copier& copier, const Node* source) {
    if (!source || !source->IsAlive()) return nullptr;
    Node* copy = copier.Copy(source, nullptr);
    copy->SetLocalPosition(source->GetPosition());
    copy->SetLocalRotation(source->GetRotation());
    copy->SetLocalScale(source->GetScale());
    World::Get().Finish(copy);
    return copy;
}

}  // namespace

Node* Instantiate(const Node* source) {
    Copier copier;
    return Live(copier, source);
}

Behaviour* InstantiateBehaviour(const Behaviour* source) {
    if (!source || !source->IsAlive()) return nullptr;
    Copier copier;
    Live(copier, source->GetNode());
    return static_cast<Behaviour*>(copier.FindTwin(source));
}

}  // namespace engine
