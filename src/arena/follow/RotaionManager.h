// Turns its node from one node towards another, and tips it over by how far it has come: something that is thrown.
#pragma once
#include "engine/Node.h"

class RotaionManager : public engine::Behaviour {
public:
    engine::Ref<engine::Node> origin, destination;
    float startAngle = 0, endAngle = 360;

    // The turn of something at `place` on the way between two points on the ground. Flights use it too.
    static engine::Quat OnWay(engine::Vec3 from, engine::Vec3 to, engine::Vec3 place, float startAngle, float endAngle);

    void Step() override {
        if (origin && destination)
            GetNode()->SetRotation(
                OnWay(origin->GetPosition(), destination->GetPosition(), GetNode()->GetPosition(), startAngle, endAngle));
    }
    FIELDS_AFTER(engine::Behaviour, origin, destination, startAngle, endAngle);
};
