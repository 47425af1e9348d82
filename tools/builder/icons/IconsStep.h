// Takes the pictures that content/icons/ asks for, and a portrait of every critter in every costume.
#pragma once
#include "builder/Step.h"

namespace builder {

class IconsStep : public Step {
public:
    std::string Name() const override { return "icons"; }
    int Version() const override { return 3; }
    Round When() const override { return Round::fromAssets; }
    std::vector<Job> Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) override;
};

}  // namespace builder
