// What tests of the catalogue start with: the game's registry, and nobody signed in.
#pragma once
#include "engine/Bench.h"
#include "engine/files/Assets.h"
#include "gamedata/StartGameData.h"
#include "ProjectPaths.h"

struct CatalogueBench {
    CatalogueBench() {
        StartGameData();
        engine::AddAssetFolder(PROJECT_FOLDER "/content");
    }
    engine::Bench bench;
};

template <class T> std::vector<std::string> IdsOf(const std::vector<T*>& list) {
    std::vector<std::string> ids;
    for (const T* one : list) ids.push_back(one->ID);
    return ids;
}
