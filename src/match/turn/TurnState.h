// The steps inside a turn, and why its clock stands still.
#pragma once
#include "core/Fields.h"

ENUM(TurnState, None, DigGround, TakeAction, Walk, End)
ENUM(GamePauseType, None, Walk, TakeAction, CombatView, Tutorial, NetworkError)
