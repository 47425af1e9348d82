/*
 * Switches the numbers over a match's blocks on or off. The labels in the scene are the only
 * state: if a node with the shared name exists, those nodes are destroyed, otherwise each block
 * whose node is found gets a new label. Without an arena nothing happens.
 */
#include "devconsole/BlockTools.h"

#include "core/NumberText.h"
#include "engine/Template.h"
#include "engine/widgets/Label.h"
#include "foundation/scene/GameObj.h"
#include "match/ArenaManager.h"
#include "match/board/BlockManager.h"

void BlockTools::OpenBlockIndex() {
    constexpr const char* sign = "BlockIndex";
    if (!ArenaManager::Instant) return;
    if (engine::FindNode(sign)) {
        for (engine::Node* each : engine::GetActiveNodes())
            if (each->name == sign) engine::Destroy(each);
        return;
    }
    for (const BlockObj* block : ArenaManager::Instant->board()->blocks()) {
        engine::Node* node = engine::FindNode("block " + std::to_string(block->ID));
        if (!node) continue;  // the block has broken off
        const auto* source = engine::Load<engine::Template>("Prefabs/System/cmd/BlockIndex");
        engine::Node* numbers = Service::GameObj::CreatedPerfabReference(source->GetRoot(), node);
        // The next call finds the labels by this name; without it they would stay and get a second
        // set on top.
        numbers->name = sign;
        numbers->FindBelow("id")->Get<engine::Label>()->text = std::to_string(block->ID);
        numbers->FindBelow("place")->Get<engine::Label>()->text =
            core::NumberText(block->HexPosition.x) + ',' + core::NumberText(block->HexPosition.y);
    }
}
