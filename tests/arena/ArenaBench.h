// What tests of the arena start with: an empty scene with a pool, and the game's built content.
#pragma once
#include "ProjectPaths.h"
#include "arena/StartArena.h"
#include "arena/pool/PoolManager.h"
#include "engine/Bench.h"
#include "engine/files/Assets.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/StartGameData.h"
#include "gamedata/delivery/AssetsBundleHandle.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "match/StartMatch.h"

// Base for fixtures. Its members are initialised before the constructor's body, so the scene and
// the pool exist when the content is opened.
struct ArenaBench {
    ArenaBench() {
        StartGameData();
        StartMatch();
        StartArena();
        // Sources are registered for the whole program, so those of an earlier test go before the
        // folder is added again.
        engine::RemoveAssetSources();
        engine::AddAssetFolder(PROJECT_FOLDER "/build/content");
        AssetsBundleHandle::OpenBuilt(PROJECT_FOLDER "/build/content");
        // The exchange returns the old flag and sets it: the first bench reads the tables, later
        // ones leave here.
        if (std::exchange(areTablesRead, true)) return;
        GameDataTableManager::readText = LoadAssetsCenter::LoadDatabase;
        GameDataTableManager::InitGameDataTable();
    }
    static engine::Node* Put(std::string name, engine::Vec3 place, engine::Node* parent = nullptr) {
        engine::Node* node = engine::CreateNode(std::move(name), parent);
        node->SetLocalPosition(place);
        return node;
    }
    engine::Bench bench;
    PoolManager* pool = engine::CreateNode("pool")->Add<PoolManager>();

private:
    static inline bool areTablesRead = false;  // for all tests of the program
};
