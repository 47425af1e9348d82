// Packs the assets that the content service delivers: all below Assets/AssetsResources/Editor/AssetsBundle/NAME/ go into
// the package AssetsBundle/NAME, under their full names and in their order. NAME.sha256 beside it holds its digest, by
// which the game checks what it has downloaded.
#pragma once
#include "builder/Step.h"

namespace builder {

class PackagesStep : public Step {
public:
    std::string Name() const override { return "packages"; }
    int Version() const override { return 2; }
    Round When() const override { return Round::packages; }
    std::vector<Job> Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) override;
};

}  // namespace builder
