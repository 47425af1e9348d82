// Holds its node at a side of a container: of a widget, of a clipping panel, or of the screen when there is none.
#pragma once
#include "engine/widgets/Widget.h"

namespace engine {

class Anchor : public Behaviour {
public:
    Side side = Side::Center;
    OptionalRef<Node> container;
    Vec2 relativeOffset;    // in shares of the container's size
    Vec2 pixelOffset;       // in units
    bool runsOnlyOnce = false;  // after the first layout it switches itself off

    bool Update();  // now; true when it moved
    void Enabled() override;
    void Disabled() override;
    FIELDS_AFTER(Behaviour, side, container, relativeOffset, pixelOffset, runsOnlyOnce);
};

}  // namespace engine
