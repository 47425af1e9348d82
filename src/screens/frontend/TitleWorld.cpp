/*
 * Builds an island of hexagonal blocks when the behaviour wakes. Wake numbers the lines of the
 * drawing, PutRow turns the letters of a line into positions and models, and Put creates a node
 * with a mesh for each model.
 */
#include "screens/frontend/TitleWorld.h"

#include <cstdlib>

#include "engine/Scene.h"
#include "engine/draw/MeshRenderer.h"

namespace {

// Rows of hexagons interlock, so they lie closer than the blocks in a row: 2 * 0.866 = 1.732.
constexpr float width = 2, depth = 1.732f;  // from block to block

const char* PartOf(char kind) {
    switch (kind) {
        case 'f': return "_flowers";
        case 'o': return "_pond";
        case 's': return "_sand";
        case 'g': return "_grass";
        default: return "_lawn";
    }
}

// Always the same island: small steps that look like chance.
std::uint32_t Chance(int column, int row) {
    std::uint32_t h = std::uint32_t(column * 73856093) ^ std::uint32_t(row * 19349663);
    h = (h ^ h >> 13) * 0x5bd1e995u;
    return h ^ h >> 15;
}

}  // namespace

void TitleWorld::Wake() {
    // The last line is row 0, the nearest: of five lines, rows[0] becomes row 4.
    for (std::size_t i = 0; i < rows.size(); ++i) PutRow(int(rows.size() - i) - 1, rows[i]);
}

void TitleWorld::PutRow(int row, const std::string& text) {
    char* blocks = nullptr;
    // strtol leaves blocks at the first character after the number. For "-3 ..o.s" the pond is
    // letter 2 and lands in column -1.
    const long first = std::strtol(text.c_str(), &blocks, 10);
    while (*blocks == ' ' || *blocks == ':') ++blocks;
    for (int i = 0; blocks[i]; ++i) {
        const int column = int(first) + i;
        const char kind = blocks[i];
        if (kind == '_') continue;
        // Odd rows are shifted by half a block to fit into the gaps. Turns by multiples of 60
        // degrees keep the hexagons' edges aligned.
        const float x = width * (float(column) + (row % 2 ? 0.5f : 0)), z = depth * float(row);
        // The first row lies lower, to show that the heroes stand on thick blocks.
        const float y = row > 1    ? float(int(Chance(column, row) % 7) - 3) * 0.06f
                        : row == 0 ? -0.42f
                                   : 0,
                    yaw = float(60 * (Chance(column, row) % 6));
        Put(terrain + PartOf(kind), x, y, z, yaw);
        Put(terrain + "_root", x, y, z, yaw);
        // Tall grass and stones are laid over the ground block; 'r' itself gets a lawn from
        // PartOf.
        if (kind == 'g') Put(terrain + "_tallgrass", x, y, z, yaw);
        if (kind == 'r') Put(terrain + "_stones", x, y, z, yaw);
    }
}

void TitleWorld::Put(const std::string& model, float x, float y, float z, float yaw) {
    engine::Node* node = engine::CreateNode(model, GetNode());
    node->SetLocalPosition({x, y, z});
    node->SetLocalEuler({0, yaw, 0});
    auto* block = node->Add<engine::MeshRenderer>();
    block->mesh = engine::Asset<engine::Mesh>("models/blocks/" + model);
    block->castsShadow = false;
}
