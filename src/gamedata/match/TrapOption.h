// Kinds of traps: what happens to whoever sets one off. What each of them does stands in a row of its own in
// match/buffs/environments/TrapObj.cpp.
#pragma once
#include "core/Fields.h"

ENUM(TrapOption, landmine, split, sping, prison, tnt)
