// One layer of a ParallaxRoot.
#pragma once
#include "arena/follow/ParallaxRoot.h"

// Shifts its node sideways from the place it had at Init, which must run before the layer can
// move.
class ParallaxObj : public engine::Behaviour {
public:
    float range = 1;  // units to each side

    void Init(ParallaxRoot* root) {
        startPosition = GetNode()->GetLocalPosition();
        parallaxRoot = root;
    }
    void Step() override {
        // Always counted from the start, so shifts don't add up: progress -0.5, force 1 and range
        // 4 put it 2 units to the left.
        if (parallaxRoot)
            GetNode()->SetLocalPosition(startPosition + engine::Vec3{parallaxRoot->progress() * parallaxRoot->force * range, 0, 0});
    }
    FIELDS_AFTER(engine::Behaviour, range);

private:
    engine::Ref<ParallaxRoot> parallaxRoot;
    engine::Vec3 startPosition;
};
