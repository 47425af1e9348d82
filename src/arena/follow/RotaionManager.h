// For thrown things: turns its node from one node towards another, and tips it over in proportion to the way covered.
#pragma once
#include "engine/Node.h"

class RotaionManager : public engine::Behaviour {
public:
    engine::Ref<engine::Node> origin, destination;
    float startAngle = 0, endAngle = 360;

    // The rotation of something at `place` on its way between two points on the ground. Flights use it too.
    static engine::Quat OnWay(engine::Vec3 from, engine::Vec3 to, engine::Vec3 place, float startAngle, float endAngle);

    void Step() override {
        if (origin && destination)
            GetNode()->SetRotation(
                OnWay(origin->GetPosition(), destination->GetPosition(), GetNode()->GetPosition(), startAngle, endAngle));
    }
    FIELDS_AFTER(engine::Behaviour, origin, destination, startAngle, endAngle);
};
