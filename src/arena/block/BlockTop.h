// What grows on a block. Some tops change its shape: a pond has a hollow.
#pragma once
#include "engine/Node.h"
#include "engine/draw/MeshRenderer.h"

class BlockTop : public engine::Behaviour {
public:
    std::vector<engine::Asset<engine::Mesh>> bodies;  // in place of the flat block, on each terrain; none: it stays
    engine::OptionalRef<engine::MeshRenderer> growth;  // what stands on it, if that has other colours on each terrain
    std::vector<engine::Asset<engine::Mesh>> growths;
    float lower = 0;                    // it lies so much lower than others
    std::vector<float> shares;          // of the nodes below it: how many blocks have the first, the second ..

    // Every block looks a little different, and always alike.
    void Vary(std::uint32_t chance) {
        for (std::size_t i = 0; i < shares.size(); ++i) {
            chance = (chance ^ chance >> 13) * 0x5bd1e995u;
            if (engine::Node* node = GetNode()->GetChild(i)) node->SetActive(float(chance >> 8 & 1023) < shares[i] * 1023);
        }
    }

    FIELDS_AFTER(engine::Behaviour, bodies, growth, growths, lower, shares);
};
