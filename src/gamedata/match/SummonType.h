// What places an environment on a block.
#pragma once
#include "core/Fields.h"

ENUM(SummonType, none, natural, action, flagwinner, gameactivity)
