// His costumes, and who wears them.
#pragma once
#include "player/OwnerTools.h"

class UtilsCostume : public OwnerTools::ObjectUtility {};
