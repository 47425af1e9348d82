// Kinds of traps, by what they do to the player who triggers one. Each is implemented by its row in
// match/buffs/environments/TrapObj.cpp.
#pragma once
#include "core/Fields.h"

ENUM(TrapOption, landmine, split, sping, prison, tnt)
