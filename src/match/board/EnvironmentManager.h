// How environments are added to blocks, changed and removed, and the rules they share: lasting some turns, spreading fire,
// breaking when hit. The rules of each kind are in match/buffs/environments/.
#pragma once
#include <functional>

#include "gamedata/match/EnvironmentData.h"
#include "match/effects/core/Contexts.h"

class BlockObj;
class EnvironmentObj;
class PlayingData;

namespace EnvironmentManager {

// Binds the hooks of a row, by its CallEffect. Each kind is registered once, next to its rules.
using Binder = void (*)(EnvironmentData&);
void AddBinder(CallEffect, Binder);
void InitLauncher(EnvironmentData&);

// The entries in the room. After a change the block needs a refresh; EnvironmentInBlock does both.
namespace Tools {
void Add(BlockObj&, EnvironmentData*, PlayingData* maker, const Service::FormulaData* record);
void Des(BlockObj&, const EnvironmentData&);
void DesAll(BlockObj&);
void Update(BlockObj&, const EnvironmentData&, std::string_view key, std::string_view value, std::string_view instanceID);
}  // namespace Tools

// It is removed when its block opens.
void GoWhenOpened(EnvironmentData&);

// Ends after the number of turns in its row.
void LastTurns(EnvironmentData&);

// The same in single steps, for rules that do more. Both hooks of an end of turn call TimeOut.
void InitTimeOut(EnvironmentData&, BlockObj&);
void TimeOut(Core::Call, EnvironmentData&, BlockObj&, Service::Formula event, const std::function<void()>& ontimeout = {});

// Spreads fire to blocks around.
void SplitBoom(Core::Call, PlayingData* entered, BlockObj&, EnvironmentData&, Service::Formula event);

// The blocks that the pieces of something broken fly to. One event may break several things, so each has its own.
void AddSplit(Service::Formula event, const EnvironmentData&, const BlockObj&, const Service::Formula& split);
Service::Formula SplitOf(const Service::Formula& event, const EnvironmentData&, const BlockObj&);

// A heavy blow removes it. Returns true if it did.
bool DestoryOnHitAction(const EnvironmentData&, Core::CoreEnvironment::Hit&);
bool isCanDestoryOnHitAction(const EnvironmentData&, const ActionData*);
bool isCanHitstone(const EnvironmentData&);

// The buff of players who stand in it, by its "buffID".
BuffData* BuffOf(const EnvironmentData&);

// Ready-made moments, for rules that call another environment's hook themselves.
Core::CoreEnvironment::Creating GenNorminiCreating(PlayingData*, EnvironmentObj&, BlockObj&, const Service::Formula&);
Core::CoreEnvironment::CheckIn GenNorminiCheckIn(PlayingData*, BlockObj&, const Service::Formula&, EnvironmentData&);

}  // namespace EnvironmentManager
