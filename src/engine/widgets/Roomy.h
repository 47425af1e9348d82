// Enlarges its node on narrow screens. It belongs on the root of a page that needs less width than others, or of a window in the
// middle of a wide page.
#pragma once
#include "engine/Node.h"
#include "engine/draw/RunningList.h"

namespace engine {

class Roomy : public Behaviour {
public:
    float leastAspect = 4.f / 3;  // width by height: the narrowest screen on which it fits at full size

    void Enabled() override { RunningList<Roomy>::Add(this); }
    void Disabled() override { RunningList<Roomy>::Remove(this); }
    FIELDS_AFTER(Behaviour, leastAspect);
};

}  // namespace engine
