// His statistics: matches, wins, rank points.
#pragma once
#include "player/OwnerTools.h"

class UtilsStat : public OwnerTools::ObjectUtility {};
