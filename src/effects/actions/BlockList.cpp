/*
 * Turns a list of blocks into comma-separated ids within one formula entry, and such an entry back
 * into blocks.
 */
#include "effects/actions/BlockList.h"

#include "core/NumberText.h"
#include "foundation/text/String.h"
#include "gamedata/match/ActionData.h"

void BlockList::Add(Service::Formula event, std::string_view name, const Blocks& blocks, const ActionData& action) {
    std::string ids;
    for (const BlockObj* block : blocks) ids += (ids.empty() ? "" : ",") + std::to_string(block->ID);
    event.AddFormula(name, ids).SetTag(core::NameOf(action.ActionType));
}

Blocks BlockList::Of(const Service::FormulaData& entry) {
    Blocks blocks;
    // Text that is no number becomes -1. Ids for which no block is found are dropped, and the rest
    // keep their order.
    for (const std::string_view id : Service::String::Split(entry.Text, ','))
        if (BlockObj* block = BlockObj::GetBlock(core::ReadWhole<std::int32_t>(id).value_or(-1))) blocks.push_back(block);
    return blocks;
}
