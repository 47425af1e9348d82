/*
 * Reads the points of an authored shape from its child nodes, taking local x and z as ground
 * coordinates and returning an empty list for an unknown shape.
 */
#include "match/board/DirectionDiv.h"

#include "foundation/settings/Authored.h"

DirectionDiv& DirectionDiv::Get() { return FindAuthored<DirectionDiv>("Prefabs/System/BlockAreaSystem/DirectionDiv"); }

std::vector<engine::Vec2> DirectionDiv::findType(std::string_view style) const {
    std::vector<engine::Vec2> points;
    if (const engine::Node* shape = GetNode()->FindChild(style))
        for (const engine::Node* point : shape->GetChildren()) points.push_back({point->GetLocalPosition().x, point->GetLocalPosition().z});
    return points;
}
