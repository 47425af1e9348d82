// Takes in what is an asset as it stands, each file under its own name: templates (.prefab), .json, .png and .jpg. What
// lies in content/packages/NAME/ goes into that package.
//
// Of templates only the form is looked at here; a test of the game, which knows every behaviour, checks the rest.
#pragma once
#include "builder/Step.h"

namespace builder {

class PlainFilesStep : public Step {
public:
    std::string Name() const override { return "plain files"; }
    int Version() const override { return 1; }
    std::vector<Job> Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) override;
};

}  // namespace builder
