// Renders the recipes in content/sounds/ to sound files:
//
//     SfxPlaylist/coin.ogg                  each effect; further takes are hit_2, hit_3 ..
//     SfxPlaylist/music/arena_calm_1.ogg    each part of each song
#pragma once
#include "builder/Step.h"

namespace builder {

class SoundsStep : public Step {
public:
    std::string Name() const override { return "sounds"; }
    int Version() const override { return 2; }
    std::vector<Job> Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) override;
};

}  // namespace builder
