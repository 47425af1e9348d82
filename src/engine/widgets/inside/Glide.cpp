/*
 * Each step covers the share 1 - exp(-strength * time) of the remaining way, which makes the pace
 * independent of the frame rate, and jumps the last half unit.
 */
#include "engine/widgets/inside/Glide.h"

#include "engine/Scene.h"
#include "engine/Time.h"

namespace engine {

void Glide::Start(Node* n, Vec3 to) {
    // Starting again on a moving node only changes its target.
    auto* glide = n->GetOrAdd<Glide>();
    glide->to = to;
    glide->SetEnabled(true);
}

void Glide::Step() {
    const Vec3 at = GetNode()->GetLocalPosition();
    const float share = 1 - std::exp(-strength * RealStep());
    if (Distance(at, to) < 0.5f) {
        GetNode()->SetLocalPosition(to);
        Destroy(this);
    } else {
        GetNode()->SetLocalPosition(Mix(at, to, share));
    }
}

}  // namespace engine
