// Arrange nodes automatically: children in a zigzag of two columns, or any nodes around a circle.
#pragma once
#include <cmath>

#include "engine/Node.h"

// Places children by their index: even ones in the column at 0, odd ones in the column at Side.
class GridHex : public engine::Behaviour {
public:
    float Side = 0, HightSide = 0, HightDown = 0;
    bool isRunUpdate = false;  // in each frame, else only once

    void Reposition() {
        const auto children = GetNode()->GetChildren();
        // With HightDown 2 and HightSide 1, children 0 to 3 get the heights 0, -1, -2 and -3. The
        // columns interlock evenly only when HightDown is twice HightSide.
        for (std::size_t i = 0; i < children.size(); ++i)
            children[i]->SetLocalPosition(i % 2 == 0 ? engine::Vec3{0, -HightDown * float(i) / 2, 0}
                                                     : engine::Vec3{Side, -HightSide * float(i), 0});
    }
    void Start() override { Reposition(); }
    void Step() override {
        if (isRunUpdate) Reposition();
    }

    FIELDS_AFTER(engine::Behaviour, Side, HightSide, HightDown, isRunUpdate);
    CALLS(Reposition);
};

// Spreads its slices evenly on a level ring in each frame. The centre is this node's local
// position, so the ring surrounds the node when the slices have the same parent as it.
class CircularGrid : public engine::Behaviour {
public:
    std::vector<engine::Ref<engine::Node>> Slices;
    float gridRadius = 1;

    void Step() override {
        for (std::size_t i = 0; i < Slices.size(); ++i) {
            // Four slices stand at 0, 90, 180 and 270 degrees. An empty entry still counts and
            // leaves a gap.
            const float angle = 2 * engine::pi * float(i) / float(Slices.size());
            if (Slices[i])
                Slices[i]->SetLocalPosition(GetNode()->GetLocalPosition() + engine::Vec3{std::cos(angle), 0, std::sin(angle)} * gridRadius);
        }
    }

    FIELDS_AFTER(engine::Behaviour, Slices, gridRadius);
};
