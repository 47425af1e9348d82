// Lays out children of differing size, one after the other, as large as all that is in them.
#pragma once
#include "engine/widgets/Arrangement.h"

namespace engine {

class Table : public Arrangement {
public:
    ENUM_IN_CLASS(Direction, down, up)

    std::int32_t columns = 1;  // 0: all in one line
    Direction direction = Direction::down;
    Vec2 padding;              // around each child
    Side pivot = Side::TopLeft;
    Side cellAlignment = Side::TopLeft;

    Vec2 GetTotalSize() const { return total; }
    FIELDS_AFTER(Arrangement, columns, direction, padding, pivot, cellAlignment);

protected:
    void Place(const std::vector<Node*>&) override;

private:
    Vec2 total;
};

}  // namespace engine
