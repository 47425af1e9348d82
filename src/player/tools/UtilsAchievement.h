// His achievements.
#pragma once
#include "player/OwnerTools.h"

class UtilsAchievement : public OwnerTools::ObjectUtility {};
