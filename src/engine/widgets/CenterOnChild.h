// Lets the scroll view above come to rest with one child of this node in its middle.
#pragma once
#include <functional>
#include <vector>

#include "engine/Node.h"

namespace engine {

class CenterOnChild : public Behaviour {
public:
    float strength = 8;
    float nextPageThreshold = 0;  // length of a swipe that leads to the next child; 0: always the nearest one
    std::vector<std::function<void(Node*)>> onCenter;  // called with each new child

    Node* GetCenteredNode() const { return centered.Get(); }
    void CenterOn(Node*);
    void Recenter(Vec2 thrown = {});  // on the child that is nearest when the content has moved on by this

    void Start() override;
    FIELDS_AFTER(Behaviour, strength, nextPageThreshold);

private:
    Ref<Node> centered;
};

}  // namespace engine
