// Gives each buff its rules, by its kind. The kinds stand in match/buffs/kinds/.
#pragma once
#include "gamedata/match/BuffData.h"
#include "match/effects/core/Contexts.h"

namespace BuffManager {

using Binder = void (*)(BuffData&);
void AddBinder(BuffEffect, Binder);
void InitLauncher(BuffData&);  // a kind without rules of its own ends as its row says

// It goes at its holder's end of turn, when its time is over. Without a time that is the first one.
void StandardExpiry(BuffData&);

}  // namespace BuffManager
