// How far a player's machine has built the board of the coming match. It only grows; a machine that begins anew starts at
// block_generate again.
#pragma once
#include "core/Fields.h"

ENUM(MapBuildingStatus, none, block_generate, block_finish, setStyle, env_generate, env_finish, finish)
