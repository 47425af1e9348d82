// Lets a scroll view come to rest with one child of this node in its middle.
#pragma once
#include <functional>
#include <vector>

#include "engine/widgets/ScrollView.h"

namespace engine {

class CenterOnChild : public Behaviour {
public:
    float strength = 8;
    float nextPageThreshold = 0;  // units of a drag that are enough for the next child; 0: the nearest one wins
    std::vector<std::function<void(Node*)>> onCenter;  // told the new child, or none

    Node* GetCenteredNode() const { return centered.Get(); }
    void CenterOn(Node*);
    void Recenter();  // on the nearest child

    void Start() override;
    void Enabled() override;
    FIELDS_AFTER(Behaviour, strength, nextPageThreshold);

private:
    Ref<Node> centered;
};

}  // namespace engine
