// Takes in the scenes, pages and other templates below content/templates/, each under its own name:
// content/templates/Prefabs/Interface/Alert.xml becomes Prefabs/Interface/Alert.prefab.
//
// Here only their form is looked at; a test of the game, which knows every behaviour, checks the rest.
#pragma once
#include "builder/Step.h"

namespace builder {

class TemplatesStep : public Step {
public:
    std::string Name() const override { return "templates"; }
    int Version() const override { return 1; }
    std::vector<Job> Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) override;
};

}  // namespace builder
