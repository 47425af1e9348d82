/*
 * Picks an action with its target, and a block to walk to, for one simulated player by scoring
 * outcomes in tenths of a heart. Choose merges cards, then hands the possible actions to Consider,
 * which gets blocks from Targets and their value from Weigh. Weigh lets the match's rules
 * calculate the action and sums the records that come back; the highest total ends up in `best`.
 * Walk scores blocks on its own. All of them share the list of opponents, which is taken once,
 * when the Thinker is built.
 */
#include "balance/Thinker.h"

#include <algorithm>
#include <cmath>

#include "balance/Wishes.h"
#include "engine/Random.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/MergeActionData.h"
#include "gamedata/match/PlayModeData.h"
#include "match/board/BlockManager.h"
#include "match/board/EnvironmentObj.h"
#include "match/bots/BotData.h"
#include "match/buffs/PlayerBuff.h"
#include "match/event/EventKey.h"
#include "match/event/FormulaAdjustment.h"
#include "match/event/TakeAction.h"
#include "match/hand/ActionStatus.h"
#include "match/room/PlayingRoom.h"

namespace {

constexpr double never = -1e9;

bool IsSeen(const PlayingData& p) { return p.isAlive() && !p.localdata.isHide; }

// The value of a buff for its owner, in tenths of a heart.
double WorthOf(const BuffData& buff) {
    switch (buff.BuffEffect) {
        case BuffEffect::barrier:
        case BuffEffect::leafarmor: return 6;
        case BuffEffect::counter:
        case BuffEffect::absorb:
        case BuffEffect::voodoo: return 5;
        case BuffEffect::fly:
        case BuffEffect::freeabilityid:
        case BuffEffect::beetleforce: return 4;
        case BuffEffect::speed:
        case BuffEffect::lure: return 3;
        case BuffEffect::energybooster:
        case BuffEffect::dope:
        case BuffEffect::hawkeye: return 2.5;
        case BuffEffect::stun: return -7;
        case BuffEffect::overload: return -5;
        case BuffEffect::beer:
        case BuffEffect::prison: return -4;
        case BuffEffect::silent:
        case BuffEffect::dizzy:
        case BuffEffect::poison:
        case BuffEffect::pitfalltrap: return -3;
        case BuffEffect::energyleak:
        case BuffEffect::reduceregen:
        case BuffEffect::huntermark:
        case BuffEffect::blind: return -2;
        case BuffEffect::hunt: return -1.5;
        default: return buff.Addition == Addition::Negative ? -1 : 2;
    }
}
double WorthOf(const EnvironmentData& left) {
    switch (left.CallEffect) {
        case CallEffect::turretmachine: return 7;
        case CallEffect::demonward: return 5;
        case CallEffect::trap: return left.Formula()["damage"].ValueInt() > 0 ? 4.5 : 2.5;
        case CallEffect::firewall:
        case CallEffect::cricketstatue:
        case CallEffect::pitfalltrap: return 2.5;
        case CallEffect::checkinbuff:
        case CallEffect::oil:
        case CallEffect::smoke: return 2;
        default: return 1;
    }
}

}  // namespace

// Players without a block are left out, because the scoring dereferences block() of everyone in
// this list without a check.
std::vector<PlayingData*> Foes(const PlayingData& me) {
    std::vector<PlayingData*> foes = PlayingData::Ready();
    std::erase_if(foes, [&](const PlayingData* p) { return !p->isAlive() || p->isTeamOf(me) || !p->block(); });
    return foes;
}
int Steps(const BlockObj& from, const BlockObj& to) { return int(std::lround(BlockAreaSystem::Distance(from, to))); }

Thinker::Idea Thinker::Choose() {
    // Merging comes first, since it changes which cards the loop below finds and how many points
    // Spare can offer.
    Merge();
    for (ActionData* idle : PlayModeData::CurrentPlayModeData()->IdleItems()) Consider(*idle);
    Consider(*ActionData::GetActionIdle());
    for (const auto& [card, amount] : std::map(mind.bag)) Consider(*card);
    const int energy = me.stateData->EnergyCharge.Int();
    const bool isFree = me.buffs()->IsAffect(Affect::freeability);
    for (AbilityData* ability : mind.abilities) {
        // Energy that the player lacks can be paid by recycling cards. With 6 energy, an ability
        // for 9 lacks 3 and is considered if the whole bag recycles to at least 3. Under
        // freeability nothing is missing.
        const int missing = isFree ? 0 : std::max(ability->EnergyCharge - energy, 0);
        if (missing <= Spare()) Consider(*ability->action(), ability, missing);
    }
    return best;
}

// Returns the block with the highest score, the first one on a tie, or null if a buff forbids
// moving or no block is left.
BlockObj* Thinker::Walk() const {
    const BlockObj* flag = BlockObj::GetBlock(PlayingRoom::BlockFlagID.Int());
    const bool isFlagWinning = PlayingSetting::maxWinnerPoint() > 0;
    const Blocks around =
        BlockAreaSystem::Filter_IgnoreRedZone(BlockAreaSystem::Around(home, -1, PlayModeData::CurrentPlayModeData()->WalkArea()));
    Core::CoreBuff::WalkDir e(&me);
    e.blocks = around;
    e.CallEvent(Core::Call::calculate);
    if (me.buffs()->IsAffect(Affect::unmove)) return nullptr;
    BlockObj* to = nullptr;
    double most = never;
    for (BlockObj* block : BlockAreaSystem::Filter_CanMove(e.blocks)) {
        // If flag points win the match, each step away from the flag costs 3 and the flag itself
        // earns 60, so a block two steps away starts at -6. Otherwise only the flag counts, with
        // 5.
        double worth = !flag ? 0 : isFlagWinning ? -3. * Steps(*block, *flag) + (block == flag ? 60 : 0) : block == flag ? 5 : 0;
        if (block->BlockStatusData.isReadyToRedZone) worth -= 30;
        if (block->BlockStatusData.isBorder()) worth -= 2;
        if (block->BlockStatusData.isHide()) worth += 3;
        if (block->BlockStatusData.isHaveBlockAndEvirionmentEffect({BlockEffect::pond, BlockEffect::quicksand})) worth -= 4;
        for (const BlockObj* near : BlockAreaSystem::Around(*block, 0, 1))
            if (near->BlockStatusData.isHaveEvirionmentCallEffect(CallEffect::flytrap)) worth -= 15;
        for (const Mind::Rune& rune : mind.runes) worth += rune.blockID == block->ID ? (rune.kind == 2 ? 9 : 4) : 0;
        for (const EnvironmentObj* there : block->EnvironmentInBlock.EnvironmentObjs()) {
            // Harmful things count only if this player can see them, so a hidden trap doesn't keep
            // a thinking player away.
            if (there->ev.Addition == Addition::Negative && there->IsPlayerCanSee(me)) worth -= 15;
            if (there->ev.SummonType == SummonType::gameactivity && there->ev.Addition == Addition::Positive) worth += 10;
        }
        if (me.stateData->Hp.RemainPoint() < 2)
            for (const PlayingData* foe : foes) worth -= IsSeen(*foe) && Steps(*block, *foe->block()) < 3 ? 3 : 0;
        // This noise depends on the block and the turn, not on a random generator, so asking again
        // in the same turn gives the same noise. Block 5 in turn 2 gives 249053, hence 0.53, times
        // a care of 3 = 1.59.
        worth += double((block->ID * 7919 + PlayingRoom::TurnRunningNumber.Int() * 104729) % 100) / 100 * wishes.care;
        if (worth > most) {
            most = worth;
            to = block;
        }
    }
    return to;
}

// Each recipe merges at most once per call: one with three materials turns 7 cards into 4 and one
// output. Only the first material is looked up; the length of the list is the amount needed.
void Thinker::Merge() {
    for (const MergeActionData* merge : MergeActionData::MergeActionDatas.All()) {
        if (!wishes.isMerging) break;
        ActionData* material = ActionData::GetActionData(merge->Material_ActionIDs.front());
        ActionData* output = ActionData::GetActionData(merge->Output_ActionID);
        if (!material || !output || mind.bag[material] < int(merge->Material_ActionIDs.size())) continue;
        mind.bag[material] -= int(merge->Material_ActionIDs.size());
        ++mind.bag[output];
    }
    // The lookups above create entries with amount 0, and a merge can use up a card. Both must go,
    // because Choose considers every entry and WorthOfFinds counts them.
    std::erase_if(mind.bag, [](const auto& card) { return card.second < 1; });
}

int Thinker::Spare() const {
    int points = 0;
    for (const auto& [card, amount] : mind.bag) points += card->RecyclePoint * amount;
    return points;
}

void Thinker::Consider(ActionData& action, AbilityData* ability, int recycled) {
    const ActionItemStatus status = ActionStatus::CalCastActionStatus(me, action);
    if (status == ActionItemStatus::Block || status == ActionItemStatus::Skip) return;
    // An ability has to earn back its energy at 0.4 a point and the recycled points in full: 10
    // energy with 3 recycled costs 4 + 3 = 7.
    const double price = ability ? 0.4 * ability->EnergyCharge + recycled : 0;
    // Actions without an aim often have random targets, which are drawn again when they are used: one lucky draw would mislead.
    const int looks = action.ActionLenght.areaType == AreaType::single ? 12 : 1;
    Idea own;
    for (BlockObj* target : Targets(action)) {
        // The random part is drawn once for each target, outside the average, so repeated looks
        // don't smooth it away.
        double worth = engine::RandomUnit() * wishes.care - price;
        for (int i = 0; i < looks; ++i) worth += Weigh(action, *target) / looks;
        if (worth > own.worth) own = {&action, ability, target, recycled, worth};
    }
    if (own.target) ideas.push_back(own);
    if (own.worth > best.worth) best = own;
}

Blocks Thinker::Targets(ActionData& action) const {
    Blocks open = BlockAreaSystem::Board()->GetBlockAreaTakeAction(me, action).blocks;
    if (action.ActionType == ActionType::Buff && action.ActionTargetType == ActionTargetType::Onlyme)
        return home.BlockStatusData.isRedZone && !action.isIdle() ? Blocks() : Blocks{&home};
    if (action.ActionLenght.areaType == AreaType::single) return open;
    std::erase(open, &home);
    Blocks near;
    for (const PlayingData* foe : foes)
        if (IsSeen(*foe)) {
            if (BlockAreaSystem::isHaveBlock(foe->block(), open)) near.push_back(foe->block());
            Blocks beside = BlockAreaSystem::Filter_Intersection(BlockAreaSystem::Around(*foe->block(), 0, 1), open);
            BlockAreaSystem::Shuffle(beside);
            // After the shuffle these are two random neighbours at most, so one opponent adds no
            // more than three blocks to weigh.
            beside.resize(std::min(beside.size(), std::size_t(2)));
            near.insert(near.end(), beside.begin(), beside.end());
        }
    // With no visible opponent in reach, an attack aims at one random hiding place, and this guess
    // replaces the random block below.
    if (near.empty() && action.IsActionDamageAtkType())
        if (BlockObj* guess = engine::AnyOf(BlockAreaSystem::Filter_Intersection(Suspected(), open))) return {guess};
    if (near.empty() || action.ActionType == ActionType::Ward || action.ActionEffect == ActionEffect::Dig)
        if (BlockObj* any = engine::AnyOf(open)) near.push_back(any);
    return near;
}

// A recent hit goes before a sighting, even a newer one. In turn 10, a memory from turn 8 still
// counts and one from turn 7 doesn't; without either, the result is empty.
Blocks Thinker::Suspected() const {
    const BotData& memory = *me.localdata.botData;
    const int now = PlayingRoom::TurnRunningNumber.Int();
    const BlockObj* seen = memory.player_hit_turn >= now - 2      ? BlockObj::GetBlock(memory.player_hit_blockID)
                           : memory.player_unhide_turn >= now - 2 ? BlockObj::GetBlock(memory.player_unhide_blockID)
                                                                  : nullptr;
    if (!seen) return {};
    return BlockAreaSystem::Filter(BlockAreaSystem::Around(*seen, -1, 1),
                                   [](const BlockObj& b) { return !b.BlockStatusData.isRedZone && b.BlockStatusData.isHide(); });
}

double Thinker::Weigh(ActionData& action, BlockObj& target) {
    // Both queues are shared with the running match. They are emptied for this calculation and put
    // back after it, so that weighing an action doesn't change what waits in them.
    const auto queued = std::exchange(FormulaAdjustment::OtherFormulaCall, {});
    const auto removed = std::exchange(FormulaAdjustment::RemoveKeyFormulaCall, {});
    const Service::Formula event = EventRenderManager::TakeAction::Calculate(me, action, target);
    PlayerBuff::ForgetUses();
    FormulaAdjustment::OtherFormulaCall = queued;
    FormulaAdjustment::RemoveKeyFormulaCall = removed;
    double worth = 0;
    for (const auto& record : event.GetTag(EventKey::eventData)) worth += WorthOfRecord(*record, target);
    // Hidden opponents score 0 in WorthOfRecord, so a shot at a hiding place gets its value here.
    // With a Value of 1 and five places, a single-area action earns 10 / 5 = 2, others 8. The
    // target is one of the places, so the size isn't 0.
    if (const Blocks maybe = Suspected(); action.IsActionDamageAtkType() && BlockAreaSystem::isHaveBlock(&target, maybe))
        worth += 10. * action.Value * (action.TargetArea.areaType == AreaType::single ? 1. / double(maybe.size()) : 0.8);
    switch (action.ActionEffect) {
        case ActionEffect::Dig: return worth + WorthOfFinds() + WorthOfBreaking(target, event);
        case ActionEffect::Sword: return worth + (action.Formula["reward"].Status ? WorthOfFinds() + 2 : 0);
        case ActionEffect::Supplies: return worth + (me.stateData->EnergyCharge.Int() < 9 ? 2.5 * action.Value : 0);
        case ActionEffect::EatEv: return worth + 4;
        case ActionEffect::Thieve: return worth + (event["hitsteal"].isHave ? 4 : 0);
        case ActionEffect::Scanner: return worth + (std::ranges::none_of(foes, [](const auto* foe) { return IsSeen(*foe); }) ? 5 : 0);
        case ActionEffect::EMP: return worth + 2.5 * double(event.GetFormulas("emp").size());
        case ActionEffect::Wing: return worth + (home.BlockStatusData.isReadyToRedZone ? 8 : 1);
        default: return worth + (action.isIdle() || action.ID == "act_idle" ? 2 : 0);
    }
}

// Counts different cards, not copies. With three kinds a find is worth 6, or 2 when blocks run
// out; with four or more it is 3, or -1.
double Thinker::WorthOfFinds() const {
    const bool isRunningOut = BlockAreaSystem::GetBlockAvalible().size() < 16;  // digging destroys the last ground
    return (mind.bag.size() < 4 ? 6 : 3) - (isRunningOut ? 4 : 0);
}

double Thinker::WorthOfBreaking(const BlockObj& target, const Service::Formula& event) const {
    if (event["isHaveEnvironmentDestory"].Status) return 0;
    return 10. * double(std::ranges::count_if(foes, [&](const auto* foe) { return IsSeen(*foe) && foe->block() == &target; }));
}

double Thinker::WorthOfRecord(const Service::FormulaData& record, const BlockObj& target) {
    const PlayingData* hit = record.isHaveArg(EventKey::hitSeat) ? PlayingData::OfSeat(record.GetArg(EventKey::hitSeat).Int()) : nullptr;
    const bool isMine = hit && hit->isTeamOf(me);
    if (hit && !isMine && !IsSeen(*hit)) return 0;  // the player can't know
    const int hearts = hit ? hit->stateData->Hp.RemainPoint() : 0;  // every hit takes one, every heal restores one
    if (hit && record.isHaveArg(EventKey::heal)) {
        const bool isHurt = hit->stateData->Hp.CountPoint() > 0;
        return (isMine ? 1 : -1) * (isHurt ? hearts < 2 ? 12. : 8. : 0.);
    }
    if (hit && record.Name == EventKey::Header::hit) {
        if (record.isHaveArg("buffsteal")) return 4;
        if (!record.isHaveArg(EventKey::damage) || record.GetArg(EventKey::damage).Int() < 1) return 0;
        // Hurting the own side costs more than the same hit on an opponent earns, so an even trade
        // comes out negative. On the last heart it costs 61.
        if (isMine) return -11. - (hearts < 2 ? 50 : 0);
        isReaching = true;
        return 10. + (hearts < 2 ? 8 : 0) + (hit->stateData->WinnerPoint.RemainPoint() == 1 ? 4 : 0);
    }
    if ((record.Name == EventKey::Header::buff || record.Name == EventKey::Header::desbuff) && hit) {
        const BuffData* buff = BuffData::GetBuffDataData(record.GetArg(EventKey::Buff::buffID).String());
        // The signs multiply: stun is worth -7 to its owner, so putting it on an opponent gives 7,
        // and so does taking it off a teammate.
        return buff ? (isMine ? 1 : -1) * (record.Name == EventKey::Header::buff ? 1 : -1) * WorthOf(*buff) : 0;
    }
    if (record.Name == EventKey::Header::environment &&
        record.GetArg(EventKey::Environment::environment_act_type).String() == EventKey::Environment::environment_add)
        if (const EnvironmentData* left =
                EnvironmentData::GetEnvironmentData(record.GetArg(EventKey::Environment::environmentID).String())) {
            const BlockObj* flag = BlockObj::GetBlock(PlayingRoom::BlockFlagID.Int());
            const bool isInTheWay = (flag && Steps(target, *flag) < 2) ||
                                    std::ranges::any_of(foes, [&](const auto* f) { return IsSeen(*f) && Steps(target, *f->block()) < 2; });
            // Something worth 7 counts 9.1 within one step of the flag or a visible opponent and
            // 4.2 elsewhere, before `wards` scales it. The distance is measured from the aimed
            // block.
            return wishes.wards * WorthOf(*left) * (isInTheWay ? 1.3 : 0.6);
        }
    return 0;
}
