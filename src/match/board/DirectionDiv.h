// Points over the board that say which blocks belong to a line or to a drawn shape. The shapes are authored in
// Prefabs/System/BlockAreaSystem/DirectionDiv.prefab: a node for each, with its points below.
#pragma once
#include <string_view>
#include <vector>

#include "engine/Behaviour.h"
#include "engine/Math.h"

class DirectionDiv : public engine::Behaviour {
public:
    float Distance = 1.05f;  // a block belongs to a point that is nearer than this

    static DirectionDiv& Get();
    // Nothing when there is no shape of that name.
    std::vector<engine::Vec2> findType(std::string_view style) const;

    FIELDS_AFTER(engine::Behaviour, Distance);
};
