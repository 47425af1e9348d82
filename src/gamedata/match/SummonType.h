// Who puts an environment onto a block.
#pragma once
#include "core/Fields.h"

ENUM(SummonType, none, natural, action, flagwinner, gameactivity)
