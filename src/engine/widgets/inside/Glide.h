// Moves its node smoothly to a place, in real time, then removes itself. Code may remove it earlier.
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
