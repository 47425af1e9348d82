// The pit opens under the first player on it, and holds those who fall in until they walk out or it closes. Some makers
// put spikes into it. Its buff has its rules here too, since neither works alone.
#include "gamedata/match/ActionData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/EnvironmentManager.h"
#include "match/board/EnvironmentObj.h"
#include "match/buffs/BuffManager.h"
#include "match/buffs/PassiveManager.h"
#include "match/buffs/PlayerBuff.h"
#include "match/buffs/environments/StartEnvironments.h"
#include "match/effects/ActionDataManager.h"
#include "match/event/EventKey.h"
#include "match/event/EventService.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace EnvironmentManager;
using Environment = Core::CoreEnvironment;
using Buff = Core::CoreBuff;

namespace {

using EventService::CreateEvent::EnvironmentsDes;

EnvironmentObj* PitOn(const BlockObj& block) { return block.EnvironmentInBlock.GetParentEnvironmentObj(CallEffect::pitfalltrap); }
// Its turns count from when it opens. They are stored in the room, so a client that comes back finds it open.
bool IsOpen(const EnvironmentData& row, const BlockObj& block) {
    return PitOn(block) && block.EnvironmentInBlock.GetEnvironmentPlayingData(row)->isHaveArg(EventKey::duration);
}

bool HasSpikes(const PlayingData* maker) { return maker && PassiveManager::isHave(PassiveAbility::TargetLocked, *maker); }

// Those on the block stand on this part of the pit, or on the ground again.
void SetupRamp(BlockObj& block, std::string_view part) {
    if (EnvironmentObj* pit = PitOn(block)) pit->look->CarryFigures(part);
    for (CharacterObj* character : block.Characters())
        if (!character->IsWalking()) character->look->Stand(block);
}

// A player who is already in it can't fall in again.
void Fall(const EnvironmentData& row, PlayingData& player, PlayingData* maker) {
    if (BuffData* buff = BuffOf(row); buff && player.buffs() && !player.buffs()->isHave(*buff)) player.buffs()->AddBuff(*buff, maker);
}
void LetGo(const EnvironmentData& row, PlayingData& player) {
    if (const BuffData* buff = BuffOf(row); buff && player.buffs()) player.buffs()->DesBuff(*buff);
}

void ShowOpen(EnvironmentObj& pit) {
    pit.look->ShowPart("Group_VFX", false);
    pit.look->ShowPart("pit", true);
    pit.look->ShowPart("SpikeVFX", HasSpikes(pit.playerMaker()));
}

void TriggerPitfall(EnvironmentData& row, BlockObj& block) {
    EnvironmentObj* pit = PitOn(block);
    if (!pit || IsOpen(row, block)) return;
    MatchView::Get().stage->DrawEffect("Eff_pitfallActivate", block, 3);
    MatchView::Get().stage->PlaySound("sfx_dig");
    ShowOpen(*pit);
    InitTimeOut(row, block);
    PlayingData* maker = pit->playerMaker();
    for (PlayingData* player : BlockAreaSystem::PlayersOn({&block})) Fall(row, *player, maker);
    block.onCutGrass(BlockObj::CutType::Cut);
}

// A walk that ends where it begins leads neither out of the pit nor into it.
constexpr std::string_view staying = "staysinpit";
bool IsStaying(const Environment::CheckOut& e) {
    const Service::Formula::Entry to = e.formula.GetFormula(EventKey::blockID, EventKey::walk);
    return to->isHave && to->ValueInt() == e.block->ID;
}

void pitfalltrap(EnvironmentData& row) {
    row.calculate.Environment.OnEndturn = [row = &row](Environment::Endturn& e) {
        if (IsOpen(*row, *e.block)) TimeOut(Core::Call::calculate, *row, *e.block, e.formula);
    };

    row.caster.Environment.OnCreating = [row = &row](Environment::Creating& e) {
        if (!e.environmentObj) return;
        SetupRamp(*e.block, "CharacterStand");
        e.environmentObj->OnDes = [pit = e.environmentObj] {
            pit->look->CarryFigures({});
            for (CharacterObj* character : pit->block.Characters())
                if (!character->IsWalking()) character->look->Stand(pit->block);
        };
        if (IsOpen(*row, *e.block)) ShowOpen(*e.environmentObj);
        else if (BlockAreaSystem::isHaveCharacterInBlock({e.block})) TriggerPitfall(*row, *e.block);
    };
    EnvironmentManager::GoWhenOpened(row);
    row.caster.Environment.OnHit = [row = &row](Environment::Hit& e) { DestoryOnHitAction(*row, e); };
    row.caster.Environment.OnCheckIn = [row = &row](Environment::CheckIn& e) {
        TriggerPitfall(*row, *e.block);
        if (e.playing && !e.formula[staying].isHave) Fall(*row, *e.playing, e.block->EnvironmentInBlock.GetPlayerMaker(*row));
    };
    row.caster.Environment.OnCheckOut = [row = &row](Environment::CheckOut& e) {
        if (IsStaying(e)) e.formula.AddFormula(staying, true);
        else LetGo(*row, *e.playing);
    };
    row.caster.Environment.OnEndturn = [row = &row](Environment::Endturn& e) {
        if (!IsOpen(*row, *e.block)) return;
        TimeOut(Core::Call::caster, *row, *e.block, e.formula, [&] {
            for (PlayingData* player : BlockAreaSystem::PlayersOn({e.block})) LetGo(*row, *player);
            SetupRamp(*e.block, {});
        });
    };
}

// ---- the buff of those who sit in it

void pitfallbuff(BuffData& row) {
    row.calculate.Buff.OnCreating = [row = &row](Buff::Creating& e) {
        PlayingData* maker = e.maker ? e.maker : e.playing->buffs()->Maker(*row);
        if (HasSpikes(maker)) e.formula.AddFormula(EventService::CreateEvent::Hit(e.maker, *e.playing, row->ID, 1));
    };
    row.calculate.Buff.OnActionDir = [](Buff::ActionDir& e) {
        if (e.action && e.action->isDefine(DefineType::movement)) e.blocks.clear();
    };
    row.caster.Buff.OnCreating = [](Buff::Creating& e) {
        BlockObj* home = e.playing->block();
        if (!home) return;
        SetupRamp(*home, "SinkPosition");
        home->look->GrassHiding(false);
    };
    row.caster.Buff.OnWalking = [row = &row](Buff::Walking& e) {
        if (e.begin != e.target) e.playing->buffs()->DesBuff(*row);
    };
    BuffManager::StandardExpiry(row);
    row.caster.Buff.OnDes = [row = &row](Buff::Des& e) {
        if (BlockObj* home = e.playing->block(); home && e.buffData == row) SetupRamp(*home, {});
    };
}

}  // namespace

void StartPitfallTrap() {
    AddBinder(CallEffect::pitfalltrap, pitfalltrap);
    BuffManager::AddBinder(BuffEffect::pitfalltrap, pitfallbuff);
}
