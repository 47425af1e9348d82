// Moves its node to a place in a glide, in real time, and then goes. Code may remove it earlier.
#pragma once
#include "engine/Node.h"

namespace engine {

class Glide : public Behaviour {
public:
    Vec3 to;
    float strength = 15;
    static void Start(Node*, Vec3 to);
    void Step() override;
};

}  // namespace engine
