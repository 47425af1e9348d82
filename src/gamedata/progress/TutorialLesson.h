// The lessons that there are. The record of a player says by their names which of them he has had.
#pragma once
#include "core/Fields.h"

ENUM(TutorialLesson, none, intro, unlock_compete, unlock_mission, unlock_casual, unlock_champions, unlock_chest, unlock_practice,
     unlock_inventory, unlock_market, unlock_pocket, unlock_blessing, unlock_team, buynewchampion)
