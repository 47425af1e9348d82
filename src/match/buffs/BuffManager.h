// Gives each buff its rules, by its kind. The kinds are in match/buffs/kinds/.
#pragma once
#include "gamedata/match/BuffData.h"
#include "match/effects/core/Contexts.h"

namespace BuffManager {

using Binder = void (*)(BuffData&);
void AddBinder(BuffEffect, Binder);
void InitLauncher(BuffData&);  // a kind without rules of its own ends as its row says

// The buff ends with its holder's turn, once its time is over. Without a duration, that is the first such turn.
void StandardExpiry(BuffData&);

}  // namespace BuffManager
