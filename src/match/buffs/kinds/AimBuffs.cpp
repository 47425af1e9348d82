// Buffs that change what their holder chooses: where to walk, whom to aim at, what to use.
//
// Choices are changed on the client that makes them, before they are sent. No other client draws random numbers for them.
#include <algorithm>

#include "engine/Random.h"
#include "match/board/BlockAreaSystem.h"
#include "match/buffs/BuffManager.h"
#include "match/buffs/PlayerBuff.h"
#include "match/buffs/kinds/StartBuffs.h"
#include "match/event/WalkType.h"
#include "match/hand/ActionStatus.h"
#include "match/player/PlayingData.h"

using namespace BuffManager;

namespace {

// The holder stumbles to any block within reach.
void StumbleOnWalk(BuffData& b) {
    b.caster.Buff.OnWalkDir = [](Core::CoreBuff::WalkDir& e) {
        if (WalkType(e.walk) == WalkType::normal && !e.blocks.empty()) e.blockSelection = engine::AnyOf(e.blocks);
    };
}
// The holder hits any block that could be aimed at; without one, nothing happens.
void MissTarget(BuffData& b) {
    b.caster.Buff.OnActionDir = [](Core::CoreBuff::ActionDir& e) { e.blockSelection = engine::AnyOf(e.blocks); };
}

void beer(BuffData& b) {
    StumbleOnWalk(b);
    StandardExpiry(b);
}
void dizzy(BuffData& b) {
    MissTarget(b);
    StandardExpiry(b);
}
void blind(BuffData& b) {
    MissTarget(b);
    StumbleOnWalk(b);
    StandardExpiry(b);
}

// Only blocks of one type can be aimed at, including those that nobody else may choose.
void actionspacetype(BuffData& b) {
    b.calculate.Buff.OnActionDir = [row = &b](Core::CoreBuff::ActionDir& e) {
        e.ignoreBlocks.clear();
        e.blocks = BlockAreaSystem::Filter(e.blocks, [type = row->Formula()["blockID"].Text](const BlockObj& block) {
            return block.BlockData() && block.BlockData()->ID == type;
        });
    };
}

// No card works, until the smoke is washed off.
void silent(BuffData& b) {
    const auto wash = [row = &b](PlayingData& player, const BlockObj* at) {
        if (at && at->BlockStatusData.isType(BlockType::Pond)) player.buffs()->DesBuff(*row);
    };
    b.caster.Buff.OnCreating = [wash](Core::CoreBuff::Creating& e) { wash(*e.playing, e.playing->block()); };
    b.caster.Buff.OnWalking = [wash](Core::CoreBuff::Walking& e) { wash(*e.playing, e.target); };
    b.caster.Buff.OnSeleteAction = [](Core::CoreBuff::SeleteAction& e) {
        e.actionItemStatus = std::max(e.actionItemStatus, std::int32_t(ActionItemStatus::Block));
    };
    StandardExpiry(b);
}

}  // namespace

void StartAimBuffs() {
    AddBinder(BuffEffect::beer, beer);
    AddBinder(BuffEffect::dizzy, dizzy);
    AddBinder(BuffEffect::blind, blind);
    AddBinder(BuffEffect::actionspacetype, actionspacetype);
    AddBinder(BuffEffect::silent, silent);
}
