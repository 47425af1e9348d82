// Copies the built icons and portraits to the names under which the game looks for the pictures of actions, items and
// heroes, as listed in content/pictures/. They go into the package "texture".
#pragma once
#include "builder/Step.h"

namespace builder {

class PicturesStep : public Step {
public:
    std::string Name() const override { return "pictures"; }
    int Version() const override { return 1; }
    Round When() const override { return Round::fromPictures; }
    std::vector<Job> Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) override;
};

}  // namespace builder
