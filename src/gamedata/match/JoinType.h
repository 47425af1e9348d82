// How a player enters a match, and who else may enter the room.
#pragma once
#include "core/Fields.h"

ENUM(JoinType, join, joinbyroomname, created, offline, tryhero, party)
ENUM(RoomPermission, Public, Private, Replay)
