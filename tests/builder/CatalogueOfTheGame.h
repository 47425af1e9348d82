// The tables that the game ships with, read as the game reads them.
#pragma once
#include <gmock/gmock.h>

#include "builder/tables/TablesStep.h"
#include "gamedata/CatalogueBench.h"
#include "gamedata/GameDataTableManager.h"
#include "ProjectPaths.h"

// The tables are loaded while a test's fixture is built, so a test body can ask for heroes, modes
// or items at once.
class CatalogueOfTheGame : public testing::Test, protected CatalogueBench {
protected:
    CatalogueOfTheGame() {
        const builder::Folder content(PROJECT_FOLDER "/content");
        // Only the first output of a job is kept, under the job's name; readText later looks
        // tables up by that same name.
        for (const builder::Job& job : builder::TablesStep().Plan(content, content, {})) files[job.name] = job.make()[0].bytes;
        GameDataTableManager::Reset();
        // The reader looks into this fixture's own files, so it must not outlive the fixture, and
        // the destructor empties it. at() throws for a table that no job has made, instead of
        // passing on an empty optional.
        GameDataTableManager::readText = [&](std::string_view table) -> std::optional<std::string> { return files.at(std::string(table)); };
        EXPECT_TRUE(GameDataTableManager::InitGameDataTable());
    }
    ~CatalogueOfTheGame() override { GameDataTableManager::readText = {}; }

    // Each has a name, and a longer text unless only names are asked for.
    void ExpectTexts(const std::vector<std::string>& ids, bool isLong = true) const {
        for (const char* language : {"EN", "TH", "KR", "CN"}) {
            std::map<std::string, GameData> texts;
            const GameDataTable table = GameDataTable::ReadData(files.at(std::string("LanguageData_") + language));
            for (const GameData& row : table.GetTable()) texts[row.GetValue("ID")] = row;
            // contains() has to come first, because texts[id] would add an empty row for a missing
            // id.
            for (const std::string& id : ids)
                EXPECT_TRUE(texts.contains(id) && !texts[id].GetValue("Name").empty() &&
                            (!isLong || !texts[id].GetValue("Description").empty()))
                    << language << ' ' << id;
        }
    }

    std::map<std::string, std::string> files;
};
