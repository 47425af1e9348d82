// Where a node takes the pointer. Beside a widget it follows the widget's size; elsewhere it has its own: a box, a ball or
// an upright hexagon in the world.
//
// The topmost one under the pointer gets it: the interface before the world, and the world only where no collider of the
// interface lies. Nothing below a widget or panel with alpha 0 is hit, and nothing that a switched-off camera draws.
#pragma once
#include "engine/Node.h"

namespace engine {

class Camera;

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

struct Hit {
    Ref<Node> node;
    Vec3 point;  // in the world
    Ref<Camera> camera;
    bool isInterface = false;
};
// What lies under a pixel of the screen, all rules of alpha, clipping and order applied.
Hit PickAt(Vec2 pixel);

}  // namespace engine
