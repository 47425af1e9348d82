// Which blocks? Distances, shapes, the rings from which the board breaks, and tests on sets of blocks.
//
//     for (BlockObj* near : BlockAreaSystem::Around(here, 0, 1)) ...        // the neighbours
//     Blocks hit = BlockAreaSystem::GetBlockTakeActionArea(action->TargetArea, from, target, player);
//
// Distances count blocks; a least distance does not belong to the set, so -1 takes in the middle. Results keep the order
// of the board unless a name says otherwise.
#pragma once
#include "gamedata/match/AreaData.h"
#include "match/board/BlockObj.h"

class BlockManager;

ENUM(ActionAreaType, ActionAreaTarget, ActionAreaDamage)  // where it may be aimed; what it hits

namespace BlockAreaSystem {

void Init(BlockManager*);  // the present board; it has not shrunk
BlockManager* Board();

// Distances.
Blocks Around(const BlockObj&, std::int32_t min, std::int32_t max);
std::int32_t FindIndexRoundOfAround(const BlockObj& begin, const BlockObj& target);  // -1: beyond every ring
float Distance(const BlockObj&, const BlockObj&);  // on the ground, in blocks

// Shapes. `player` is who acts: areas that ask for his side ask for this one.
Blocks GetBlockTakeActionArea(const AreaData&, BlockObj& begin, BlockObj& target, const PlayingData* player);
Blocks GetBlockTakeActionArea(ActionData&, BlockObj& begin, BlockObj& target, ActionAreaType,
                              PlayingData& player);   // as the action's own hooks change it
Blocks Diraction(BlockObj& begin, BlockObj& target);  // the line, and both of its ends once more
Blocks Cross(const BlockObj& target, std::int32_t min, std::int32_t max);
Blocks Style(const BlockObj& target, std::string_view style);
Blocks Fore(const BlockObj& begin, const BlockObj& target, std::int32_t length);
Blocks Forward(BlockObj& begin, BlockObj& target, std::int32_t length);  // each block twice

// The rings, from the outside. The round grows when all of a ring is broken and blocks of the next one have been picked.
Blocks GetBlockBorder(std::int32_t round = -1);
Blocks GetBlockBorderisAvailableOnly();
double WholeBorder();  // how much of the outermost ring still holds, in per cent
Blocks GetRandomBorderSystemBrakeBlockRange(std::int32_t maxCount);
std::int32_t Round();
void AdvanceRound();  // such a pick was heard: every client counts alike
bool IsMinimunBreakBlock();
bool IsHaveBlockGrouping();
Blocks GetBlockOpenFrom(const BlockObj& origin);  // wherever else one can stand
Blocks GetBlockAvalibleForWarp(const BlockObj& origin);

// Sets.
const Blocks& All();
Blocks GetBlockAvalible();
Blocks GetBlockCanOpen();
Blocks OfType(const Blocks&, BlockType);
BlockObj* FindHex(float x, float y);
std::vector<CharacterObj*> FindCharacterInBlock(const Blocks&);  // of those who live, each once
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

// By chance.
void Shuffle(Blocks&);
BlockObj* FindRandomOnceBlockAvalible(bool ignore_notmove, bool ignore_environment);  // none when there is none
Blocks FindRandomOnceBlocksAvalible(std::int32_t count, bool ignore_notmove, bool ignore_environment);

}  // namespace BlockAreaSystem
