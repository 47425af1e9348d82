// Several blocks in one entry of an event: their ids, "4,17,18".
//
//     BlockList::Add(e.formula, "sheck", around, *row);
//     for (BlockObj* block : BlockList::Of(e.formula["sheck"])) block->look->Sheck(0.5f);
#pragma once
#include "board/BlockObj.h"

namespace BlockList {

void Add(Service::Formula event, std::string_view name, const Blocks&, const ActionData&);
Blocks Of(const Service::FormulaData&);

}  // namespace BlockList
