/*
 * Places children in rows or columns of equal cells, shifted so that the pivot of all cell centres
 * lies at the node's origin.
 */
#include "engine/widgets/Grid.h"

#include "engine/widgets/inside/Glide.h"

namespace engine {

void Grid::Place(const std::vector<Node*>& children) {
    const auto count = std::int32_t(children.size());
    // At least 1, as an empty grid would otherwise divide by zero below.
    const std::int32_t perLine = maxPerLine > 0 ? maxPerLine : std::max(count, 1);
    const bool isHorizontal = arrangement == Direction::horizontal;
    const std::int32_t along = std::min(count, perLine) - 1, across = (count - 1) / perLine;
    // The cell centres span from (0, 0) at the top left to here.
    const Vec2 span{float(isHorizontal ? along : across) * cellWidth, float(isHorizontal ? across : along) * cellHeight};
    // Six children, four per horizontal line and cells of 200 span 600 by 200; a pivot share of
    // 0.5 each way starts them at (-300, 100).
    const Vec2 from{-span.x * Share(pivot).x, span.y * (1 - Share(pivot).y)};
    for (std::int32_t i = 0; i < count; ++i) {
        Node* child = children[std::size_t(i)];
        const std::int32_t a = i % perLine, b = i / perLine;
        const Vec3 to{from.x + float(isHorizontal ? a : b) * cellWidth, from.y - float(isHorizontal ? b : a) * cellHeight,
                      child->GetLocalPosition().z};
        if (animateSmoothly && GetNode()->IsActive()) Glide::Start(child, to);
        else child->SetLocalPosition(to);
    }
}

}  // namespace engine
