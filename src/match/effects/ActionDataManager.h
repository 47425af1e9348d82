// Gives each action its rules, by its effect, and keeps what a match drops. The effects stand in match/effects/actions/; most are
// made of the helpers below.
//
//     void heal(ActionData& a) {
//         a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) { ... };       // decides
//         ActionDataManager::ShowAtTarget(a);                                            // plays
//     }
#pragma once
#include "gamedata/match/ActionData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/buffs/PassiveManager.h"
#include "match/effects/core/Contexts.h"

namespace ActionDataManager {

using Binder = void (*)(ActionData&);
void AddBinder(ActionEffect, Binder);
void InitLauncher(ActionData&);  // an effect without rules only takes its time
bool HasRules(ActionEffect);

// The drop table of the match: what opened blocks, air drops and bots draw from.
void Init();
ActionData* RandomAction(bool isEqual);  // isEqual: all are as likely. None of an empty table

// ---- what most effects do

// Whoever is in the area and may be touched takes the action's damage.
void HitForDamage(ActionData&);
bool AddHit(ActionData&, Core::CoreAction::Hit&);  // for hooks that do more; false: he may not be touched
// Its picture appears, and its hits count when that is over.
void ShowAtTarget(ActionData&);
void ShowHelp(ActionData&, float waiting = -1);  // the same; of a hidden actor others see nothing
void ShowShot(ActionData&);

// Whoever is in the area and may be touched gets the buff that the action's formula names.
void HitForBuff(ActionData&);

// Later, if the match still runs then.
void After(float seconds, std::function<void()>);

// Bursts on to blocks around the target, and may leave something there.
struct SplitSpwan {
    std::int32_t chance = 100;
    EnvironmentData* evData = nullptr;
};
void CalSplitRandomAround(ActionData&, PlayingData&, BlockObj& target, Service::Formula event, const std::optional<SplitSpwan>&);
void CalSplitRandomAround(ActionData&, PlayingData&, BlockObj& target, double count, std::int32_t min, std::int32_t max,
                          Service::Formula event, const std::optional<SplitSpwan>& = {});
void ShowSplit(const ActionData&, BlockObj& target, const Service::Formula& event);
std::optional<SplitSpwan> CalSplitAddOnFirewall(const ActionData&, const PlayingData&);

// All that a plain buff action does; others begin with it and change one thing.
void buff(ActionData&);

// What lies on these blocks hears that they are hit, and the event names them: the action's area first, then whatever it
// hits besides.
void CalHitOtherTargetBlocks(const Blocks&, ActionData&, PlayingData&, Service::Formula event);

// The buff that the action's own formula names, or that of a passive. None when there is no such buff.
BuffData* BuffOf(const ActionData&, std::string_view key = "buffID");
BuffData* BuffOf(PassiveAbility);
void GiveBuff(Service::Formula event, PlayingData* from, PlayingData& to, const BuffData*);  // none: he gets nothing

// Energy, which only he knows who drives the player: everybody his own, the host that of bots.
std::int32_t EnergyOf(const PlayingData&);
void TakeEnergy(const PlayingData&, std::int32_t amount);

// Blocks that the event names for whoever shows it.
void NameBlocks(Service::Formula event, std::string_view name, const Blocks&);
Blocks BlocksOf(const Service::FormulaData& named);
// The same, and everybody on them is hit, friend or foe.
void HitBlocks(ActionData&, PlayingData&, const Blocks&, std::string_view name, Service::Formula event);

// Where it may be aimed, or what it hits, is larger for who has this passive.
template <class Moment> void GrowArea(Moment& e, PassiveAbility passive) {
    if (!PassiveManager::isHave(passive, *e.playing)) return;
    PassiveManager::Grow(passive, e.areaData, *e.playing);
    e.blocks = BlockAreaSystem::GetBlockTakeActionArea(e.areaData, *e.begin, *e.target, e.playing);
}

// The blocks that the event names as hit.
Blocks BlockHits(const Service::Formula& event);

}  // namespace ActionDataManager
