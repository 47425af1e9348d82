// The measures of the board, and what stands in where a map says nothing. Authored in
// Prefabs/System/Setting/BlockSetting.prefab.
#pragma once
#include <string>

#include "engine/Behaviour.h"

class BlockSetting : public engine::Behaviour {
public:
    std::string MapDefaultFile;            // the name of a map
    std::string BlockDefault, BlockEmpty;  // types of blocks
    float blocksizeX = 2, blocksizeY = 1.732f;  // between neighbours of a row, and between rows
    std::vector<float> Yrandom{0, 0};      // blocks lie a little higher or lower

    static BlockSetting& setting();
    std::string MapDefault() const;  // that of the test settings first

    FIELDS_AFTER(engine::Behaviour, MapDefaultFile, BlockDefault, BlockEmpty, blocksizeX, blocksizeY, Yrandom);
};
