/*
 * Gives a player the buff of the quicksand or pond they step into, and takes it away when they
 * step out, along with the pond's snorkel, splash and push. Neither direction remembers the buff:
 * both look it up again in the block data, so entry and exit must see the same effects and data on
 * the block to cancel out.
 */
#include "match/board/BlockDataEffect.h"

#include "match/board/BlockObj.h"
#include "match/buffs/PlayerBuff.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

namespace {

// Every quicksand gives the buff of the first one in the table.
BuffData* QuicksandBuff() {
    const BlockData* first = BlockData::GetBlockData(BlockType::Quicksand);
    return first ? BuffData::GetBuffDataData(first->Formula()["buffID"].Text) : nullptr;
}
BuffData* PondBuff(const BlockObj& block) { return BuffData::GetBuffDataData(block.BlockData()->Formula()["buffID"].Text); }

}  // namespace

void BlockDataEffect::CheckInEffect(BlockObj& block, PlayingData& player) {
    if (player.isSelf()) MatchView::Get().console->Refresh();
    if (block.BlockStatusData.isHaveBlockEffect(BlockEffect::quicksand))
        if (BuffData* buff = QuicksandBuff()) player.buffs()->AddBuff(*buff, nullptr);
    // Quicksand alone ends here; what follows is for ponds, and a block with both effects gives
    // both buffs.
    if (!block.BlockStatusData.isHaveBlockEffect(BlockEffect::pond)) return;
    block.look->Snorkel(true);
    MatchView::Get().stage->DrawEffect("Eff_waterSplash", block, 3);
    if (CharacterObj* character = player.character()) character->OnPushToObject(true);
    if (BuffData* buff = PondBuff(block)) player.buffs()->AddBuff(*buff, nullptr);
}

void BlockDataEffect::CheckOutEffect(BlockObj& block, PlayingData& player) {
    if (player.isSelf()) MatchView::Get().console->Refresh();
    if (block.BlockStatusData.isHaveBlockEffect(BlockEffect::quicksand))
        if (BuffData* buff = QuicksandBuff()) player.buffs()->DesBuff(*buff);
    if (!block.BlockStatusData.isHaveBlockEffect(BlockEffect::pond)) return;
    // Another character still in the pond keeps the snorkel up, unless the block is red zone. The
    // leaver counts too while Characters() lists them.
    if (block.Characters().empty() || block.BlockStatusData.isRedZone) block.look->Snorkel(false);
    if (CharacterObj* character = player.character()) character->OnPushToObject(false);
    if (BuffData* buff = PondBuff(block)) player.buffs()->DesBuff(*buff);
}
