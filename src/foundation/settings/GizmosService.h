// Marks a point and a line for those who design a level. It shows nothing in the game.
#pragma once
#include <vector>

#include "engine/Node.h"

class GizmosService : public engine::Behaviour {
public:
    bool DrawPoint = false;
    engine::Color PointColor{0, 0, 1, 1};
    float radius = 1;
    bool DrawLine = false;
    engine::Color LineColor{0, 0, 1, 1};
    std::vector<engine::Vec3> LinePosition = std::vector<engine::Vec3>(2);
    std::vector<engine::Ref<engine::Node>> LineTransform = std::vector<engine::Ref<engine::Node>>(2);
    FIELDS_AFTER(engine::Behaviour, DrawPoint, PointColor, radius, DrawLine, LineColor, LinePosition, LineTransform);
};
