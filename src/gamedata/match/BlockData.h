// The kinds of blocks of which islands are made, a row each.
//
//     BlockData* grass = BlockData::GetBlockData(BlockType::Grass);
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/match/BlockType.h"
#include "gamedata/match/MapTerrain.h"

namespace engine {
class Texture;
}

struct BlockData : GameDataTools {
    ::BlockType BlockType = ::BlockType::Grass;
    std::vector<BlockEffect> BlockEffects;
    ::MapTerrain MapTerrain{};

    const std::string& BlockID() const { return ID; }
    bool isHave(BlockEffect) const;
    engine::Texture* Icon() const;

    static inline Records<BlockData> BlockDatas{"BlockID"};
    static void InitDataTable(const GameDataTable& table) { BlockDatas.Load(table); }
    static BlockData* GetBlockData(std::string_view id) { return BlockDatas.Find(id); }
    static BlockData* GetBlockData(::BlockType);  // the first of its type

    COLUMNS(BlockType, MapTerrain);
    bool PushData(const GameData&);  // every row counts, enabled or not
};
