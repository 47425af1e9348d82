// Gives each action its rules, by its effect, and keeps what a match drops. The effects are in match/effects/actions/; most are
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
void InitLauncher(ActionData&);  // an effect without rules only waits
bool HasRules(ActionEffect);

// The drop table of the match: what opened blocks, air drops and bots draw from.
void Init();
ActionData* RandomAction(bool isEqual);  // isEqual: all are equally likely. Null if the table is empty

// ---- what most effects do

// Players in the area whom the action may affect take its damage.
void HitForDamage(ActionData&);
bool AddHit(ActionData&, Core::CoreAction::Hit&);  // for hooks that do more; false: the action may not affect this player
// Shows the action, and applies its hits when that is over.
void ShowAtTarget(ActionData&);
void ShowHelp(ActionData&, float waiting = -1);  // the same, but of a hidden player's action others see nothing
void ShowShot(ActionData&);

// Players in the area whom the action may affect get the buff that its formula names.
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

// Tells what lies on these blocks that it is hit, and names the blocks in the event.
void CalHitOtherTargetBlocks(const Blocks&, ActionData&, PlayingData&, Service::Formula event);

// The buff that the action's own formula names, or that of a passive. Null if there is no such buff.
BuffData* BuffOf(const ActionData&, std::string_view key = "buffID");
BuffData* BuffOf(PassiveAbility);
void GiveBuff(Service::Formula event, PlayingData* from, PlayingData& to, const BuffData*);  // null: nothing happens

// Only the client that drives a player knows their energy: the player's own, or the host for bots.
std::int32_t EnergyOf(const PlayingData&);
void TakeEnergy(const PlayingData&, std::int32_t amount);

// Blocks that the event names for the clients that show it.
void NameBlocks(Service::Formula event, std::string_view name, const Blocks&);
Blocks BlocksOf(const Service::FormulaData& named);
// The same, and everybody on them is hit, friend or foe.
void HitBlocks(ActionData&, PlayingData&, const Blocks&, std::string_view name, Service::Formula event);

// Players with this passive may aim at, or hit, a larger area.
template <class Moment> void GrowArea(Moment& e, PassiveAbility passive) {
    if (!PassiveManager::isHave(passive, *e.playing)) return;
    PassiveManager::Grow(passive, e.areaData, *e.playing);
    e.blocks = BlockAreaSystem::GetBlockTakeActionArea(e.areaData, *e.begin, *e.target, e.playing);
}

// The blocks that the event names as hit.
Blocks BlockHits(const Service::Formula& event);

}  // namespace ActionDataManager
