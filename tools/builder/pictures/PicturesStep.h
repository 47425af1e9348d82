// Gives the things of the game their pictures: content/pictures/ says which of the built icons and portraits the game
// finds under the name of an action, an item or a hero. They go into the package "texture".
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
