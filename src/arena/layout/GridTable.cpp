/*
 * Lays out the children of its node in rows and columns. Adding or destroying children through it
 * ends in Reposition, which works out all places anew. AddOffect only notes an offset, which takes
 * effect at the next Reposition.
 */
#include "arena/layout/GridTable.h"

#include <algorithm>

#include "engine/Scene.h"
#include "foundation/scene/GameObj.h"

engine::Node* GridTable::AddChild(const engine::Node* original) {
    engine::Node* made = Service::GameObj::Created(original, GetNode());
    Reposition();
    return made;
}
void GridTable::Des(engine::Node* child) {
    engine::Destroy(child);
    Reposition();
}
void GridTable::DesAll() {
    Service::GameObj::DesAllParent(GetNode());
    Reposition();
}

void GridTable::AddOffect(engine::Node& child, float x, float y) {
    // Each child has one entry, so a second call replaces its offset.
    const auto known = std::ranges::find(Customs, &child, [](const Custom& c) { return c.gameObject.Get(); });
    if (known != Customs.end()) known->offset = {x, y};
    else Customs.push_back({&child, {x, y}});
}

void GridTable::Reposition() {
    if (arrangement == Arrangement::Vertical) return;
    std::vector<engine::Node*> children = GetNode()->GetChildren();
    if (HideInactive) std::erase_if(children, [](const engine::Node* n) { return !n->IsActiveSelf(); });
    Column = std::max(Column, 0);
    // Column 0 means a single row for all; a width of at least 1 avoids a division by zero when
    // there are no children. Seven children in 3 columns make (7 + 2) / 3 = 3 rows.
    const auto count = std::int32_t(children.size()), width = Column ? Column : std::max(count, 1), rows = (count + width - 1) / width;
    linefull = float(rows);
    if (pivot == Pivot::Left) padx = 0;
    if (pivot == Pivot::Right) padx = -CellWidth * float(width - 1);
    // Three columns of width 100 start at -100, so the middle one is at 0. A pivot not named here
    // keeps the padx it had.
    if (pivot == Pivot::Center) padx = -CellWidth * float(width - 1) / 2;

    engine::Vec2 pushed;
    for (std::int32_t i = 0; i < count; ++i) {
        // The empty cells of the row: with seven children in 3 columns, the last row holds one and
        // has 2 free.
        const std::int32_t column = i % width, row = i / width, free = width - std::min(width, count - row * width);
        if (column == 0) pushed.x = 0;
        engine::Vec2 place{CellWidth * float(column) + padx + pushed.x, pushed.y - CellHight * float(row)};
        for (const Custom& custom : Customs)
            if (custom.gameObject.Get() == children[std::size_t(i)]) {
                // The child moves by half its offset and those after it by the whole, so it sits
                // in the middle of the extra room: 40 moves it by 20 and the next by 40. The
                // sideways push ends with the row, the vertical one carries on through later rows.
                place = place + custom.offset * 0.5f;
                pushed = pushed + custom.offset;
            }
        // Centres a row that isn't full: 2 free cells shift it by one cell width.
        if (pivot == Pivot::Center || pivot == Pivot::CenterTop) place.x += CellWidth * float(free) / 2;
        // Centres the rows too: three rows of height 50 go up by 50, which puts the middle one at
        // 0.
        if (pivot == Pivot::Center) place.y += CellHight * float(rows - 1) / 2;
        if (pivot == Pivot::Right) place.x += CellWidth * float(free);
        children[std::size_t(i)]->SetLocalPosition({place.x, place.y, 0});
    }
}
