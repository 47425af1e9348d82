// The kinds of ground, and what ground and whatever lies on it do to those who stand there.
#pragma once
#include "core/Fields.h"

ENUM(BlockType, Empty, Grass, Sand, Quicksand, Pond, Rock, Smoke, Lawn)
ENUM(BlockEffect, none, notmove, hide, unhide, quicksand, pond, rock, invulnerable, unAtk, unBuff, unWard, smoke, unactionmovement,
     notreward)
