// The area in which a node receives the pointer. Beside a widget it follows the widget's size; elsewhere it has its own: a box,
// a ball or an upright hexagon in the world. Pick.h says which one is hit.
#pragma once
#include "engine/Node.h"

namespace engine {

class Collider : public Behaviour {
public:
    ENUM_IN_CLASS(Shape, box, ball, hexagon)

    bool followsWidget = true;  // when there is one on this node
    Vec2 scale{1, 1};           // of the widget's size
    Vec2 padding;               // added on each side, for small buttons on phones
    Shape shape = Shape::box;
    Vec3 center, size{1, 1, 1}; // of its own

    void Enabled() override;
    void Disabled() override;
    FIELDS_AFTER(Behaviour, followsWidget, scale, padding, shape, center, size);
};

}  // namespace engine
