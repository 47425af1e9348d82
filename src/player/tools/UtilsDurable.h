// Finishing moves, shovels and parachutes that he owns.
#pragma once
#include "player/OwnerTools.h"

class UtilsDurable : public OwnerTools::ObjectUtility {};
