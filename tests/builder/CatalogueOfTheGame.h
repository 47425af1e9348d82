// The tables that the game ships with, read as the game reads them.
#pragma once
#include <gmock/gmock.h>

#include "builder/tables/TablesStep.h"
#include "gamedata/CatalogueBench.h"
#include "gamedata/GameDataTableManager.h"

class CatalogueOfTheGame : public testing::Test, protected CatalogueBench {
protected:
    CatalogueOfTheGame() {
        const builder::Folder content(PROJECT_FOLDER "/content");
        for (const builder::Job& job : builder::TablesStep().Plan(content, content, {})) files[job.name] = job.make()[0].bytes;
        GameDataTableManager::Reset();
        GameDataTableManager::readText = [&](std::string_view table) -> std::optional<std::string> { return files.at(std::string(table)); };
        EXPECT_TRUE(GameDataTableManager::InitGameDataTable());
    }
    ~CatalogueOfTheGame() override { GameDataTableManager::readText = {}; }
    std::map<std::string, std::string> files;
};
