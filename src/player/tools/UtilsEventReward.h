// Events whose rewards he has taken.
#pragma once
#include "player/OwnerTools.h"

class UtilsEventReward : public OwnerTools::ObjectUtility {};
