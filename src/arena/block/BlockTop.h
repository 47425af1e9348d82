// What grows on a block. Some tops change its shape: a pond has a hollow.
#pragma once
#include "engine/Node.h"
#include "engine/draw/MeshRenderer.h"

class BlockTop : public engine::Behaviour {
public:
    std::vector<engine::Asset<engine::Mesh>> bodies;  // by terrain, replace the flat block; none: it stays
    engine::OptionalRef<engine::MeshRenderer> growth;  // the plants on it, if their colours depend on the terrain
    std::vector<engine::Asset<engine::Mesh>> growths;
    float lower = 0;                    // how much lower it lies than other tops
    std::vector<float> shares;          // for each node below it: the share of blocks that show it

    // Blocks look a little different from one another, but each always looks the same.
    void Vary(std::uint32_t chance) {
        for (std::size_t i = 0; i < shares.size(); ++i) {
            chance = (chance ^ chance >> 13) * 0x5bd1e995u;
            if (engine::Node* node = GetNode()->GetChild(i)) node->SetActive(float(chance >> 8 & 1023) < shares[i] * 1023);
        }
    }

    FIELDS_AFTER(engine::Behaviour, bodies, growth, growths, lower, shares);
};
