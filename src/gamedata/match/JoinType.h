// How somebody comes into a match, and who else may come into his room.
#pragma once
#include "core/Fields.h"

ENUM(JoinType, join, joinbyroomname, created, offline, tryhero, party)
ENUM(RoomPermission, Public, Private, Replay)
