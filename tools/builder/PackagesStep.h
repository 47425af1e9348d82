// Packs the assets that the content service delivers: all below Assets/AssetsResources/Editor/AssetsBundle/NAME/ go into
// the package AssetsBundle/NAME, under their full names and in their order.
#pragma once
#include "builder/Step.h"

namespace builder {

class PackagesStep : public Step {
public:
    std::string Name() const override { return "packages"; }
    int Version() const override { return 1; }
    Round When() const override { return Round::packages; }
    std::vector<Job> Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) override;
};

}  // namespace builder
