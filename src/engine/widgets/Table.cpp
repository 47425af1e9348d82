/*
 * Lays out child nodes in rows and columns in two passes: the first measures them and finds the
 * widest cell of each column and the highest of each row, the second sets their positions. Only
 * positions change, never the size of a child.
 */
#include "engine/widgets/Table.h"

#include "engine/widgets/Label.h"
#include "engine/widgets/inside/Bounds.h"

namespace engine {

void Table::Place(const std::vector<Node*>& children) {
    // Without a column count, all children share one line.
    const std::size_t perLine = columns > 0 ? std::size_t(columns) : std::max<std::size_t>(children.size(), 1);
    std::vector<Rect> sizes;
    std::vector<float> widths(std::min(perLine, children.size()), 0), heights;
    for (std::size_t i = 0; i < children.size(); ++i) {
        // Labels are measured first so that the bounds include their current text.
        for (Label* l : children[i]->GetAllBelow<Label>()) l->Measure();
        const Rect r = GetBounds(children[i], GetNode());
        const Vec3 at = children[i]->GetLocalPosition();
        sizes.push_back({r.x - at.x, r.y - at.y, r.width, r.height});  // around the child's own place
        if (i % perLine == 0) heights.push_back(0);
        widths[i % perLine] = std::max(widths[i % perLine], r.width + 2 * padding.x);
        heights.back() = std::max(heights.back(), r.height + 2 * padding.y);
    }
    total = {};
    for (const float w : widths) total.x += w;
    for (const float h : heights) total.y += h;

    // The left and top edge, relative to the pivot: a table of 200 by 100 with pivot Center starts
    // at (-100, 50).
    const Vec2 from{-total.x * Share(pivot).x, total.y * (1 - Share(pivot).y)};
    // In the other direction, rows begin at the bottom edge and are stacked upwards.
    float x = from.x, y = direction == Direction::down ? from.y : from.y - total.y;
    for (std::size_t i = 0; i < children.size(); ++i) {
        const std::size_t column = i % perLine, row = i / perLine;
        if (column == 0) {
            x = from.x;
            if (row > 0) y += direction == Direction::down ? -heights[row - 1] : heights[row - 1];
        }
        const float bottom = direction == Direction::down ? y - heights[row] : y;
        // What the cell has left over is shared out by cellAlignment.
        const Vec2 free{widths[column] - 2 * padding.x - sizes[i].width, heights[row] - 2 * padding.y - sizes[i].height};
        const Vec3 to{x + padding.x + free.x * Share(cellAlignment).x - sizes[i].x,
                      bottom + padding.y + free.y * Share(cellAlignment).y - sizes[i].y, children[i]->GetLocalPosition().z};
        children[i]->SetLocalPosition(to);
        x += widths[column];
    }
}

}  // namespace engine
