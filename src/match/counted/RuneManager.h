// Runes: small finds that glitter near the edge, for the local player only. Each client rolls, sees and collects its
// own; they never reach the room.
//
//     RuneManager::Init();      // once the board is built: from then on each of the player's turns may bring one
#pragma once
#include <cstdint>
#include <vector>

#include "gamedata/store/StoreArena.h"
#include "match/view/BlockLook.h"

struct ActionData;
class BlockObj;
namespace ItemBag {
struct ItemBagData;
}

namespace RuneManager {

using RuneType = StoreArena::RuneStyle::RuneType;

struct RuneData {
    RuneType runeType = RuneType::None;
    BlockObj* block = nullptr;
    ItemBag::ItemBagData* Pocket = nullptr;  // the pocket item whose bag this is
    ActionData* actionData = nullptr;
    std::int32_t Amount = 0;                 // of energy
    BlockLook::RuneWays keep;                // what collects it
};

void Init();
const std::vector<RuneData>& Runes();  // that lie on the board
void OnCreatedRune(RuneData);          // replaces a rune on the same block

}  // namespace RuneManager
