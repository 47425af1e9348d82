// Creates the templates of all heroes and costumes from their tables and models: a new row needs no further file.
#pragma once
#include "builder/Step.h"

namespace builder {

class CostumesStep : public Step {
public:
    std::string Name() const override { return "costumes"; }
    int Version() const override { return 2; }
    Round When() const override { return Round::fromAssets; }
    std::vector<Job> Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) override;
};

}  // namespace builder
