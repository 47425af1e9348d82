// His rank in each season.
#pragma once
#include "player/OwnerTools.h"

class UtilsSeasonRank : public OwnerTools::ObjectUtility {};
