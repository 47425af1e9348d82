/*
 * Answers the rules' questions about a block from its flags, its type, its environment entries and
 * the room record. Apart from the flags, which BlockObj sets, nothing is stored here: answers are
 * worked out at each call and follow a changed type or entry.
 */
#include "match/board/BlockStatusData.h"

#include "gamedata/match/ActionData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockObj.h"

bool BlockStatusData::isHaveBlockEffect(BlockEffect effect) const { return m_block.BlockData() && m_block.BlockData()->isHave(effect); }

// A broken block has no effects here, even if its type or entries still list some;
// isHaveBlockEffect makes no such test.
bool BlockStatusData::isHaveBlockAndEvirionmentEffect(BlockEffect effect) const {
    if (isRedZone) return false;
    return isHaveBlockEffect(effect) || std::ranges::any_of(m_block.EnvironmentInBlock.GetEnvironmentData(),
                                                            [effect](const auto* e) { return e->isHaveBlockEffect(effect); });
}
bool BlockStatusData::isHaveBlockAndEvirionmentEffect(const std::vector<BlockEffect>& any) const {
    return std::ranges::any_of(any, [this](BlockEffect e) { return isHaveBlockAndEvirionmentEffect(e); });
}
bool BlockStatusData::isHaveEvirionmentCallEffect(CallEffect effect) const {
    return std::ranges::any_of(m_block.EnvironmentInBlock.GetEnvironmentData(),
                               [effect](const auto* e) { return e->CallEffect == effect; });
}

// Unhide beats hide: one entry with unhide reveals characters on ground that hides them.
bool BlockStatusData::isHide() const {
    return !isRedZone && !isHaveBlockAndEvirionmentEffect(BlockEffect::unhide) && isHaveBlockAndEvirionmentEffect(BlockEffect::hide);
}
bool BlockStatusData::isType(BlockType type) const { return m_block.BlockData() && m_block.BlockData()->BlockType == type; }
bool BlockStatusData::isBorder() const { return std::ranges::count(BlockAreaSystem::GetBlockBorderisAvailableOnly(), &m_block) > 0; }
bool BlockStatusData::isFlagWinner() const {
    return std::ranges::any_of(m_block.EnvironmentInBlock.GetEnvironmentData(),
                               [](const auto* e) { return e->SummonType == SummonType::flagwinner; });
}
OpeningBlockRewardType BlockStatusData::openingBlockReward() const {
    return OpeningBlockRewardType(m_block.RoomBlockData.OpeningBlockReward.Int());
}

// Only three kinds of action can be refused, each by its own effect. A broken block reports no
// effects and therefore passes, so breakage has to be tested separately.
bool BlockStatusData::isActionCanSelect(const ActionData& action) const {
    switch (action.ActionType) {
        case ActionType::Atk: return !isHaveBlockAndEvirionmentEffect(BlockEffect::unAtk);
        case ActionType::Buff: return !isHaveBlockAndEvirionmentEffect(BlockEffect::unBuff);
        case ActionType::Ward: return !isHaveBlockAndEvirionmentEffect(BlockEffect::unWard);
        default: return true;
    }
}
