// Refills a list in one call: a copy of the row for each item, filled and laid out when it returns.
//
//     FillList(*grid, rowTemplate, friends, [](Obj& row, const Friend& f) { row.label_header->text = f.name; });
//
// The row may be a template or a hidden sample inside the list itself. Rows get their index.
#pragma once
#include "engine/widgets/Arrangement.h"
#include "foundation/scene/GameObj.h"
#include "ui/widgets/Obj.h"

template <class Items, class F> void FillList(engine::Arrangement& list, const engine::Node* row, const Items& items, F fill) {
    engine::Node* parent = list.GetNode();
    for (engine::Node* old : parent->GetChildren())
        if (old != row) engine::Destroy(old);
    std::int32_t index = 0;
    for (const auto& item : items) {
        engine::Node* made = Service::GameObj::Created(row, parent);
        made->SetActive(true);
        Obj* obj = made->GetOrAdd<Obj>();
        obj->index = index++;
        fill(*obj, item);
    }
    list.LayOut();
}
