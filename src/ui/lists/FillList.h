// Refills a list in one call: makes a copy of the row for each item, fills it, and lays out the list.
//
//     engine::Ref<FriendRow> row;       // a hidden sample inside the list, or in a template of its own
//     FillList(*grid, row, friends, [](FriendRow& each, const Friend& f) { each.name->text = f.name; });
//
// Some pages use the general row Obj because their design says so; all other rows have a type of their own.
// For hundreds of entries use ReuseScrollView, which creates only the visible rows.
#pragma once
#include "engine/widgets/Arrangement.h"
#include "foundation/scene/GameObj.h"

template <class Row, class Items, class F>
void FillList(engine::Arrangement& list, const engine::Ref<Row>& sample, const Items& items, F fill) {
    engine::Node* parent = list.GetNode();
    for (engine::Node* old : parent->GetChildren())
        if (old != sample->GetNode()) engine::Destroy(old);
    std::int32_t index = 0;
    for (const auto& item : items) {
        Row* row = Service::GameObj::Created(sample.Get(), parent);
        row->GetNode()->SetActive(true);
        if constexpr (requires { row->index = index; }) row->index = index;
        ++index;
        fill(*row, item);
    }
    list.LayOut();
}
