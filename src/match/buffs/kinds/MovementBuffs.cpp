// Buffs that act on walking: they extend or limit it, forbid it, or give it a price.
#include <algorithm>

#include "gamedata/heroes/AnimState.h"
#include "gamedata/match/ActionData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockDataEffect.h"
#include "match/buffs/BuffManager.h"
#include "match/buffs/PassiveManager.h"
#include "match/buffs/PlayerBuff.h"
#include "match/buffs/kinds/StartBuffs.h"
#include "match/effects/ActionDataManager.h"
#include "match/event/EventService.h"
#include "match/event/WalkType.h"
#include "match/hand/ActionStatus.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "match/view/MatchView.h"

using namespace BuffManager;
using Buff = Core::CoreBuff;

namespace {

// ---- speed: further, through players in the way

void HurtOnTheWay(const BuffData& buff, Buff::Walking& e) {
    // A walk that lacks either end has no direction to trace, so it hurts nobody.
    if (!e.begin || !e.target) return;
    // Only a row with a "damage" entry hurts the players between begin and target. The hits are
    // added to the event's formula, not carried out here, and the walker is left out.
    if (buff.Formula()["damage"].isHave)
        for (PlayingData* hit : BlockAreaSystem::PlayersOn(BlockAreaSystem::Diraction(*e.begin, *e.target)))
            if (hit != e.playing) e.formula.AddFormula(EventService::CreateEvent::Hit(e.playing, *hit, buff));
    if (!PassiveManager::isHave(PassiveAbility::SpeedDashPower, *e.playing)) return;
    // The ID of the target block goes along so that the caster handler in speed can find the block
    // and draw the sword effect there.
    e.formula.AddFormula("speeddashpower", e.target->ID);
    // This hit concerns only players standing on the target block. It comes from the walker's
    // passive and does not depend on the "damage" entry of the row.
    for (PlayingData* hit : BlockAreaSystem::PlayersOn({e.target}))
        if (hit != e.playing) e.formula.AddFormula(EventService::CreateEvent::Hit(e.playing, *hit, "speeddashpower", 1));
}

// The handlers keep the address of b, not a copy, so the BuffData has to stay where it is for as
// long as they can be called. The same holds for the other kinds below that capture row.
void speed(BuffData& b) {
    b.calculate.Buff.OnWalkDir = [row = &b](Buff::WalkDir& e) {
        BlockObj* home = e.playing->block();
        if (!home) return;
        const Blocks further = BlockAreaSystem::GetBlockTakeActionArea(AreaData(row->Formula()), *home, *home, e.playing);
        // The further blocks are appended to those already offered. Nothing is taken away, and a
        // block found both ways is listed twice.
        e.blocks.insert(e.blocks.end(), further.begin(), further.end());
    };
    b.calculate.Buff.OnWalking = [row = &b](Buff::Walking& e) { HurtOnTheWay(*row, e); };
    b.caster.Buff.OnWalking = [row = &b](Buff::Walking& e) {
        MatchView::Get().stage->DrawEffectOn("Eff_hideDash", *e.playing, 3);
        if (e.playing->isShowEffect()) MatchView::Get().stage->DrawEffectOn("Eff_turboDesh", *e.playing, 3);
        if (const auto& dash = e.formula["speeddashpower"]; dash.isHave)
            if (BlockObj* at = BlockObj::GetBlock(dash.ValueInt())) MatchView::Get().stage->DrawEffect("Eff_swordHit", *at, 3);
        // One walk uses the buff up. Removal comes last because the handler belongs to the buff's
        // own data.
        e.playing->buffs()->DesBuff(*row);
    };
}

// ---- walkingspace: only some of the blocks, the same ones for the whole turn

Blocks DrawSpace(const BuffData& buff, const Buff::WalkDir& e) {
    std::size_t count = e.blocks.size();
    // The share is rounded down and kept between nothing and all blocks: 10 blocks with a value of
    // 0.35 give 3, a value of 2 still gives 10, a negative one gives 0. A single block is not
    // reduced.
    if (count >= 2) count = std::min(count, std::size_t(std::max(buff.Formula()["value"].Value, 0.) * double(count)));
    Blocks shuffled = e.blocks, space;
    BlockAreaSystem::Shuffle(shuffled);
    // The holder's own block comes on top of the drawn ones, so staying is possible even when the
    // count is 0. It may also be among the drawn blocks, hence the filter for repeats at the end.
    if (BlockObj* home = e.playing->block(); home && home->BlockStatusData.isCanMoveMe()) space.push_back(home);
    space.insert(space.end(), shuffled.begin(), shuffled.begin() + std::ptrdiff_t(count));
    return BlockAreaSystem::Filter_NotRepeatBlock(space);
}

void walkingspace(BuffData& b) {
    b.calculate.Buff.OnWalkDir = [row = &b](Buff::WalkDir& e) {
        // The draw is random, so its result is written into the turn's Note under the ID of the
        // row. Later calls read it back instead of drawing again, and buffs with the same ID share
        // one draw.
        Service::Formula& note = TurnBaseManager::Get()->Note;
        if (note.GetTag(row->ID).empty())
            for (const BlockObj* block : DrawSpace(*row, e)) note.AddFormula(row->ID, block->ID).SetTag(row->ID);
        // Clearing has to wait until here, because DrawSpace picks from e.blocks.
        e.blocks.clear();
        for (const auto& entry : note.GetTag(row->ID))
            if (BlockObj* block = BlockObj::GetBlock(entry->ValueInt())) e.blocks.push_back(block);
    };
}

// ---- the holder stays in place

void SkipWalk(BuffData& b) {
    // Only the kind of walk changes; the blocks in the event are left as they are.
    b.calculate.Buff.OnWalkDir = [](Buff::WalkDir& e) { e.walk = std::int32_t(WalkType::skip); };
}

// Besides walking, the holder's action items are set to Skip. The end of the buff is left to
// StandardExpiry, unlike fly, which ends itself.
void stun(BuffData& b) {
    SkipWalk(b);
    b.caster.Buff.OnSeleteAction = [](Buff::SeleteAction& e) { e.actionItemStatus = std::int32_t(ActionItemStatus::Skip); };
    StandardExpiry(b);
}

// Up in the air the holder sees everybody, and everybody sees the holder.
void fly(BuffData& b) {
    SkipWalk(b);
    b.caster.Buff.OnCreating = [](Buff::Creating& e) {
        if (e.playing->character()) e.playing->character()->OnHide(false);
        if (e.playing->isSelf()) CharacterManager::OnViewBodyUnhideAllPlayer(true);
    };
    // The flight lasts until the holder's turn starts. The buff is removed before the ground is
    // checked, so that the block acts on somebody who has landed. A red zone block is passed over.
    b.caster.Buff.OnStartturn = [row = &b](Buff::Startturn& e) {
        e.playing->buffs()->DesBuff(*row);
        BlockObj* home = e.playing->block();
        // The ground affects the player again, if it is still there.
        if (home && !home->BlockStatusData.isRedZone) BlockDataEffect::CheckInEffect(*home, *e.playing);
    };
    b.caster.Buff.OnDes = [](Buff::Des& e) {
        CharacterObj* character = e.playing->character();
        if (!character) return;
        character->look->Anim(std::int32_t(AnimState::idle_main));
        if (e.playing->isSelf()) CharacterManager::OnComeDown();
        // OnHide follows 0.65 seconds after the idle animation starts, which leaves time for the
        // landing to be seen.
        ActionDataManager::After(0.65f, engine::Bound(character, [character] { character->OnHide(); }));
    };
}

void prison(BuffData& b) {
    // Only actions defined as movement lose their blocks; other actions keep their targets.
    b.calculate.Buff.OnActionDir = [](Buff::ActionDir& e) {
        if (e.action && e.action->isDefine(DefineType::movement)) e.blocks.clear();
    };
    b.caster.Buff.OnWalking = [row = &b](Buff::Walking& e) {
        if (e.begin != e.target) e.playing->buffs()->DesBuff(*row);  // something carried the holder away
    };
    // A hit frees the holder too, before StandardExpiry would.
    b.caster.Buff.OnHit = [row = &b](Buff::Hit& e) { e.playing->buffs()->DesBuff(*row); };
    StandardExpiry(b);
}

// ---- walking has its price

void energyleak(BuffData& b) {
    b.calculate.Buff.OnWalking = [row = &b](Buff::Walking& e) {
        if (e.begin == e.target) return;
        // The sign decides: a value of -10 takes 10 energy from the holder, while a positive value
        // is handed to the console, and only on the holder's own client.
        const std::int32_t change = row->Formula()["value"].ValueInt();
        if (change < 0) ActionDataManager::TakeEnergy(*e.playing, -change);
        if (e.playing->isSelf() && change > 0) MatchView::Get().console->Keep("energy", change, e.begin, [] {});
        PlayingData* maker = e.playing->buffs()->Maker(*row);
        // The passive is looked up on the maker of the buff, but the energy is the holder's. The
        // check follows the taking above, so a walk that spends the last energy can already bring
        // the additional buff.
        if (!maker || !PassiveManager::isHave(PassiveAbility::SupremeEnerygyLeak, *maker) || ActionDataManager::EnergyOf(*e.playing) > 0)
            return;
        if (const BuffData* more = ActionDataManager::BuffOf(PassiveAbility::SupremeEnerygyLeak))
            e.formula.AddFormula(EventService::CreateEvent::AddBuff(maker, *e.playing, *more));
    };
    StandardExpiry(b);
}

// It reveals holders who move.
void huntermark(BuffData& b) {
    b.caster.Buff.OnWalking = [row = &b](Buff::Walking& e) {
        // The hit has no attacker and a value of 0. Begin and target are not compared here, so a
        // walk that ends where it began triggers the mark as well.
        e.formula.AddFormula(EventService::CreateEvent::Hit(nullptr, *e.playing, "huntermark", 0));
        e.playing->buffs()->DesBuff(*row);
        if (e.target) MatchView::Get().stage->DrawEffect("Eff_SmokeCon", *e.target, 2);
    };
    StandardExpiry(b);
}

}  // namespace

// Pairs each effect with the function that puts its handlers on a BuffData. The functions are
// local to this unit, so a new kind has no effect until it gets a line here.
void StartMovementBuffs() {
    AddBinder(BuffEffect::speed, speed);
    AddBinder(BuffEffect::walkingspace, walkingspace);
    AddBinder(BuffEffect::stun, stun);
    AddBinder(BuffEffect::fly, fly);
    AddBinder(BuffEffect::prison, prison);
    AddBinder(BuffEffect::energyleak, energyleak);
    AddBinder(BuffEffect::huntermark, huntermark);
}
