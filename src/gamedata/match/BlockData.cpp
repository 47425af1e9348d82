/*
 * Fills a kind of ground from its table row and finds kinds by type. PushData accepts each row
 * without looking at isEnable.
 */
#include "gamedata/match/BlockData.h"

#include <algorithm>

#include "foundation/text/CommaList.h"
#include "gamedata/delivery/LoadAssetsCenter.h"

bool BlockData::PushData(const GameData& row) {
    initData(row, "BlockID");
    ReadColumns(row);
    for (const std::string& effect : Service::String::CommarStringToList(row.GetValue("BlockEffect")))
        BlockEffects.push_back(Service::String::ToEnum(effect, BlockEffect::none));
    // A row without effects holds none, so the list is not empty after loading.
    if (BlockEffects.empty()) BlockEffects = {BlockEffect::none};
    return true;
}

bool BlockData::isHave(BlockEffect effect) const { return std::ranges::find(BlockEffects, effect) != BlockEffects.end(); }
engine::Texture* BlockData::Icon() const { return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::BlockIcon, ID); }

BlockData* BlockData::GetBlockData(::BlockType type) {
    // Scans in table order; null when no row has the type.
    const auto found = std::ranges::find(BlockDatas.All(), type, &BlockData::BlockType);
    return found == BlockDatas.All().end() ? nullptr : *found;
}
