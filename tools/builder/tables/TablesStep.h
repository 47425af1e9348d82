// Builds the game-data tables from content/tables/: checks every cell and every reference by columns.txt, loads them as the game
// does, writes one tab-separated text for each table and one table of texts for each language. If anything is wrong, it writes
// none.
#pragma once
#include "builder/Step.h"

namespace builder {

class TablesStep : public Step {
public:
    std::string Name() const override { return "tables"; }
    int Version() const override { return 1; }
    std::vector<Job> Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) override;
};

}  // namespace builder
