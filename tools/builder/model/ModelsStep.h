// Makes meshes and clips from the recipes in content/models/.
//
//     models/critters/fox/bare.mesh, models/critters/fox/knight.mesh   each critter in each costume
//     models/blocks/lawn.mesh, models/items/bomb.mesh                  everything else, by the folder of its recipe
//     clips/hello.clip
//
// Beside each mesh for matches, there are finer ones for menus and portraits: knight.menu.mesh, knight.portrait.mesh.
#pragma once
#include "builder/Step.h"

namespace builder {

class ModelsStep : public Step {
public:
    std::string Name() const override { return "models"; }
    int Version() const override { return 3; }
    std::vector<Job> Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) override;
};

}  // namespace builder
