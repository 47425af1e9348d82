/*
 * Works out whether a player may use an action by asking two sources in turn, the player's buffs
 * and the block under them, through one event each. The larger number wins, so 1 from the buffs
 * and 2 from the block give Block.
 */
#include "match/hand/ActionStatus.h"

#include "match/ArenaManager.h"
#include "match/buffs/PlayerBuff.h"
#include "match/effects/core/Contexts.h"
#include "match/player/PlayingData.h"

ActionItemStatus ActionStatus::CalCastActionStatus(PlayingData& player, ActionData& action) {
    if (!ArenaManager::isReady || !player.buffs()) return ActionItemStatus::None;
    Core::CoreBuff::SeleteAction buff(&player);
    buff.action = &action;
    buff.CallEvent(Core::Call::caster);
    std::int32_t status = buff.actionItemStatus;
    if (player.block()) {
        Core::CoreEnvironment::SeleteAction here(player.block());
        here.action = &action;
        here.CallEvent(Core::Call::caster);
        status = std::max(status, here.actionItemStatus);
    }
    if (player.buffs()->IsAffect(Affect::skipAction)) return ActionItemStatus::Skip;
    // Silence turns even None or Recommend into Block, but leaves a Skip.
    if (player.buffs()->IsAffect(Affect::silent) && status != std::int32_t(ActionItemStatus::Skip)) return ActionItemStatus::Block;
    return ActionItemStatus(status);
}
