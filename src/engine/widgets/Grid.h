// Lays out its children in cells of one size.
//
//     grid->cellWidth = 276;
//     grid->cellHeight = 312;
//     grid->maxPerLine = 4;
//     grid->LayOut();
//
// The pivot says which corner, side or middle of the cell centres lies at the grid's own position.
#pragma once
#include "engine/widgets/Arrangement.h"

namespace engine {

class Grid : public Arrangement {
public:
    // horizontal: lines go to the right; vertical: lines go down.
    ENUM_IN_CLASS(Direction, horizontal, vertical)

    Direction arrangement = Direction::horizontal;
    float cellWidth = 200, cellHeight = 200;
    std::int32_t maxPerLine = 0;  // 0: one line
    Side pivot = Side::TopLeft;
    bool animateSmoothly = false;  // children glide to their new places

    FIELDS_AFTER(Arrangement, arrangement, cellWidth, cellHeight, maxPerLine, pivot, animateSmoothly);

protected:
    void Place(const std::vector<Node*>&) override;
};

}  // namespace engine
