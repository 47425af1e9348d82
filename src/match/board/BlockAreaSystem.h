// Selects blocks: by distance, by shape, by the rings in which the board breaks, and by filters on sets of blocks.
//
//     for (BlockObj* near : BlockAreaSystem::Around(here, 0, 1)) ...        // the neighbours
//     Blocks hit = BlockAreaSystem::GetBlockTakeActionArea(action->TargetArea, from, target, player);
//
// Distances count blocks. The minimum itself is not included, so -1 includes the middle. Results keep the order of the board
// unless a function's name says otherwise.
#pragma once
#include "gamedata/match/AreaData.h"
#include "match/board/BlockObj.h"

class BlockManager;

ENUM(ActionAreaType, ActionAreaTarget, ActionAreaDamage)  // where it may be aimed; what it hits

namespace BlockAreaSystem {

void Init(BlockManager*);  // the current board, which has not shrunk yet
BlockManager* Board();

// Distances.
Blocks Around(const BlockObj&, std::int32_t min, std::int32_t max);
std::int32_t FindIndexRoundOfAround(const BlockObj& begin, const BlockObj& target);  // -1: beyond every ring
float Distance(const BlockObj&, const BlockObj&);  // on the ground, in blocks

// Shapes. `player` is the acting player: areas that are limited to a team take this player's.
Blocks GetBlockTakeActionArea(const AreaData&, BlockObj& begin, BlockObj& target, const PlayingData* player);
Blocks GetBlockTakeActionArea(ActionData&, BlockObj& begin, BlockObj& target, ActionAreaType,
                              PlayingData& player);   // as the action's own hooks change it
// The blocks near the line, then both of its ends: they count even if `begin` is the target. On longer lines they appear twice.
Blocks Diraction(BlockObj& begin, BlockObj& target);
Blocks Cross(const BlockObj& target, std::int32_t min, std::int32_t max);
Blocks Style(const BlockObj& target, std::string_view style);
Blocks Fore(const BlockObj& begin, const BlockObj& target, std::int32_t length);
Blocks Forward(BlockObj& begin, BlockObj& target, std::int32_t length);  // from the target on; blocks between the ends twice

// The rings, from the outside. The round goes up when a whole ring is broken and blocks of the next one have been picked.
Blocks GetBlockBorder(std::int32_t round = -1);
Blocks GetBlockBorderisAvailableOnly();
double WholeBorder();  // how much of the outermost remaining ring is unbroken, in per cent
Blocks GetRandomBorderSystemBrakeBlockRange(std::int32_t maxCount);
std::int32_t Round();
void AdvanceRound();  // every client calls this when such a pick arrives, so that all count alike
bool IsMinimunBreakBlock();
bool IsHaveBlockGrouping();
Blocks GetBlockOpenFrom(const BlockObj& origin);  // all other blocks that can be walked to
Blocks GetBlockAvalibleForWarp(const BlockObj& origin);

// Sets.
const Blocks& All();
Blocks GetBlockAvalible();
Blocks GetBlockCanOpen();
Blocks OfType(const Blocks&, BlockType);
BlockObj* FindHex(float x, float y);
std::vector<CharacterObj*> FindCharacterInBlock(const Blocks&);  // of living players, each once
std::vector<PlayingData*> PlayersOn(const Blocks&);              // the same, as players
bool isHaveCharacterInBlock(const Blocks&);
bool isHaveBlock(const BlockObj*, const Blocks&);

template <class Test> Blocks Filter(const Blocks& blocks, Test test) {
    Blocks kept;
    for (BlockObj* b : blocks)
        if (test(*b)) kept.push_back(b);
    return kept;
}
Blocks Filter_IgnoreRedZone(const Blocks&);
Blocks Filter_CanOpen(const Blocks&);
Blocks Filter_CanMove(const Blocks&);
Blocks Filter_NotEnvironment(const Blocks&);
Blocks Filter_NotCharacter(const Blocks&);
Blocks Filter_NotBlockEffect(const Blocks&, const std::vector<BlockEffect>&);
Blocks Filter_NotRepeatBlock(const Blocks&);
Blocks Filter_Intersection(const Blocks&, const Blocks&);
Blocks Filter_DiCut(const Blocks&, const Blocks& without);
Blocks Filter_NearestSorting(const BlockObj& near, const Blocks&);

// Random picks.
void Shuffle(Blocks&);
BlockObj* FindRandomOnceBlockAvalible(bool ignore_notmove, bool ignore_environment);  // null if no block fits
Blocks FindRandomOnceBlocksAvalible(std::int32_t count, bool ignore_notmove, bool ignore_environment);

}  // namespace BlockAreaSystem
