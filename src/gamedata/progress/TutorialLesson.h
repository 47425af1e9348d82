// All lessons. Player records store finished lessons by these names.
#pragma once
#include "core/Fields.h"

ENUM(TutorialLesson, none, intro, unlock_compete, unlock_mission, unlock_casual, unlock_champions, unlock_chest, unlock_practice,
     unlock_inventory, unlock_market, unlock_pocket, unlock_blessing, unlock_team, buynewchampion)
