// What lies under a pixel of the screen: the topmost collider of the interface, and the nearest one of the world only where
// no collider of the interface lies. Nothing below a widget or panel with alpha 0 is hit, nothing that is clipped away and
// nothing that a switched-off camera draws.
#pragma once
#include "engine/Node.h"

namespace engine {

class Camera;

struct Hit {
    Ref<Node> node;  // none: nothing lies there
    Vec3 point;      // in the world
    Ref<Camera> camera;
    bool isInterface = false;
};
Hit PickAt(Vec2 pixel);
// The nearest collider of the world on the way from one point to another, among some layers (a bit for each).
Hit PickAlong(Vec3 from, Vec3 to, std::int32_t layers = -1);

}  // namespace engine
