// Copies files that are assets already, each under its own name: templates (.prefab), .json, .png and .jpg. Those in
// content/packages/NAME/ go into that package.
//
// Only the syntax of templates is checked here; check-content, which knows every behaviour, checks the rest.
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
