// The kinds of ground, and the effects that ground and the things on it have on heroes who stand there.
#pragma once
#include "core/Fields.h"

ENUM(BlockType, Empty, Grass, Sand, Quicksand, Pond, Rock, Smoke, Lawn)
ENUM(BlockEffect, none, notmove, hide, unhide, quicksand, pond, rock, invulnerable, unAtk, unBuff, unWard, smoke, unactionmovement,
     notreward)
