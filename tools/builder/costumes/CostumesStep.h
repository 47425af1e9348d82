// Templates of all costumes, from the table of costumes and the models that it names: a new row needs no further file.
#pragma once
#include "builder/Step.h"

namespace builder {

class CostumesStep : public Step {
public:
    std::string Name() const override { return "costumes"; }
    int Version() const override { return 1; }
    Round When() const override { return Round::fromAssets; }
    std::vector<Job> Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) override;
};

}  // namespace builder
