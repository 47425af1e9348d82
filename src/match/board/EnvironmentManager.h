// How environments come onto blocks, change and go, and the rules they share: lasting some turns, burning on, falling to a
// blow. The rules of each kind stand in match/buffs/environments/.
#pragma once
#include <functional>

#include "gamedata/match/EnvironmentData.h"
#include "match/effects/core/Contexts.h"

class BlockObj;
class EnvironmentObj;
class PlayingData;

namespace EnvironmentManager {

// Binds the hooks of a row, by its CallEffect. Each kind is named once, where its rules stand.
using Binder = void (*)(EnvironmentData&);
void AddBinder(CallEffect, Binder);
void InitLauncher(EnvironmentData&);

// The entries in the room. After a change the block wants a refresh; EnvironmentInBlock does both.
namespace Tools {
void Add(BlockObj&, EnvironmentData*, PlayingData* maker, const Service::FormulaData* record);
void Des(BlockObj&, const EnvironmentData&);
void DesAll(BlockObj&);
void Update(BlockObj&, const EnvironmentData&, std::string_view key, std::string_view value, std::string_view instanceID);
}  // namespace Tools

// It goes with its block.
void GoWhenOpened(EnvironmentData&);

// Lasts as many ends of turns as its row says.
void LastTurns(EnvironmentData&);

// The same by hand, for rules that do more. Both hooks of an end of turn call TimeOut.
void InitTimeOut(EnvironmentData&, BlockObj&);
void TimeOut(Core::Call, EnvironmentData&, BlockObj&, Service::Formula event, const std::function<void()>& ontimeout = {});

// Burns on to blocks around.
void SplitBoom(Core::Call, PlayingData* entered, BlockObj&, EnvironmentData&, Service::Formula event);

// Where something that flew apart goes. One event may break several things, so each has its own.
void AddSplit(Service::Formula event, const EnvironmentData&, const BlockObj&, const Service::Formula& split);
Service::Formula SplitOf(const Service::Formula& event, const EnvironmentData&, const BlockObj&);

// A heavy blow takes it away. True when it did.
bool DestoryOnHitAction(const EnvironmentData&, Core::CoreEnvironment::Hit&);
bool isCanDestoryOnHitAction(const EnvironmentData&, const ActionData*);
bool isCanHitstone(const EnvironmentData&);

// What it does to those who stand in it, by its "buffID".
BuffData* BuffOf(const EnvironmentData&);

// Ready-made moments, for rules that call another environment's hook themselves.
Core::CoreEnvironment::Creating GenNorminiCreating(PlayingData*, EnvironmentObj&, BlockObj&, const Service::Formula&);
Core::CoreEnvironment::CheckIn GenNorminiCheckIn(PlayingData*, BlockObj&, const Service::Formula&, EnvironmentData&);

}  // namespace EnvironmentManager
