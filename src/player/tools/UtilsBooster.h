// Boosters that he has opened.
#pragma once
#include "player/OwnerTools.h"

class UtilsBooster : public OwnerTools::ObjectUtility {};
