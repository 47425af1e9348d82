// The measurements of the board, and defaults for what a map leaves open. Authored in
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
    std::string MapDefault() const;  // the one of the test settings comes first

    FIELDS_AFTER(engine::Behaviour, MapDefaultFile, BlockDefault, BlockEmpty, blocksizeX, blocksizeY, Yrandom);
};
