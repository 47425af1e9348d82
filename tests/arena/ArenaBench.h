// What tests of the arena begin with: an empty scene with a pool, and the game's content at hand.
#pragma once
#include "ProjectPaths.h"
#include "arena/StartArena.h"
#include "arena/pool/PoolManager.h"
#include "engine/Bench.h"
#include "engine/files/Assets.h"
#include "gamedata/StartGameData.h"

struct ArenaBench {
    ArenaBench() {
        StartGameData();
        StartArena();
        engine::AddAssetFolder(PROJECT_FOLDER "/content");
        engine::CreateNode("pool")->Add<PoolManager>();
    }
    static engine::Node* Put(std::string name, engine::Vec3 place, engine::Node* parent = nullptr) {
        engine::Node* node = engine::CreateNode(std::move(name), parent);
        node->SetLocalPosition(place);
        return node;
    }
    engine::Bench bench;
};
