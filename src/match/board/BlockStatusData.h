// The state of a block, as the rules ask for it.
#pragma once
#include <vector>

#include "gamedata/match/BlockType.h"
#include "gamedata/match/EnvironmentData.h"
#include "match/room/PlayingRoom.h"

struct ActionData;
class BlockObj;

struct BlockStatusData {
    explicit BlockStatusData(BlockObj& b) : m_block(b) {}

    bool isRedZone = false;         // broken
    bool isReadyToRedZone = false;  // will break
    bool isCanSelect = false;

    bool isHaveBlockEffect(BlockEffect) const;  // of the ground alone
    bool isHaveBlockAndEvirionmentEffect(BlockEffect) const;
    bool isHaveBlockAndEvirionmentEffect(const std::vector<BlockEffect>& any) const;
    bool isHaveEvirionmentCallEffect(CallEffect) const;
    bool isHide() const;  // characters on this block are hidden
    bool isInvulnerable() const { return isHaveBlockAndEvirionmentEffect(BlockEffect::invulnerable); }
    bool isType(BlockType) const;
    bool isGrass() const { return isType(BlockType::Grass); }
    bool isCanOpen() const { return !isRedZone && !isType(BlockType::Rock); }  // by a player
    bool isCanSystemOpen() const { return !isRedZone; }
    bool isCanMoveMe() const { return !isRedZone && !isHaveBlockAndEvirionmentEffect(BlockEffect::notmove); }
    bool isBorder() const;
    bool isFlagWinner() const;
    OpeningBlockRewardType openingBlockReward() const;
    bool isActionCanSelect(const ActionData&) const;

private:
    BlockObj& m_block;
};
