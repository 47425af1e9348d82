// The ways in which a character gets to another block, as they travel in walk events.
#pragma once
#include "core/Fields.h"

ENUM(WalkType, none = -1, normal = 0, warp, turbo, autorandommove, sping, strike, forcemove, automove, rocketturbo, skip, attckbounce)
