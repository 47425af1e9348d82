// Copies a tree of nodes with every listed field. References that point into the tree point at the copies.
#pragma once
#include <unordered_map>
#include <vector>

#include "engine/Node.h"

namespace engine {

class Copier {
public:
    // The copy is still being built: World::Finish() makes it live.
    Node* Copy(const Node* source, Node* parent);
    Object* FindTwin(const Object*) const;  // none for objects outside the tree

private:
    Node* Make(const Node* source, Node* parent);
    void Fill(void* to, const void* from, const core::Type&);
    void FillFields(void* to, const void* from, const core::Type&);

    std::unordered_map<const Object*, Object*> twins;
    std::vector<std::pair<Behaviour*, const Behaviour*>> behaviours;
};

}  // namespace engine
