// The days on which he came.
#pragma once
#include "player/OwnerTools.h"

class UtilsDailyLogin : public OwnerTools::ObjectUtility {};
