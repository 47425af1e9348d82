// Builds animations from texts: clips for screens and objects, and the charts of state animators.
//
//     content/clips/*.txt         clips/menu-in.clip        written like those of critters, but for nodes; see docs/motion.md
//     content/charts/avatar.txt   charts/avatar.chart
#pragma once
#include "builder/Step.h"

namespace builder {

class MotionStep : public Step {
public:
    std::string Name() const override { return "motion"; }
    int Version() const override { return 1; }
    std::vector<Job> Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) override;
};

}  // namespace builder
