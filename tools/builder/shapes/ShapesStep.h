// Draws flat shapes in white at double size: all marks of a file into one atlas with a list of their places, each picture
// separately.
#pragma once
#include "builder/Step.h"

namespace builder {

class ShapesStep : public Step {
public:
    std::string Name() const override { return "shapes"; }
    int Version() const override { return 2; }
    std::vector<Job> Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) override;
};

}  // namespace builder
