// What happens to the island by itself: storms, gifts, quakes. One activity at a time is announced, counts down and happens
// once; the announced one is stored in the room.
//
//     if (GameActivityManager::isActiveCoolDown("gact_8")) ...        // it rains
#pragma once
#include "gamedata/match/GameActivityData.h"
#include "match/effects/core/Contexts.h"

namespace GameActivityManager {

// Binds the hooks of a row, by its GActEffect. Each kind is registered once, next to its rules.
using Binder = void (*)(GameActivityData&);
void AddBinder(GActEffect, Binder);
void InitLauncher(GameActivityData&);

bool isActiveCoolDown(std::string_view gActID);  // announced, and not over yet

// The announced activity in the room.
namespace Tools {
void Set(const GameActivityData&, std::int32_t turnActive);  // replaces the previous one
void Des(const GameActivityData&);
}  // namespace Tools

}  // namespace GameActivityManager
